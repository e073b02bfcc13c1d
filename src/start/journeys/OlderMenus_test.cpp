// The older menus, in the whole game and by fingers. LOOK=folder writes pictures.
#include "app/MessagePayloads.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "player/session/GlobalService.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/MenuSceneUGUI.h"
#include "ui/home/legacy/HomeSceneController.h"
#include "ui/home/legacy/MainMenuController.h"
#include "ui/home/legacy/MergeSceneUI.h"
#include "ui/home/legacy/MergeSceneUI_2.h"
#include "ui/home/legacy/MergeScene_Aug2_Op_3_4.h"
#include "ui/home/legacy/ProfileMenu_Aug2.h"
#include "ui/home/legacy/ShopTabController.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/home/shell/ScaleBtnEffect.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/SearchController.h"
#include "ui/songs/legacy/SongListViewFillter.h"

namespace app {
namespace {

// Starts each test at the current home, from which the older screens are then opened. The helpers
// tap real objects and let the game run on, so that animations and scene changes are over before
// the next check.
class OlderMenus : public testing::Test, protected Phone {
protected:
    using Tab = navigation::MergeSceneType;

    void SetUp() override {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        // The log is optional so that it can begin here, after the start, and cover only what the
        // test itself does.
        log.emplace();
    }
    void TearDown() override {
        // An exception in the log fails the test whatever the test itself checked. Errors are
        // tolerated unless they mention a .json file, something not declared or a null reward.
        EXPECT_THAT(log->Texts(LogKind::Exception), testing::IsEmpty());
        EXPECT_THAT(log->Texts(LogKind::Error),
                    testing::Each(testing::Not(testing::ContainsRegex("\\.json|not declared|null reward"))));
    }
    // MergeSceneUI_1 is opened through the scene manager, the other older screens through
    // OpenUnlistedScreen. The data is mostly the tab to begin on.
    void Open(const std::string& scene, Value data = {}) {
        if (scene == "MergeSceneUI_1") {
            navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_1, data);
        } else {
            home::OpenUnlistedScreen(scene, data);
        }
        app->RunSeconds(2);
    }
    // Empty when no older shell is open, so it also serves as a check that one has been left.
    static Ref<home::OlderShell> Shell() { return home::OlderShell::Current(); }
    // The object must be visible before it is tapped. A failed ASSERT leaves only this helper, not
    // the test that called it. The wait lets a tab change finish, because a tap that comes too
    // soon after another is ignored.
    void Press(const Ref<SceneObject>& object) {
        ASSERT_TRUE(object && object->IsActiveInScene());
        Tap(object);
        app->RunSeconds(1.5);
    }
    // The path is taken below the Canvas of the current shell, so a shell has to be open.
    void Press(const std::string& path) { Press(Shell()->Object()->FindChild("Canvas/" + path)); }
    void PressText(const std::string& key) {
        EXPECT_TRUE(TapText(key)) << key;
        app->RunSeconds(1.5);
    }
    void Back() {
        app->Back();
        app->RunSeconds(1.5);
    }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }
    // Changes the song in the catalogue itself, so it is called before the screen that shows it is
    // opened. Level 99 keeps the player's level from unlocking the song, which leaves buying as
    // the way to it. The price goes only into the field that fits the type: Priced(1, RUBY, 30)
    // sets priceRuby to 30 and leaves priceCoin as it was.
    static Shared<songs::ConfigSongDataItem> Priced(int place, songs::SongTypes type, int price) {
        const auto song = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord().at(place);
        song->levelUnlock = 99;
        song->SetTypes_S(type);
        (type == songs::SongTypes::RUBY ? song->priceRuby : song->priceCoin) = price;
        return song;
    }
    // Finds the row by the song it shows at this moment. Rows are reused while scrolling, so look
    // a row up again rather than keep it; the result is null when no row shows the song.
    static Ref<songcards::SongItemView> RowOf(const Shared<songs::ConfigSongDataItem>& song) {
        for (const auto& row : Scenes::FindAll<songcards::SongItemView>(false))
            if (row->Model() == song) return row;
        return nullptr;
    }

    std::optional<LogLines> log;
};

class OlderShells : public OlderMenus, public testing::WithParamInterface<std::string> {};

