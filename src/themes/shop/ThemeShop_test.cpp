/*
 * Tests the theme strip, its rows of cells, the hiding of currencies and the shop's progress
 * figures. The strip's tests open a whole song scene, after setting the static list of themes that
 * the shop reads, and then look at the shop, the settings or the tiles. The others build only the
 * component or the data they need.
 */
#include "themes/ThemeShop.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "themes/UseCurrencyWithConfig.h"
#include "themes/core/ThemeController.h"
#include "themes/shop/ShopProgress.h"
#include "themes/shop/ThemeShopItem.h"
#include "themes/testing/ThemeBoard.h"

namespace themes {
namespace {

// Opens a song with the given theme and lists, and returns the ids of the strip in order, parted
// by blanks. The lists must be set before the scene opens.
std::string Order(const ThemeShop::Ids& listed, const std::string& songTheme, const ThemeShop::Ids& excluded) {
    gameplay::SongScene game;
    game.song->ActionPhase = songTheme;
    ThemeShop::themesToUnlock = listed;
    ThemeShop::isOrderListed = true;
    app::Singleton::FeatureConfig()->ExcludedThemes.Set(!excluded.empty(), {excluded});
    game.Open();
    game.app.Step();
    ThemeShop::Ids ids;
    for (const auto& item : Scenes::FindFirst<ThemeShop>()->Items()) ids.push_back(item->themeId);
    return Join(ids, " ");
}

TEST(ThemeStrip, HasItsOrder) {
    // The song's theme comes first, the unknown id is dropped and the second XMAS is left out.
    EXPECT_EQ(Order({"DEFAULT", "NOSUCH", "XMAS", "CAT", "XMAS"}, "CAT", {}), "CAT DEFAULT XMAS");
    // USA ends up ahead of DEFAULT although it is listed after it.
    EXPECT_EQ(Order({"DEFAULT", "USA", "XMAS", "BRAZIL"}, "BRAZIL", {}), "BRAZIL USA DEFAULT XMAS");
    // ZOD is dropped, CAT stays in front in spite of the entry " cat", and DEFAULT moves from the
    // head of the list to its end.
    EXPECT_EQ(Order({"DEFAULT", "XMAS", "CAT", "ZOD"}, "CAT", {" cat", "default", "ZOD"}), "CAT XMAS DEFAULT");
    // With all listed themes excluded, even the song's own, DEFAULT alone remains, so the strip is
    // not empty.
    EXPECT_EQ(Order({"XMAS", "CAT"}, "CAT", {"CAT", "XMAS"}), "DEFAULT");
}

TEST(ThemeStrip, AFailureFallsBackOnceAndAThemeMayBringItsMoods) {
    gameplay::SongScene game("fur-elise");
    ThemeShop::themesToUnlock = ThemeShop::Ids{"LEAVES", "POPULAR", "DEFAULT"};
    ThemeShop::isOrderListed = true;
    ASSERT_TRUE(game.Open());
    game.app.Step();
    const auto shop = Scenes::FindFirst<ThemeShop>();
    EXPECT_EQ(shop->GetThemeMoodObject(), game.play->GetCurTheme()->customMoodObject);

    shop->BackToStart();
    shop->StartLoadTheme("POPULAR");
    // This comes while the first theme is still loading. Had it been taken up, LEAVES would be
    // selected below and its unlocked setting would spoil the last check.
    shop->StartLoadTheme("LEAVES");  // not heard
    game.app.RunSeconds(1);
    EXPECT_EQ(*ThemeShop::themeSelected, "DEFAULT");
    EXPECT_EQ(shop->GetThemeMoodObject(), Assets::Load<Template>("themes/moodDefault")->Root());

    // Without its tileStart the default theme cannot stand in either. The shop must then give up
    // and be ready for another choice, not fall back again without end.
    Assets::Load<Template>("themes/default")->Root()->GetComponent<ThemeController>()->tileStart = nullptr;
    shop->StartLoadTheme("POPULAR");
    game.app.RunSeconds(1);
    EXPECT_TRUE(shop->CanLoadTheme());
    // One number tells both settings apart: 1 means that only DEFAULT is unlocked, 2 would be only
    // LEAVES and 3 both.
    EXPECT_EQ(Settings::GetInt("DEFAULT_Unlocked") + 2 * Settings::GetInt("LEAVES_Unlocked"), 1);
}

TEST(ThemeStrip, AThemeThatIsChosenKeepsItsLampsOfTheChorus) {
    gameplay::SongScene game("mountain-king");
    ThemeShop::themesToUnlock = ThemeShop::Ids{"DEFAULT", "JAPAN_01"};
    ThemeShop::isOrderListed = true;
    ASSERT_TRUE(game.Open());
    game.app.RunSeconds(0.5);
    Scenes::FindFirst<ThemeShop>()->StartLoadTheme("JAPAN_01");
    game.app.RunSeconds(1);
    const auto chorus = game.core->FindMoodRange(4);
    // The range is indexed below, so an empty one has to end the test here.
    ASSERT_FALSE(chorus.empty());
    int count = 0;
    // The first single tile at the start of that range must carry the lamp of the theme chosen
    // during play, not that of the theme the song began with.
    const auto lamps = game.core->TileProvider->GetTileByType(gameplay::NoteDataType::Single, chorus[0].x, count);
    EXPECT_EQ(lamps.at(0)->sprite->sprite->Name(), "lamps/blossom");
}

TEST(ThemeStrip, ARowShowsTwoCellsAtMost) {
    TestApp app;
    const auto row = app.Owner()->AddComponent<ThemeShopDoubleItem>();
    std::vector<Shared<ThemeShopItemData>> entries;
    // Three cells and three entries, one more than a row shows. They are marked as loading because
    // the shade's fill is only written while the shade is visible.
    for (const float progress : {0.25f, 1.2f, 0.0f}) {
        row->themeShopItems.push_back(app.Instantiate<ThemeShopItem>("gameplay/theme_cell"));
        entries.push_back(MakeShared<ThemeShopItemData>(
            ThemeShopItemData{.themeId = "CAT", .isLoading = true, .progress = progress}));
    }
    row->SetUp(entries);
    EXPECT_EQ(row->GetItemAtIndex(0)->downloadProgress->fillAmount, 0.75f);
    EXPECT_EQ(row->GetItemAtIndex(1)->downloadProgress->fillAmount, 0);
    EXPECT_FALSE(row->GetItemAtIndex(2)->Object()->IsActive());
    EXPECT_FALSE(row->GetItemAtIndex(3));
    // The cell shares the entry, so a change made here shows at the next UpdateState, which
    // SetState calls.
    entries[0]->isSelected = true;
    row->GetItemAtIndex(0)->SetState(ThemeShopItemState::UNLOCKED);
    EXPECT_EQ(entries[0]->state, ThemeShopItemState::UNLOCKED);
    EXPECT_TRUE(row->GetItemAtIndex(0)->checkIcon->Object()->IsActive());
}

TEST(Currencies, AreHiddenInTheirTestAndNeverBroughtBack) {
    ThemeBoard board;
    const auto wallet = board.Build<UseCurrencyWithConfig>(
        R"({ "components": [{ "is": "UseCurrencyWithConfig", "targets": ["@coins"] }], "children": [{ "id": "coins" }] })");
    board.app.Step();
    EXPECT_TRUE(wallet->targets[0]->IsActive());
    ThemeBoard::JoinTest("AB_REMOVE_ALL_CURRENCY");
    // The coins were visible before the test was joined and must be gone after this.
    wallet->Refresh();
    EXPECT_FALSE(wallet->targets[0]->IsActive());
    EXPECT_TRUE(UseCurrencyWithConfig::IsRemoveCurrency());
}

TEST(CosmeticShop, ProgressIsToldInWholeTenths) {
    // 70 / 20 is cut to 3 tenths, 190 / 20 to 9 and 250 / 20 to 12, so a share may pass 1. An
    // amount of 0 gives 0 and is never divided by.
    for (const auto& [progress, amount, share] :
         {std::tuple(7, 20, 0.3f), std::tuple(19, 20, 0.9f), std::tuple(25, 20, 1.2f), std::tuple(5, 0, 0.0f)}) {
        player::ShopData data{.shopItemProgress = {{7, progress}}};
        const auto item = MakeShared<config::ConfigCosmeticsShopModel>();
        item->id = 7;
        item->amount = amount;
        EXPECT_EQ(GetProgressInPercentage(data, item), share);
    }
}

}  // namespace
}  // namespace themes
