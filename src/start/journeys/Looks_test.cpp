// The show before a song, the strip of themes and the cosmetic shop, in the whole game. LOOK=folder writes pictures.
#include "analytics/testing/SentEvents.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/shows/LoadingSceneVFXHandler.h"
#include "gameplay/effects/shows/PreviousStarItemFX.h"
#include "gameplay/effects/shows/UniqueSmallSurroundCovers.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "themes/shop/ShopItem.h"
#include "themes/shop/ShopPreviews.h"
#include "themes/shop/StripList.h"
#include "themes/shop/ThemeShopItem.h"
#include "themes/shop/UGUI_Shop.h"
#include "ui/home/loading/ChangeLoadingSong.h"
#include "ui/navigation/SceneManager.h"

namespace app {
namespace {

using themes::ThemeShop;

// Every test works on the whole game as a player would. ComeHome starts it anew and ends in the
// menu, OpenSong or SetUpBoard leads from there to a board, and the helpers for strip and shop
// look up cells in the scene and tap them. ThemeOnBoard and LampThatIsPlayed read play and core,
// so a song has to be open before they are asked.
class Looks : public testing::Test, protected Phone {
protected:
    Looks() { KnowTheGame(); }
    // May be called several times in a test, as it switches off first. setFlags runs after TurnOn
    // and before the wait for the menu, so the menu is reached with the flags already set.
    void ComeHome(const std::function<void()>& setFlags = [] {}) {
        TurnOff();
        TurnOn();
        setFlags();
        for (int kind = 1; kind <= 9; ++kind) Settings::SetInt("music_tut_" + std::to_string(kind), 1);
        ASSERT_TRUE(app->RunUntil([&] {
            // Set inside the condition, so it is written again at each check and holds even if the
            // start puts another value there meanwhile.
            config::ConfigManager::Instance()->configsFrb->levelShowBottomBar = 0;  // and the doors with it
            return IsAt("MergeSceneUI_3");
        }));
        app->RunSeconds(1);
    }

    // --- a song
    static Shared<songs::ConfigSongDataItem> Song(const std::string& id) {
        // Gives null for an unknown id. Ask reads from the song at once, so the ids handed on to
        // it must be in the catalogue.
        for (const auto& row : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
            if (row->lykID == id) return row;
        return nullptr;
    }
    // Returns before a frame has run here, so each caller decides what to wait for: the cover, the
    // bare board or a song that is ready.
    static void Ask(const Shared<songs::ConfigSongDataItem>& song) {
        player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL,
                                                         "home");
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    }
    // Stops as soon as the board has a start tile, even if a tap on it would not count yet. That
    // leaves the show before the song to be watched.
    void SetUpBoard(const std::string& id) {
        Ask(Song(id));
        ASSERT_TRUE(app->RunUntil([&] {
            // Both are read again at each check, because the board comes up in steps: first the
            // core, then its controller, then the tile.
            core = gameplay::GamePlayCore::Instance();
            play = core ? core->gamePlaySceneController : nullptr;
            return play && play->startTile;
        }));
        // The player belongs to one core, so a new board gets a new one in place of the last.
        player.emplace(*app, core);
    }
    void OpenSong(const std::string& id) {
        Ask(Song(id));
        ASSERT_TRUE(WaitForSong());
    }
    // In capitals, so the comparison does not hang on how the object's name is written.
    std::string ThemeOnBoard() const { return Upper(play->GetCurTheme()->Object()->Name()); }
    // The first tap on a lamp counts, so the lamps of the set are alive.
    std::string LampThatIsPlayed() {
        // This starts the song and leaves it running, so it can be asked once for each opened
        // song, after all picks are made. "none" means that the song ended within four seconds or
        // that no tap scored.
        TapStartTile();
        PlayFor(4);
        if (!IsPlaying() || *gameplay::Counter::score == 0) return "none";
        // The tile that is due next, not one that has been tapped already.
        return core->NextTile()->sprite->sprite->Name();
    }