TEST_P(OlderShells, EachOverlayComesAndGoesAndLeavesNothingBehind) {
    Open(GetParam(), Tab::SONGLIST);
    Press("Bars/BottomBar/Songs");
    Look(GetParam() + "-songs");
    Press("Bars/BottomBar/Social");
    ASSERT_EQ(Shell()->GetCurrenTab(), Tab::SOCIAL);
    Look(GetParam() + "-social");
    const auto ways = Scenes::FindFirst<home::OlderShellButtons>()->Object();
    // The column of buttons moves while an overlay is open. Its resting place is noted here, to be
    // compared after each overlay closes.
    const auto place = PlaceOf(ways);
    const auto song = config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(1);
    // The empty entry stands for the ranking of one song, which is opened by a message and not by
    // a button.
    const std::string buttons[] = {"Ways/Settings", "Ways/Ranking", "Modes/Challenges", "Modes/Duels", ""};
    std::vector<size_t> parts;
    // Ten rounds over five overlays, so that anything left behind on closing adds up in the
    // component counts.
    for (int round = 0; round < 10; ++round) {
        for (const auto& button : buttons) {
            SCOPED_TRACE(button);
            if (button.empty()) {
                MessageBus::Announce({MessageBusType::LevelRankingClick, song});
                app->RunSeconds(1.5);
            } else {
                Press(ways->FindChild("Column/" + button));
            }
            ASSERT_TRUE(Shell()->Overlay());
            // The page slides in; near 0 means that it has arrived.
            EXPECT_NEAR(Shell()->Overlay()->FindChild("Page")->LocalPosition().y, 0, 1);
            if (round == 0) Look(GetParam() + "-" + Shell()->Overlay()->Name());
            // The second round closes with the page's own button and the others with the back key,
            // so both ways must clean up alike.
            round == 1 ? Press(Shell()->Overlay()->FindChild("Page/Back")) : Back();
            ASSERT_FALSE(Shell()->Overlay());
            EXPECT_NEAR(PlaceOf(ways).y, place.y, 1);
        }
        // Counts inactive components too, as an overlay that was merely hidden would otherwise go
        // unnoticed.
        parts.push_back(Shell()->Object()->GetAllInChildren<Component>(true).size());
    }
    // The first count is taken after a full round, so parts created once on first use do not
    // disturb the comparison.
    EXPECT_EQ(parts.front(), parts.back());

    // One overlay opened from inside another. The first Back returns from the duels to the
    // challenges, the second closes the challenges, and the third leaves the social tab for the
    // songs.
    Press(ways->FindChild("Column/Modes/Challenges"));
    Press(Shell()->Overlay()->FindChild("Page/Duels"));
    EXPECT_TRUE(Shell()->Overlay()->GetInChildren<home::OnlineMenuOverlay>());
    Back();
    EXPECT_TRUE(Shell()->Overlay()->GetInChildren<home::ChallengeListSceneController>()) << "where it came from";
    Back();
    Back();
    EXPECT_EQ(Shell()->GetCurrenTab(), Tab::SONGLIST);

    // A request that the tab does not offer must do nothing at all. If it opened half an overlay,
    // the back key would be spent on that and the text below would not appear.
    Shell()->OpenChallenge();
    app->RunSeconds(1);
    EXPECT_FALSE(Shell()->Overlay()) << "this tab does not offer it";
    Back();
    EXPECT_TRUE(Find(Localization::Get("364"))) << "and the back key still works";
}

// The same journey is run through both shells, with the scene's name as the parameter.
INSTANTIATE_TEST_SUITE_P(Both, OlderShells, testing::Values("MergeSceneUI_1", "MergeSceneUI"));

