// The panel behind the door "Duels", in its layouts, and the two invitations.
#include "analytics/testing/SentEvents.h"
#include "app/registry/Singleton.h"
#include "battle/menus/ChallengePromotePopup.h"
#include "battle/menus/ModeMenuController.h"
#include "battle/menus/OnboardingOnlineController.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/DefaultConfigParts.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/WebRoutes.h"
#include "events/EventChallengeHelper.h"
#include "rankings/seasons/APIRankingController.h"
#include "start/testing/RankedPlayer.h"
#include "start/testing/RoomForms.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using battle::ModeMenuController;
using navigation::MergeSceneType;

// SetUp installs the app anew before each test and stops the test if that fails. The helpers look
// up the menu and the ranking at each call, so no test holds on to a menu that a change of scene
// may have replaced.
class DuelMenu : public testing::Test, public RankedPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    static Ref<ModeMenuController> Menu() { return Scenes::FindFirst<ModeMenuController>(); }
    static Ref<rankings::APIRankingController> Ranking() { return rankings::APIRankingController::Instance(); }
    // Takes the test out of the list the controller reads. A name that isn't listed changes
    // nothing.
    static void LeaveTest(std::string name) {
        std::erase_if(config::AbtestController::Instance()->listAllAbtestModel,
                      [&](const auto& test) { return test->abName == name; });
    }
    // Leaves the test first, so that joining twice doesn't put two models of one name in the list.
    static void JoinTest(std::string name, std::string data) {
        LeaveTest(name);
        config::AbtestController::Instance()->listAllAbtestModel.push_back(
            MakeShared<config::AbTestModel>(config::AbTestModel{.abName = name, .listData = {data}}));
    }
    // Asks for the tab by message, without a tap. A short time ends in the middle of whatever the
    // change has started, which the tutorial's test makes use of.
    void SwitchTo(MergeSceneType tab, double seconds = 1) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        app->RunSeconds(seconds);
    }
    size_t Asked(const char* operation) const { return servers.Calls(std::string("ranking/api/") + operation).size(); }

    RoomForms hands{*this};
};

TEST_F(DuelMenu, EveryVisitFetchesTheSeasonAndItsRewardIsClaimedFirst) {
    analytics::SentEvents sent;
    hands.OpenMenu();
    EXPECT_TRUE(Find("Season 79") && Find("03d 12h left"));
    EXPECT_EQ(std::ranges::count(sent.Names(), "onlinemode_click"), 1);
    // Without a score there would be nothing to reward when the season is over.
    Ranking()->PostScore(4000, 0);
    ASSERT_TRUE(TapText("duel.rooms") && hands.WaitForList());
    const int diamonds = Profile().ruby;

    // With 3 days and 12 hours left, seven days put him three and a half days past the end of
    // season 79.
    now = now.AddDays(7);
    app->Back();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    EXPECT_TRUE(Find("Season 80")) << "home opens on the duels, and that is a visit, too";
    EXPECT_EQ(Profile().ruby, diamonds + 60);
    // One fetch for each of the two visits; the way through the rooms adds none.
    EXPECT_EQ(Asked("fetchSeason"), 2u);
}