    // --- the strip
    static std::vector<std::string> Strip() {
        std::vector<std::string> ids;
        for (const auto& item : Scenes::FindFirst<ThemeShop>()->Items()) ids.push_back(item->themeId);
        return ids;
    }
    // The cell has to be scrolled to before it can be tapped. The position runs from 0 for the
    // first to 1 for the last: of 33 themes, index 16 gives 16 / 32 = 0.5. The id must be in the
    // strip, and the strip needs at least two themes.
    Ref<themes::ThemeShopItem> CellOf(const std::string& id) {
        const auto ids = Strip();
        const auto index = static_cast<int>(std::ranges::find(ids, id) - ids.begin());
        const auto list = Scenes::FindFirst<themes::StripList>();
        list->GetComponent<ScrollView>()->SetHorizontalPosition(float(index) / float(ids.size() - 1));
        // Gives the list time to follow the new position before it is asked for the cell.
        app->RunSeconds(0.05);
        return list->ShownCell(index)->GetComponent<themes::ThemeShopItem>();
    }
    // CanLoadTheme turns true again once the loading is over. That includes a theme that could not
    // be fetched, so a caller still has to check what is on the board.
    void Pick(const std::string& id) {
        Tap(CellOf(id)->Object());
        ASSERT_TRUE(app->RunUntil([] { return Scenes::FindFirst<ThemeShop>()->CanLoadTheme(); }, 60));
    }
    // Goes into the setFlags of ComeHome, so that the list stands before the menu and the strip
    // do.
    static void ListThemes(std::vector<config::OtaThemeInfo> list) {
        Singleton::FeatureConfig()->ThemeOta.Set(true, {.IsOverridingThemeShop = true, .OtaThemes = std::move(list)});
    }