TEST_F(OlderMenus, AfterALostDuelTheTabsAnswerAndOneTapLeadsHome) {
    Open("MergeSceneUI_1", Tab::ONLINE);
    Look("duels");
    ASSERT_EQ(Shell()->GetCurrenTab(), Tab::ONLINE);
    const auto bar = Shell()->Object()->FindChild("Canvas/Bars/BottomBar");
    Tap(bar->FindChild("Search"));
    // Much shorter than the wait in Press, so the second tap falls into the change that the first
    // one began.
    app->RunSeconds(0.05);
    Press(bar->FindChild("Social"));
    EXPECT_EQ(Shell()->GetCurrenTab(), Tab::SEARCH) << "the second tap came too soon";
    Look("search");
    Back();
    EXPECT_EQ(Shell()->GetCurrenTab(), Tab::SONGLIST);

    // Forces the duels open from the song list; after Back the songs panel must be in its place
    // again and not stay shifted.
    home::MergeSceneUGUI::Instance()->OpenOnlineMenuForce();
    app->RunSeconds(1);
    Back();
    EXPECT_NEAR(Shell()->Object()->FindChild("Canvas/Panels/Songs/Songs")->LocalPosition().y, 0, 1);
    // Adding the difference sets the balance to exactly 777, whatever it was before. The run that
    // follows gives the display time to catch up.
    Profile()->AddRuby(777 - Profile()->GetRuby());
    app->RunSeconds(2);
    EXPECT_TRUE(Find("777"));
    Press("TopButtons/Home");
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    // Going home has to close the older shell, not just cover it.
    EXPECT_FALSE(Shell());
}

TEST_F(OlderMenus, EveryHomeLooksAfterTheTournament) {
    // The flag is raised again for every home, so each one must lower it by itself and cannot pass
    // on the work of the one before. MergeSceneUI_2 opens as a screen of the scene manager and so
    // does not go through Open.
    for (const std::string home : {"LegacyHome", "MergeSceneUI", "MergeSceneUI_1", "MergeSceneUI_2"}) {
        *rankings::TournamentPopup::needCheckTournament = true;
        if (home == "MergeSceneUI_2") {
            navigation::SceneManager::Instance()->OpenScreen(navigation::Scenes::MergeSceneUI_2);
            app->RunSeconds(2);
        } else {
            Open(home);
        }
        EXPECT_FALSE(*rankings::TournamentPopup::needCheckTournament) << home;
    }
}

TEST_F(OlderMenus, ATabSwellsUnderTheFingerAndTheSearchLeadsHome) {
    Open("MergeSceneUI_1", Tab::SONGLIST);
    const auto tab = Shell()->Object()->FindChild("Canvas/Bars/BottomBar/Search");
    const auto name = tab->GetComponent<home::ScaleBtnEffect>()->objBtnScale;
    const float atRest = name->LocalScale().x;
    // Press and release are apart here, because the swelling lasts only while the finger is down.
    // A plain tap would be over before the scale could be read.
    app->Press(PlaceOf(tab));
    app->RunSeconds(0.4);
    EXPECT_NEAR(name->LocalScale().x, atRest + 0.05, 0.001);
    app->Release();
    app->RunSeconds(1.5);
    EXPECT_NEAR(name->LocalScale().x, atRest, 0.001);
    ASSERT_EQ(Shell()->GetCurrenTab(), Tab::SEARCH);
    // Calls the way back of the search directly; it leads out of the shell to the current home,
    // and not to the song list as the back key does.
    Shell()->GetTabByType(Tab::SEARCH)->GetComponent<navigation::SearchController>()->OnBackMenu();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
}

TEST_F(OlderMenus, TheListSellsForThePriceThatItShowsAndPlaysWhatWasBought) {
    const auto forCoins = Priced(0, songs::SongTypes::COIN, 100), forDiamonds = Priced(1, songs::SongTypes::RUBY, 30);
    // Half of 100 makes a price of 50, so the 60 coins set below must end as 10. A charge of the
    // full price could not be met.
    forCoins->offer = 0.5f;
    Profile()->AddCoin(60 - Profile()->GetCoin());
    // One diamond short of the 30 needed, to see the refusal before the purchase.
    Profile()->AddRuby(29 - Profile()->GetRuby());
    Open("MergeSceneUI", Tab::SONGLIST);
    Look("prices");
    Press(RowOf(forDiamonds)->btnBuySong);
    EXPECT_TRUE(Find(Localization::Get("609")));
    Back();
    // The refused purchase must leave the song locked.
    EXPECT_TRUE(RowOf(forDiamonds)->isLock);

    Press(RowOf(forCoins)->btnBuySong);
    Look("bought");
    EXPECT_EQ(Profile()->GetCoin(), 10);
    PressText("answer.later");
    EXPECT_TRUE(RowOf(forCoins)->btnPlaySong->IsActiveInScene());
    // The missing diamond: 29 and 1 pay the price exactly.
    Profile()->AddRuby(1);
    Press(RowOf(forDiamonds)->btnBuySong);
    PressText("31");
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, forDiamonds->id);
}

