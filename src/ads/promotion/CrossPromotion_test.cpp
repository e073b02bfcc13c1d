/*
 * Runs the promotion cells and their popup against a fixed config of three entries, one of them
 * malformed. The fixture replaces the opening of addresses with a recorder, so taps can be counted
 * without leaving the game. One test follows taps through the single cell, the other follows views
 * through the popup.
 */
#include "ads/promotion/ItemCrossPromotion.h"
#include "ads/testing/AdsTest.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/SceneManager.h"

namespace ads {
namespace {

using testing::ElementsAre;

class CrossPromotion : public AdsTest {
protected:
    CrossPromotion() {
        // The first entry has all eight fields, its pictures and second link being empty. The last
        // stops at the title key, so it has no impression events.
        Remote().crossPromotionStore = {"##https://apps.invalid/one##tap_one#shop.title#banner_one#icon_one", "broken",
                                        "##https://apps.invalid/two##tap_two#shop.free"};
        OpenAddressesWith([this](const std::string& address) { return opened.push_back(address), true; });
    }
    // The recorder captures this fixture, so it must not outlast it.
    ~CrossPromotion() override { OpenAddressesWith({}); }

    std::vector<std::string> opened;
};

TEST_F(CrossPromotion, ACellOffersEachAppUntilItWasTappedAndThenTheFirst) {
    const auto cell = game.Instantiate<ItemCrossPromotionSongList_UI>("ads/promotion_cell");
    // The first pick is random, but both orders give the same counts: one, two, one, one or two,
    // one, one, one. After two taps nothing is left untapped and the first entry stays on offer.
    for (int tap = 0; tap < 4; ++tap) cell->OnClickPlay();
    EXPECT_EQ(opened.size(), 4u);
    EXPECT_EQ(Events("tap_one").size(), 3u);
    EXPECT_EQ(Events("tap_two").size(), 1u);
    EXPECT_THAT(Settings::GetText("CACHE_CROSS_ITEM_CLICK"), testing::EndsWith("/one,https://apps.invalid/one"));
    // Five fields end before the title key, so the cell keeps its entry and can still translate
    // the title below.
    EXPECT_FALSE(cell->Init("a#b#c#d#e"));
    const auto title = cell->Object()->GetInChildren<Label>();
    title->SetText("");
    app::MessageBus::Announce({app::MessageBusType::LanguageChanged});
    game.Step();
    EXPECT_EQ(title->Text(), Localization::Get("shop.title"));
    EXPECT_TRUE(cell->RanAllCross() && CrossPromotionsManager::Instance()->CheckHaveCross());
    Remote().crossPromotionStore.clear();
    EXPECT_FALSE(cell->RanCross() || cell->RanAllCross());
}

TEST_F(CrossPromotion, ThePopupShowsAllAndCountsEachAppearance) {
    CrossPromotionsManager::RememberClick("https://apps.invalid/one");
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::CrossPromotionPopup);
    game.RunSeconds(1);
    const auto cells = navigation::SV_Root::Instance()->top->Object()->GetAllInChildren<ItemCrossPromotion>();
    ASSERT_EQ(cells.size(), 2u);
    // The tapped app is missing from this list, though the popup shows it.
    EXPECT_EQ(CrossPromotionsManager::Instance()->GetNewDataCross().size(), 1u);
    EXPECT_EQ(Events("banner_one").size(), 1u);

    const auto rows = cells[0]->Object()->Parent()->GetComponent<RectTransform>();
    // At 3000 the cells are out of view; back at 0 they enter it again, which logs the second
    // event.
    for (const float x : {3000.0f, 0.0f}) {
        rows->SetAnchoredPosition({x, 0});
        game.RunSeconds(0.1);
    }
    EXPECT_EQ(Events("banner_one").size(), 2u);
}

}  // namespace
}  // namespace ads