TEST_F(DuelMenu, TheFirstVisitExplainsShardsAndThenTheRanking) {
    // The manager hands out a const reference, so the cast changes the very object that the menu's
    // code reads. It has to happen before the tab opens.
    auto& shards = const_cast<config::AbTestNextEvolution&>(config::ABTestManager::Instance()->ABTestNextEvolution());
    shards.isUsingSongShard = true;
    shards.dailyShard = 20;
    JoinTest("AB_BATTLE_RANKING_PROMOTE", R"({"enableTutorial": true})");
    Profile().SyncLocalData()->LastDate = DateTime::Now();
    // 25 lies above the daily 20, so opening the tab has something to cut down.
    Profile().SyncLocalData()->CurrentDailyShard = 25;
    SwitchTo(MergeSceneType::ONLINE);
    Look("duels-guide");
    // Picks what a finger would hit at the ranking's tab. It must be the guide, or a tap would go
    // through it and change the tab.
    EXPECT_EQ(Pointers::Pick(PlaceOf(Find(Localization::Get("tab.ranking"))->Object())).object,
              Menu()->MusicNoteGuideline)
        << "above the tabs";
    EXPECT_TRUE(Find("+4") && Find("+1"));
    EXPECT_EQ(Profile().SyncLocalData()->CurrentDailyShard, 20);
    // A sync may bring a higher count while the tab is open, so the limit has to be applied again
    // on its message.
    Profile().SyncLocalData()->CurrentDailyShard = 25;
    MessageBus::Announce(MessageBusType::PlayerDataSyncFinished);
    app->RunSeconds(0.1);
    EXPECT_EQ(Profile().SyncLocalData()->CurrentDailyShard, 20);

    ASSERT_TRUE(TapText("lesson.got_it"));
    app->RunSeconds(0.25);
    Look("duels");
    // Called directly, this opens the tutorial instead of the lobby. The request for HOME comes
    // while that is under way and must not take the menu away.
    Menu()->QuickMatch();
    SwitchTo(MergeSceneType::HOME, 1.6);
    EXPECT_TRUE(IsAt("MergeSceneUI_3") && Menu()) << "nobody leaves while the tutorial opens";
    navigation::SV_Root::Instance()->CloseAllPopup();
    SwitchTo(MergeSceneType::HOME);
    // With step 1 stored, the next visit shows no guide, and the quick match goes straight to the
    // lobby.
    Settings::SetInt(ModeMenuController::TUTORIAL_STEP, 1);
    SwitchTo(MergeSceneType::ONLINE);
    EXPECT_FALSE(Menu()->MusicNoteGuideline->IsActive());
    EXPECT_TRUE(TapText("duel.quick") && WaitFor("Lobby"));
}

TEST_F(DuelMenu, BothButtonsWorkWithTheRankingDownOrOffAndOfflineEndInABox) {
    servers.Fault("ranking", {.stall = 0});
    ASSERT_TRUE(hands.OpenRooms());
    app->Back();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    ASSERT_TRUE(TapText("duel.quick") && WaitFor("Lobby"));
    servers.Heal();

    ASSERT_TRUE(ComeHome());
    // Both switches are off here: the ranking by its config, the new layout's test by leaving it.
    // The new layout is expected all the same, without its leaderboard and without a single call
    // to the ranking.
    config::ConfigManager::Instance()->configsFrb->defaultConfig->battleRankConfig->enable.SetValue(false);
    LeaveTest("AB_BATTLE_RANKING_NEWUI");
    // The first half of the test has called the ranking, so the count starts again here.
    servers.ForgetCalls();
    hands.OpenMenu();
    EXPECT_TRUE(Menu()->newUI->IsActive() && !Menu()->leaderboardObj->IsActive());
    EXPECT_EQ(Asked(""), 0u);

    WebRoutes::Use({.isOffline = true});
    for (const char* button : {"duel.rooms", "duel.quick"}) {
        ASSERT_TRUE(TapText(button) && WaitFor("MessageInviteFriends", 2));
        app->RunSeconds(0.6);
        EXPECT_TRUE(Find(Localization::Get("142")));
        app->Back();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1.5);
    }
}

TEST_F(DuelMenu, TheOlderLayoutListsTheBestBetweenTheirRewards) {
    LeaveTest("AB_BATTLE_RANKING_NEWUI");
    hands.OpenMenu();
    Look("duels-older");
    const auto shown = Menu()->loopList->Shown().size();
    EXPECT_GT(shown, 30u);
    // His score adds exactly one row to those counted before, and the list of the best is fetched
    // a second time.
    Ranking()->PostScore(5000, 0);
    Drag({200, 750}, {0, -300});
    app->RunSeconds(1);
    EXPECT_EQ(Menu()->loopList->Shown().size(), shown + 1);
    EXPECT_TRUE(Find("5,000"));
    EXPECT_EQ(Asked("top"), 2u);

    // For 100 players and bands from 1, 11 and 101, the first band's row is 0, ranks 1 to 10 take
    // rows 1 to 10, the next band is row 11, ranks 11 to 100 take 12 to 101, and the last band is
    // row 102. With 99 players that last row is missing. A band that starts at the very last
    // player gets no row before him: 11 players show just row 0, and with bands from 100 and 101
    // the second row is 101, behind all hundred.
    const struct {
        std::size_t players;
        std::vector<int> bands;   // their first ranks
        std::vector<int> places;  // of their rows
    } cases[] = {{100, {1, 11, 101}, {0, 11, 102}},
                 {99, {1, 11, 101}, {0, 11}},
                 {11, {1, 11, 51}, {0}},
                 {100, {1, 100, 101}, {0, 101}},
                 {5, {}, {}}};
    for (const auto& one : cases) {
        // MakeRows is static and works from the controller's two lists, so filling them is enough
        // and no screen has to be drawn.
        Ranking()->listTopUser.emplace(one.players);
        Ranking()->promotions.clear();
        for (const int rank : one.bands) Ranking()->promotions.push_back({.rank = rank});
        std::vector<int> places;
        const auto rows = ModeMenuController::MakeRows();
        for (int i = 0; i < std::ssize(rows); ++i)
            if (rows[i]->typeItem == rankings::ERankBMItem::Promotion) places.push_back(i);
        EXPECT_EQ(places, one.places) << one.players;
    }
}