TEST_F(OlderMenus, RowsAreUsedAgainAndAFavouriteLeavesItsTab) {
    Open("MergeSceneUI", Tab::SONGLIST);
    const Ref<songcards::SongListViewFillter> list = *songcards::SongListViewFillter::Instance;
    const auto last = list->datasong.back();
    // Only songs near the visible part have rows, so the last one has none until the list is
    // scrolled.
    ASSERT_FALSE(RowOf(last));
    // Position 0 is the bottom of the list.
    list->Object()->GetInChildren<ScrollView>()->SetVerticalPosition(0);
    app->RunSeconds(0.2);
    ASSERT_TRUE(RowOf(last));
    // Indices start at 1, so the last row's index equals the number of songs.
    EXPECT_EQ(RowOf(last)->Index(), std::ssize(list->datasong));

    // Fills the list anew, which brings back the row of the first song that is needed next.
    list->UpdateSongsList();
    const auto first = list->datasong.front();
    Press(RowOf(first)->Object()->FindChild("Favorite"));
    PressText("older.liked");
    // Just the one favourite is listed, so taking the mark away below must also take its row.
    EXPECT_EQ(Scenes::FindAll<songcards::SongItemView>(false).size(), 1u);
    Press(RowOf(first)->Object()->FindChild("Favorite"));
    EXPECT_FALSE(RowOf(first));
    PressText("shop.items");
    Look("album");
    PressText("older.chart");
    Look("chart");
    // Back from another tab of the list returns to all songs first; the text 364, which Back
    // brings up from the song list itself, must not show yet.
    Back();
    EXPECT_EQ(list->TabType(), songs::SongListTabType::SONGS);
    EXPECT_FALSE(Find(Localization::Get("364")));
}

TEST_F(OlderMenus, ARowShowsWhatItsSongWonAndPlaysItsPreview) {
    const auto& songs = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord();
    const auto starred = songs.at(0), crowned = songs.at(1);
    const auto records = Profile()->GetPlayerData();
    // The first song gets no crown and two stars, the second one crown and three stars, as the
    // counts of lit marks below confirm.
    records->UpdateSongDataScore(starred->id, 0, 2, 900, false, starred->lykID);
    records->UpdateSongDataScore(crowned->id, 1, 3, 1900, false, crowned->lykID);
    Open("MergeSceneUI", Tab::SONGLIST);
    // Counts the marks that are switched on, looking the row up on each call because it may have
    // been replaced.
    const auto lit = [](const Shared<songs::ConfigSongDataItem>& song, const std::string& kind) {
        const auto marks = RowOf(song)->Object()->FindChild(kind)->GetAllInChildren<Toggle>();
        return std::ranges::count_if(marks, [](const auto& mark) { return mark->IsOn(); });
    };
    EXPECT_EQ(lit(starred, "Stars"), 2);
    EXPECT_EQ(lit(crowned, "Crowns"), 1);
    // Coming from the result screen, a refreshed row lights its stars in turn. Right after the
    // refresh at most one may be lit, and two seconds later both are.
    navigation::SceneManager::Instance()->CurrentScene = navigation::Scenes::ResultUI;
    RowOf(starred)->RefreshItemView();
    EXPECT_LE(lit(starred, "Stars"), 1) << "one after the other";
    app->RunSeconds(2);
    EXPECT_EQ(lit(starred, "Stars"), 2);

    const auto button = RowOf(starred)->Object()->FindChild("Preview");
    const auto picture = [&] { return button->GetComponent<Image>()->sprite->Name(); };
    Press(button);
    // The preview may take a moment to begin, so the pause picture is waited for up to five
    // seconds. Stopping needs no such wait.
    EXPECT_TRUE(app->RunUntil([&] { return picture() == "icons/pause"; }, 5));
    Press(button);
    EXPECT_EQ(picture(), "icons/headphones");
    // The message alone starts the song, without a tap on its row.
    MessageBus::Announce({MessageBusType::UnlockSongWithVideo, crowned->id});
    EXPECT_TRUE(WaitForSong());
}