    // --- the shop
    void OpenShop() {
        ASSERT_TRUE(TapText("door.themes"));
        app->RunSeconds(1);
        ASSERT_TRUE(Scenes::FindFirst<themes::UGUI_Shop>());
    }
    // Null when no cell has this id, as with 105 before the gift. IsTicked then answers false,
    // while Equip needs a cell that is there.
    static Ref<themes::ShopItem> Item(int id) {
        for (const auto& cell : Scenes::FindAll<themes::ShopItem>(false))
            if (cell->getItemId() == id) return cell;
        return nullptr;
    }
    static bool IsTicked(int id) { return Item(id) && Item(id)->Object()->FindChild("Face/Chosen")->IsActive(); }
    void Equip(int id) {
        Tap(Item(id)->Object());
        app->RunSeconds(0.4);
    }
};

TEST_F(Looks, ASongIsAwaitedBeforeTheBackgroundOfTheStart) {
    ComeHome();
    // Kept before the song is asked for, so the cover is compared with the picture that the start
    // itself used.
    const auto start = Singleton::GameConfigManager()->GameInfo()->SplashBackgroundSprite();
    Ask(Song("fur-elise"));
    Ref<home::ChangeLoadingSong> cover;
    // Assigns and tests in one go, so the cover is at hand as soon as the wait ends.
    ASSERT_TRUE(app->RunUntil([&] { return bool(cover = Scenes::FindFirst<home::ChangeLoadingSong>()); }, 10));
    app->RunSeconds(0.25);
    Look("awaited");
    EXPECT_EQ(cover->GetComponent<Image>()->sprite, start);
}

TEST_F(Looks, TheStartTileComesAfterTheShowAndWithinItsTime) {
    // The stars and crowns are what an earlier play has left. "new" has none and shows 0 as its
    // score, "record" lights 3 + 3 = 6 items, and "picked" lights 2 and changes the theme in the
    // middle of the show.
    struct {
        const char* name;
        int star, crown;
        const char* pick;
    } cases[] = {{"new", 0, 0, ""}, {"record", 3, 3, ""}, {"picked", 2, 0, "THEME_02"}};
    for (const auto& [name, star, crown, pick] : cases) {
        SCOPED_TRACE(name);
        // Without this the record of the case before would light the items of the next one.
        // KnowTheGame follows, as in the constructor.
        Forget();
        KnowTheGame();
        ComeHome();
        const auto song = Song("fur-elise");
        // Has to be stored before the board is set up, since the show tells of it. The new player
        // skips this and has no record at all.
        if (star > 0)
            player::PlayerDataService::Instance()->GetPlayerData()->UpdateSongDataScore(song->id, crown, star, 1234,
                                                                                        false, song->lykID);
        SetUpBoard("fur-elise");
        const double setUp = Time::Game();
        app->RunSeconds(0.9);
        // After 0.9 seconds the show is still on: the tile takes no tap yet and the bar of stars
        // is hidden.
        EXPECT_FALSE(play->startTile->CheckConditionToStart());
        EXPECT_FALSE(core->Object()->FindChild("Camera/StarBar")->IsActive());
        // Falls into the show, and must not push the start beyond the limit that holds for the
        // other cases.
        if (*pick) Pick(pick);
        // The wait allows more than the 1.8 seconds that are checked next, so a tile that is a
        // little late fails with its measured time.
        ASSERT_TRUE(app->RunUntil([&] { return play->startTile->CheckConditionToStart(); }, 5));
        EXPECT_LE(Time::Game() - setUp, 1.8);
        Look(std::string(name) + "-early");
        app->RunSeconds(1);
        Look(name);
        const auto items = Scenes::FindAll<gameplay::PreviousStarItemFX>();
        EXPECT_EQ(std::ranges::count_if(items, [](const auto& item) { return item->IsLit(); }), star + crown);
        EXPECT_TRUE(Find(star > 0 ? "1,234" : "0"));

        TapStartTile();
        PlayFor(2);
        EXPECT_TRUE(IsPlaying());
        // Once the song runs, the strip and the show are gone and the bar of stars has taken their
        // place.
        EXPECT_FALSE(Scenes::FindFirst<ThemeShop>());
        EXPECT_FALSE(Scenes::FindFirst<gameplay::ActionPhaseVFXHandler>());
        EXPECT_TRUE(core->Object()->FindChild("Camera/StarBar")->IsActive());
        Look(std::string(name) + "-playing");
    }
}

TEST_F(Looks, APickInTheStripIsOnAtOnceAndForThisRunOnly) {
    ComeHome();
    OpenSong("fur-elise");
    EXPECT_EQ(ThemeOnBoard(), "LEAVES");
    EXPECT_EQ(Strip().size(), 33u);
    // The song's own theme leads the strip as long as nothing else is equipped.
    EXPECT_EQ(Strip().front(), "LEAVES");
    for (const auto& id : Strip()) {
        const auto cell = CellOf(id);
        app->RunSeconds(0.1);
        EXPECT_TRUE(cell->bgImageIcon->sprite) << id;
    }

    // Both begin after the tour through the cells, so they hold what the picks cause and nothing
    // from the scrolling.
    const LogLines log;
    analytics::SentEvents sent;
    Pick("LEAVES");
    // LEAVES is on already. The tap is reported, but nothing is loaded, or a second event would
    // stand here.
    EXPECT_EQ(sent.Take(), "theme_shop_item_click(themeId='LEAVES')");
    for (const std::string id : {"RAIN", "EMBERS", "HALLOWEEN"}) {
        Pick(id);
        app->RunSeconds(0.5);
        Look("pick-" + Lower(id));
        EXPECT_EQ(*ThemeShop::themeSelected, id);
        EXPECT_TRUE(CellOf(id)->checkIcon->Object()->IsActive());
        EXPECT_EQ(Scenes::FindFirst<ThemeShop>()->IsDynamicBackgroundTheme(), id == "EMBERS");
    }
    // HALLOWEEN was picked after EMBERS, yet EMBERS has the last event of this kind: a theme that
    // comes with the game reports no such loading.
    EXPECT_EQ(sent.Last("theme_ota_loading_success").Get("themeId").ToText(), "EMBERS");
    EXPECT_THAT(log.Texts(LogKind::Error), testing::IsEmpty());
    EXPECT_FALSE(CellOf("LEAVES")->checkIcon->Object()->IsActive());
    EXPECT_EQ(LampThatIsPlayed(), "lamps/gourd");

    // A second visit to the same song shows that the pick was not kept.
    play->BackToMainMenu();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    OpenSong("fur-elise");
    EXPECT_EQ(ThemeOnBoard(), "LEAVES");

    // What comes after the start stays off the board.
    const auto shop = Scenes::FindFirst<ThemeShop>();
    // Started directly and not by Pick, which would wait for the end. No frame runs between this
    // and StartGame, so the loading is still under way when the song begins.
    shop->StartLoadTheme("XMAS");
    core->StartGame();
    PlayFor(1);
    // The loading has ended by now, so the theme had its chance to appear. Board and choice must
    // both still say LEAVES.
    EXPECT_TRUE(shop->CanLoadTheme());
    EXPECT_EQ(ThemeOnBoard() + " " + *ThemeShop::themeSelected, "LEAVES LEAVES");
}

TEST_F(Looks, TemplateThemesArePlayedThroughTheirMoods) {
    for (const auto& [id, lamp] : {std::pair("RAIN", "lamps/ripples_1"), std::pair("EMBERS", "lamps/round")}) {
        ComeHome();
        OpenSong("fur-elise");
        const LogLines log;
        Pick(id);
        // This also starts the song, which PlayPass then plays on to its end, so the two cannot
        // change places.
        EXPECT_EQ(LampThatIsPlayed(), lamp);
        Look("template-" + Lower(id));
        EXPECT_TRUE(PlayPass());
        EXPECT_EQ(*gameplay::Counter::star, 3) << id;
        EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty());
    }
}

TEST_F(Looks, WhateverTheRemoteListHoldsTheStripCanBeUsed) {
    // Id and template of this one are in small letters, yet the strip is asked for DUNES: case
    // must not matter.
    const config::OtaThemeInfo dunes{"dunes", "template_01", ""}, rain{"RAIN", "TEMPLATE_01", ""};
    const config::OtaThemeInfo xmas{"XMAS", "BASE", ""}, lost{"LOST", "TEMPLATE_02", ""};
    // A dead server and an unknown template cannot give the theme that was picked. Both end on
    // backgrounds/calm, and the song has to be playable all the same. The list with the doubled id
    // has three entries, but the strip then holds 30 themes.
    struct {
        const char* name;
        std::vector<config::OtaThemeInfo> list;
        bool isServerDead;
        std::string pick, sky;  // that it leads to
        std::size_t count;
    } cases[] = {
        {"a third one", {rain, lost, lost, dunes, xmas}, false, "DUNES", "dunes/sky_0", 5},
        {"a doubled id", {rain, rain, xmas}, false, "XMAS", "skies/frost_3", 30},
        {"a dead server", {rain, dunes}, true, "DUNES", "backgrounds/calm", 4},
        {"an unknown template", {{"RAIN", "TEMPLATE_09", ""}}, false, "RAIN", "backgrounds/calm", 3},
    };
    for (const auto& [name, list, isServerDead, pick, sky, count] : cases) {
        SCOPED_TRACE(name);
        // The game has to be off before its saves are dropped and before other servers take over.
        TurnOff();
        Forget();
        KnowTheGame();
        standin::StandInForTests servers;
        // In place before the game starts, so no bundle can slip through early.
        if (isServerDead) servers.Fault("bundles", {.drop = true});
        ComeHome([&] { ListThemes(list); });
        OpenSong("fur-elise");
        EXPECT_EQ(Strip().size(), count) << Join(Strip(), " ");
        Pick(pick);
        EXPECT_EQ(play->GetCurTheme()->moodChangeBgs.front()->Name(), sky);
        EXPECT_NE(LampThatIsPlayed(), "none");
        // The servers go at the end of this round, and the game must not outlive them.
        TurnOff();
    }
}

TEST_F(Looks, TheStripsOwnStartTileBeginsTheSongToo) {
    ComeHome();
    // Set before the song is opened, so the strip comes up with its own tile.
    config::ConfigManager::Instance()->configsFrb->themeShopConfig->useTapToStartTile = true;
    OpenSong("fur-elise");
    Pick("THEME_02");
    // From the pick on, the board's start tile is the one of the strip, and the song has to begin
    // through it.
    EXPECT_EQ(play->startTile, Scenes::FindFirst<ThemeShop>()->startTile);
    EXPECT_EQ(LampThatIsPlayed(), "tiles/short");
    EXPECT_FALSE(play->startTile->Object()->IsActive());
}

TEST_F(Looks, WhatIsEquippedIsPlayedWithAlsoAfterARestart) {
    ComeHome();
    OpenShop();
    Look("shop");
    EXPECT_TRUE(IsTicked(101));
    // 105 is the gift for the third result and is not on show before that.
    EXPECT_FALSE(Item(105));
    // 101 is ticked at first, so it is left out, and 102 comes last to be the one that stays.
    for (const int id : {104, 103, 102}) {
        Equip(id);
        app->RunSeconds(1.3);
        Look("shop-" + std::to_string(id));
    }
    EXPECT_TRUE(IsTicked(102) && !IsTicked(101));
    TapText("cosmetics.backgrounds");
    app->RunSeconds(0.4);
    EXPECT_TRUE(IsTicked(201));
    // 209 stands at the end because the last choice is the one that counts: it is expected as XMAS
    // after the restart.
    for (const int id : {202, 203, 204, 205, 206, 207, 208, 210, 209}) {
        Equip(id);
        Look("shop-" + std::to_string(id));
        // Each new preview has to take the place of the one before and not pile up beside it.
        ASSERT_EQ(Scenes::FindAll<themes::PreviewThemeShop>().size(), 1u) << id;
    }
    EXPECT_EQ(Scenes::FindAll<themes::PreviewTileShop>().size(), 1u);
    // The choice must be on the disk before the game is killed, so some time passes first.
    app->RunSeconds(2.5);
    Kill();

    ComeHome();
    OpenSong("fur-elise");
    // The equipped background replaces the song's own theme, also at the front of the strip, and
    // the equipped lamps go with it.
    EXPECT_EQ(ThemeOnBoard(), "XMAS");
    EXPECT_EQ(Strip().front(), "XMAS");
    EXPECT_EQ(LampThatIsPlayed(), "lamps/round");
    Look("equipped");

    // The song's own theme can be picked, and brings its own lamps.
    ComeHome();
    OpenSong("fur-elise");
    Pick("LEAVES");
    EXPECT_EQ(ThemeOnBoard(), "LEAVES");
    EXPECT_NE(LampThatIsPlayed(), "lamps/round");

    ComeHome();
    OpenShop();
    TapText("cosmetics.backgrounds");
    app->RunSeconds(0.4);
    // 201 was ticked at the beginning. Going back to it gives the song its own theme again.
    Equip(201);
    OpenSong("fur-elise");
    EXPECT_EQ(ThemeOnBoard(), "LEAVES");
}

TEST_F(Looks, AChoiceAtTheEdgeOfAShortScreenComesIntoView) {
    // Set before the game is switched on, so the shop is laid out for the short screen from the
    // start.
    height = 960;
    ComeHome();
    OpenShop();
    ASSERT_TRUE(TapText("cosmetics.backgrounds"));
    app->RunSeconds(0.6);
    Equip(206);
    ASSERT_TRUE(IsTicked(206));
    Look("shop-short");
    const auto cell = Item(206)->GetComponent<RectTransform>();
    const auto list = cell->Object()->GetInParents<ScrollView>()->View();
    // The lower edge of the cell has to lie above that of the list, or the ticked cell would still
    // be cut off.
    EXPECT_GT(cell->Corners()[0].y, list->Corners()[0].y);
}

TEST_F(Looks, EverySetOfLampsPlaysInAnotherTheme) {
    ComeHome();
    for (const int id : {102, 103, 104, 105}) {
        const LogLines log;
        // Written straight into the player's data, so 105 can be played without earning the gift.
        themes::ShopDataOfPlayer().currentTileId = id;
        // With keys set, each lane shows its letter; the one for J is measured below.
        Touches::fingerKeys->assign({"D", "F", "J", "K"});
        OpenSong("first-light");
        app->RunSeconds(0.5);
        Look(Format("lamps-{0}", id));
        const auto texts = core->Object()->GetAllInChildren<WorldText>();
        const auto key = std::ranges::find(texts, "J", &WorldText::Text);
        ASSERT_NE(key, texts.end());
        const auto lamp = play->startTile->sprite->Bounds();  // its lowest fifth is air
        // With a tile from y = -3 and a height of 2, the visible lamp begins at -2.6, and the
        // middle of the letter has to be below -2.8.
        EXPECT_LT((*key)->Object()->Position().y, lamp.y + lamp.height / 5 - 0.2f) << id << ": the letter touches it";
        TapStartTile();
        PlayFor(14);
        EXPECT_TRUE(IsPlaying()) << id;
        EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty()) << id;
        // Going away and coming back puts the song on hold, with a mark on the tile where it goes
        // on. That mark has to be as high as the tiles of each set.
        App::PauseApp(true);
        App::PauseApp(false);
        ASSERT_TRUE(core->MarkedTile()) << id;
        EXPECT_NEAR(core->noteResume->Bounds().height, core->MarkedTile()->sprite->Bounds().height, 0.05) << id;
        play->BackToMainMenu();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    }
}