TEST_F(DuelMenu, TheSeasonsRankingAndItsRulesAreATapAway) {
    const auto views = navigation::SV_Root::Instance();
    hands.OpenMenu();
    hands.Press(Menu()->leaderboardObj->FindChild("Rules"));
    EXPECT_EQ(views->CurrentPopup(), "BattleRankingSeasonRulePopup");
    app->Back();
    app->RunSeconds(0.6);
    hands.Press(Menu()->leaderboardObj->FindChild("Ranking"), 1);
    EXPECT_EQ(views->CurrentScreen(), "RankingLeaderboardScreen");
    app->Back();
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Localization::Get("duel.headline")));
}

TEST_F(DuelMenu, OnlyThePathToCustomMatchesIsKnown) {
    hands.OpenMenu();
    // One sign for each callback, in the order of the paths. "-+" also rules out that a path calls
    // both or none, and as the app doesn't run in between, the answer must come within Navigate.
    std::string outcome;
    for (const char* path : {"NOWHERE", "CUSTOM_MATCH"}) {
        navigation::NavigateData way;
        way.paths = {path};
        way.onSuccess = {app->Owner(), [&] { outcome += "+"; }};
        way.onFail = {app->Owner(), [&] { outcome += "-"; }};
        Menu()->Navigate(way);
    }
    EXPECT_EQ(outcome, "-+");
    EXPECT_TRUE(hands.WaitForList());
}

TEST_F(DuelMenu, TheInvitationsLeadToTheirTabs) {
    const auto tab = [] { return config::ConfigManager::Instance()->CurrentSceneType(); };
    // The refusal goes first, because it leaves him on HOME, from where the yes has to lead away.
    for (const bool yes : {false, true}) {
        ASSERT_TRUE(devtools::RunEntry("Duels/Invitation"));
        app->RunSeconds(0.6);
        Look("duels-invitation");
        yes ? void(TapText("answer.yes")) : app->Back();
        app->RunSeconds(1);
        EXPECT_EQ(*battle::OnboardingOnlineController::isClickYesBtn, yes);
        EXPECT_EQ(tab(), yes ? MergeSceneType::ONLINE : MergeSceneType::HOME);
    }

    // The challenge is offered from the list of rooms, so that joining it has to bring him back to
    // the menu first.
    Menu()->CustomMatch();
    ASSERT_TRUE(hands.WaitForList());
    const auto isOffered = [this] {
        battle::ChallengePromotePopup::ShowIfDue();
        app->RunSeconds(0.6);
        return bool(Find(Localization::Get("challenge.invite.text")));
    };
    EXPECT_FALSE(isOffered());
    Singleton::FeatureConfig()->ChallengePromoteConfig.Set(true);
    ASSERT_TRUE(isOffered());
    Look("challenge-invitation");
    ASSERT_TRUE(TapText("answer.later"));
    app->RunSeconds(0.6);
    EXPECT_FALSE(isOffered());
    // Being shown once is remembered under this key; 0 makes the invitation due again.
    Settings::SetInt(battle::ChallengePromotePopup::CHALLENGE_PROMOTE_SHOW_KEY, 0);
    ASSERT_TRUE(isOffered());
    ASSERT_TRUE(TapText("challenge.join") && WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1.5);
    // Whether a challenge is available isn't fixed by the test, so the expected tab is worked out
    // from the same count.
    const bool hasTab = events::EventChallengeHelper::AvailableChallenge() > 0;
    EXPECT_EQ(tab(), hasTab ? MergeSceneType::BATTLE_MODE : MergeSceneType::HOME);
    EXPECT_FALSE(isOffered());
}

}  // namespace
}  // namespace app