TEST_F(OlderMenus, TheFirstPurchaseIsPaidForOnce) {
    const auto song = Priced(2, songs::SongTypes::RUBY, 30);
    // Emptying the balance first makes sure that the 30 diamonds below can only come from the
    // tutorial.
    Profile()->AddRuby(-Profile()->GetRuby());
    Settings::SetInt(songcards::SongListView::TUTORIAL, 1);
    Open("MergeSceneUI", Tab::SONGLIST);
    // The tutorial gives just the price of the song, and buying it brings the balance back to 0.
    EXPECT_EQ(Profile()->GetRuby(), 30);
    Press(RowOf(song)->btnBuySong);
    EXPECT_TRUE(IsAt("SongPurchasedPopup"));
    EXPECT_EQ(Profile()->GetRuby(), 0);
    // The default of 1 means that a missing setting fails here too: the tutorial must be stored as
    // done, so that it does not pay again.
    EXPECT_EQ(Settings::GetInt(songcards::SongListView::TUTORIAL, 1), 0);
}

TEST_F(OlderMenus, TheFirstHomeTakesCoinsForACoinSongAndReplaysTheLast) {
    const auto song = Priced(0, songs::SongTypes::COIN, 40);
    Profile()->AddCoin(40 - Profile()->GetCoin());
    // Remembered to show that a coin song leaves the diamonds alone, and later that the video adds
    // some.
    const int diamonds = Profile()->GetRuby();
    Open("LegacyHome");
    Look("first-home");
    EXPECT_EQ((*home::HomeSceneController::instance)->listHotSongItems.size(), 5u);
    Press(RowOf(song)->btnBuySong);
    EXPECT_EQ(Profile()->GetCoin(), 0);
    EXPECT_EQ(Profile()->GetRuby(), diamonds);
    const auto home = Scenes::FindFirst<home::HomeSceneController>()->Object();
    // Called by name, in place of a tap on the button. The reward arrives only after the video,
    // hence the long limit.
    home->Call("ShowRewardedVideo");
    EXPECT_TRUE(app->RunUntil([&] { return Profile()->GetRuby() > diamonds; }, 60));
    app->RunSeconds(2);
    home->Call("OpenCrossPromotionInHome");
    app->RunSeconds(1);
    Back();
    Press(Scenes::FindFirst<home::LastPlayItem>()->Object()->FindChild("Replay"));
    EXPECT_TRUE(WaitForSong());
}

TEST_F(OlderMenus, TheOldestMenuCountsDownToALifeAndItsShopHasNoSongs) {
    Open("LegacyMenu");
    // 125 seconds are 2 minutes and 5 seconds. 4000 seconds would be 66:40, but the minutes stop
    // at 59 while the seconds stay 40.
    for (const auto& [seconds, text] : {std::pair{125, "02:05"}, {4000, "59:40"}}) {
        MessageBus::Announce({MessageBusType::TimeLifeCountDown, seconds});
        app->RunSeconds(0.1);
        EXPECT_TRUE(Find(text)) << text;
    }
    // The second number is the new total and the one to be shown, 321 and not 5 or their sum.
    MessageBus::Announce({MessageBusType::DiamondChanged, ChangedData{5, 321}});
    app->RunSeconds(2);
    EXPECT_TRUE(Find("321"));
    Look("oldest-menu");

    const auto shop = Scenes::FindAll<home::ShopTabController>().at(0);
    // The shop exists from the start but is inactive, so it has to be switched on before a tab can
    // be set.
    EXPECT_FALSE(shop->Object()->IsActive());
    shop->Object()->SetActive(true);
    shop->OnSet(1);
    EXPECT_TRUE(Find(Localization::Get("shop.albums")));
    Back();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
}