TEST_F(Looks, TheThirdResultBringsAGiftOnce) {
    // Goes from the caption up to the object that holds it and from there to the dot, so it needs
    // the menu to be open.
    const auto hasDot = [&] { return Find("Themes")->Object()->Parent()->FindChild("Dot")->IsActive(); };
    // Two results are one too few; the dot has to come with exactly the third.
    ComeHome([] { Settings::SetInt("me_result", 2); });
    EXPECT_FALSE(hasDot());
    ComeHome([] { Settings::SetInt("me_result", 3); });
    EXPECT_TRUE(hasDot());
    analytics::SentEvents sent;
    OpenShop();
    Look("gift");
    ASSERT_TRUE(TapText("cosmetics.equip"));
    app->RunSeconds(1);
    Look("gift-taken");
    EXPECT_TRUE(IsTicked(105));
    EXPECT_EQ(analytics::SentEvents::Show(sent.Last("item_preview")),
              "cosmetic_id=105 unlock_cost=1 unlock_progress=2147483600f accumulated_count=1");

    // Makes the open shop take in the player's data again. The counts show that cells and preview
    // are not added a second time.
    MessageBus::Announce(MessageBusType::PlayerDataSyncFinished);
    app->RunSeconds(0.5);
    EXPECT_EQ(Scenes::FindAll<themes::ShopItem>().size(), 15u);
    EXPECT_EQ(Scenes::FindAll<themes::PreviewTileShop>().size(), 1u);
    Kill();
    ComeHome();
    // The gift is not offered again after the restart, while the lamps that came with it stay
    // equipped.
    EXPECT_FALSE(hasDot());
    EXPECT_EQ(themes::ShopDataOfPlayer().currentTileId, 105);
}