TEST_F(OlderMenus, TheOldestMenuMarksItsTabsHintsAtDuelsAndLeadsOn) {
    Open("LegacyMenu");
    const auto menu = Scenes::FindFirst<home::MainMenuController>();
    Profile()->AddCoin(432 - Profile()->GetCoin());
    app->RunSeconds(2);
    EXPECT_TRUE(Find("432"));
    const auto mark = menu->Object()->FindChild("Canvas/Bars/BottomBar/Mark"), bar = mark->Parent();
    for (const auto& [tab, button] : {std::pair{Tab::SOCIAL, "Social"}, {Tab::SONGLIST, "Songs"}}) {
        menu->SetMenuBtn(tab);
        app->RunSeconds(1);
        // The mark slides to the button of the chosen tab, so the positions are compared after a
        // second and within one unit.
        EXPECT_NEAR(mark->LocalPosition().x, bar->FindChild(button)->LocalPosition().x, 1);
    }
    const auto duels = bar->FindChild("Duels");
    // Turns a point relative to the duels button into world coordinates with a depth of 0, which
    // is what the hint is given: a point above the button, one below it and its middle.
    const auto at = [&](float y) { return WithZ(duels->ToWorld({0, y}), 0); };
    menu->ActiveOnboardingOnline(at(97), at(-97), at(0));
    app->RunSeconds(1.5);
    Look("hint");
    const auto hint = menu->Object()->FindChild("Canvas/OnlineHint");
    EXPECT_TRUE(hint->IsActiveInScene());
    menu->OffOnboardingOnline();
    EXPECT_FALSE(hint->IsActiveInScene());
    // The songs were marked last, so arriving on the social tab shows that the argument decides
    // and not the mark.
    menu->SwitchTab(false);
    app->RunSeconds(2);
    ASSERT_TRUE(Shell());
    EXPECT_EQ(Shell()->GetCurrenTab(), Tab::SOCIAL);
}

TEST_F(OlderMenus, TheMenuOverAResultLeadsToTheShopAndIntoASong) {
    (*navigation::SSSceneManager::m_Instance)->LoadMenu("MainMenu_OP3");
    app->RunSeconds(1);
    const auto menu = Scenes::FindFirst<home::MenuSceneUGUI>();
    ASSERT_TRUE(menu);
    using Menu = home::MenuSceneUGUI;
    // Lives, coins and diamonds all lead to the same shop popup. It is closed after each, so that
    // one left open cannot pass for the next.
    for (const auto open : {&Menu::OpenLivePopup, &Menu::OpenCoinPopup, &Menu::OpenDiamondPopup}) {
        (menu.Get()->*open)();
        app->RunSeconds(1);
        EXPECT_EQ(navigation::SV_Root::Instance()->CurrentPopup(), "ShopPopup");
        Back();
    }
    const auto song = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord().front();
    // ChangeToMainGame takes no song itself, so the choice has to be made beforehand.
    player::GlobalService::Instance()->SetSongToPlay(song, "", player::GAME_PLAY_MODE::NORMAL, "");
    menu->ChangeToMainGame();
    EXPECT_TRUE(WaitForSong());
}

TEST_F(OlderMenus, TheButtonsOfTheSocialTabLeadWhereTheySay) {
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    // Set before the screen opens, because the buttons tested below depend on these values.
    remote->isActiveDailyBonus = remote->showAppleMusicButton = true;
    remote->appleMusicLink = "https://music.invalid";
    std::string opened;
    // Catches the address instead of opening it. The handler refers to a local string, so it has
    // to be taken away again before the test ends.
    OpenAddressesWith([&](const std::string& address) {
        opened = address;
        return true;
    });
    Open("MergeSceneUI_1", Tab::SOCIAL);
    const int diamonds = Profile()->GetRuby();
    PressText("shop.free");
    EXPECT_TRUE(app->RunUntil([&] { return Profile()->GetRuby() > diamonds; }, 60));
    app->RunSeconds(2);
    const auto list = Scenes::FindFirst<home::MergeScene_Aug2_Op_3_4>()->GetComponent<ScrollView>();
    const std::pair<std::string, std::string> popups[] = {{"older.daily", "DailyRewardPopUp"},
                                                          {"older.games", "CrossPromotionPopup"}};
    for (const auto& [text, popup] : popups) {
        // Scrolls to the bottom before every tap, as the buttons sit at the end of the list and it
        // may have moved after a popup.
        list->SetVerticalPosition(0);
        app->RunSeconds(0.3);
        PressText(text);
        // One popup may open as a scene and another as a view on the stack, so either counts.
        EXPECT_TRUE(IsAt(popup) || navigation::SV_Root::Instance()->CurrentPopup() == popup) << popup;
        Back();
    }
    PressText("older.music");
    EXPECT_EQ(opened, "https://music.invalid");
    OpenAddressesWith({});
}

TEST_F(OlderMenus, WhoNeverPlayedADuelIsSentStraightToOne) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_FORCE_BATTLE";
    // The inner assignment puts "1" into both the text and the list of values. The test has to be
    // registered before the shell opens.
    test->listData = {test->dataJsonStr = "1"};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(test);
    Open("MergeSceneUI_1", Tab::SONGLIST);
    MessageBus::Announce({MessageBusType::LockSwapMainMenu, true});
    Press("Bars/BottomBar/Duels");
    // While switching is locked, even this forced way to a duel must wait and the tab stays.
    EXPECT_EQ(Shell()->GetCurrenTab(), Tab::SONGLIST);
    MessageBus::Announce({MessageBusType::LockSwapMainMenu, false});
    Press("Bars/BottomBar/Duels");
    // Once unlocked, the same button skips the duels tab and goes to the lobby.
    EXPECT_TRUE(WaitFor("Lobby"));
}

TEST_F(OlderMenus, OnAScreenWithANotchTheCurrentTabIsLit) {
    // Takes 60 units off the height of the usable area. It is set before the shell opens and
    // cleared at the end, since the device is shared.
    Device().safeArea = {0, 60, float(width), float(height) - 60};
    Open("MergeSceneUI_1", Tab::SONGLIST);
    const auto bar = Shell()->Object()->FindChild("Canvas/Bars/BottomBar");
    const auto light = [&](const std::string& tab) {
        // The alpha of the picture behind the button tells how strongly the tab is lit.
        return bar->FindChild(tab + "/Back")->GetComponent<Image>()->color.a;
    };
    Press(bar->FindChild("Social"));
    Look("notch");
    EXPECT_GT(light("Social"), light("Songs"));
    Press(bar->FindChild("Songs"));
    EXPECT_LT(light("Social"), light("Songs"));
    Device().safeArea = {};
}

TEST_F(OlderMenus, TheFanPagePromptGivesWayAndTheDailyGiftIsTakenOnce) {
    // Has to be set before the home opens for the prompt to be there.
    config::ConfigManager::Instance()->configs->fanpageClick = 1;
    Open("MergeSceneUI");
    const auto profile = Scenes::FindFirst<home::ProfileMenu_Aug2>()->Object();
    Press(profile->FindChild("Show"));
    Press(profile->FindChild("Hide"));
    EXPECT_TRUE(profile->FindChild("Show")->IsActiveInScene()) << "the profile has folded again";
    EXPECT_TRUE(Find(Localization::Get("older.fans")));
    Scenes::FindFirst<home::OnoffProfilerForOP3>()->LikeFanPage();
    // Text 311 takes the place of the prompt; the two must not show together.
    EXPECT_TRUE(Find(Localization::Get("311")) && !Find(Localization::Get("older.fans")));

    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyRewardPopUp);
    app->RunSeconds(1);
    const auto claim = navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Claim");
    // Coins and diamonds together, so the check holds whichever of them the gift pays out.
    const auto wealth = [] { return Profile()->GetCoin() + Profile()->GetRuby(); };
    const int before = wealth();
    Press(claim);
    const int after = wealth();
    Look("daily");
    // The button can still be pressed after the first claim, but must pay nothing more.
    Press(claim);
    EXPECT_GT(after, before);
    EXPECT_EQ(wealth(), after);
}

TEST_F(OlderMenus, HomeAsAViewShowsTheSongsAndClosesWhenTold) {
    Open("MergeSceneUI_1", Tab::SONGLIST);
    navigation::SceneManager::Instance()->OpenScreen(navigation::Scenes::MergeSceneUI_2);
    app->RunSeconds(2);
    Look("view");
    const auto view = Scenes::FindFirst<home::MergeSceneUI_2>();
    ASSERT_TRUE(view);
    EXPECT_TRUE(view->Object()->GetInChildren<songcards::SongCardUGUI>());
    MessageBus::Announce({MessageBusType::CloseMergeScene});
    app->RunSeconds(1);
    // Both outcomes count as closed: the view is gone altogether, or it still exists but is
    // hidden.
    EXPECT_FALSE(view && view->Object()->IsActiveInScene());
}

}  // namespace
}  // namespace app