TEST_F(Looks, TheLoadingShowHandsOverAndLetsThePlayerOutOfAFailure) {
    using gameplay::LoadingSceneVFXHandler;
    ComeHome([] { Singleton::FeatureConfig()->LoadingScreenVFX.Set(true); });
    // Looks the handler up anew each time, and needs one to be in the scene.
    const auto isSeen = [] {
        return Scenes::FindFirst<LoadingSceneVFXHandler>()->Object()->FindChild("Show")->IsActive();
    };
    // Twice, since one handler has to serve every song: after each way home there must still be
    // exactly one.
    for (int song = 0; song < 2; ++song) {
        SetUpBoard("fur-elise");
        app->RunSeconds(1.6);
        Look("loading");
        EXPECT_TRUE(isSeen());
        EXPECT_TRUE(gameplay::ActionPhaseVFXHandler::IsShowAhead());
        const auto covers = Scenes::FindFirst<gameplay::UniqueSmallSurroundCovers>()->GetComponent<ParticleSystem>();
        // A set drops doubles, so eight entries mean eight different covers in the cells of the
        // sheet.
        std::set<std::pair<float, float>> cells;
        for (int i = 0; i < covers->ParticleCount(); ++i) cells.emplace(covers->Cell(i).x, covers->Cell(i).y);
        EXPECT_EQ(cells.size(), 8u);
        // 1.6 + 1.4 = 3 seconds after the board is set up, the show must have made room for the
        // song.
        app->RunSeconds(1.4);
        EXPECT_FALSE(isSeen());
        EXPECT_NE(LampThatIsPlayed(), "none");
        play->BackToMainMenu();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(0.5);
        EXPECT_EQ(Scenes::FindAll<LoadingSceneVFXHandler>().size(), 1u);
    }

    const auto button = [](const std::string& name) {
        return Scenes::FindFirst<LoadingSceneVFXHandler>()->Object()->FindChild("Show/Canvas/Answers/" + name);
    };
    // A song with nothing but an id cannot be loaded, which is the failure that is wanted here.
    const auto broken = MakeShared<songs::ConfigSongDataItem>();
    broken->id = 4711;
    Ask(broken);
    // Retry comes first, as it fails again and brings both buttons back. Home ends the show, so it
    // has to be last.
    for (const char* answer : {"Retry", "Home"}) {
        ASSERT_TRUE(app->RunUntil([&] { return button(answer)->IsActiveInScene(); }));
        // Longer than the show takes when all goes well: after a failure it must stay until there
        // is an answer.
        app->RunSeconds(4);
        Look("loading-failed");
        EXPECT_TRUE(LoadingSceneVFXHandler::IsRunning());
        Tap(button(answer));
    }
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(0.5);
    EXPECT_FALSE(isSeen());
}

}  // namespace
}  // namespace app
