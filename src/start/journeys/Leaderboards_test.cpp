// The tab "Ranking", with the stand-in behind it.
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/WebRoutes.h"
#include "engine/ui/ListView.h"
#include "events/giveaway/GiveAwayRewardsPopup.h"
#include "player/session/UserProfileServices.h"
#include "rankings/boards/UGUI_Leaderboard.h"
#include "rankings/bots/LocalFileFetcher.h"
#include "social/identity/DeviceAccount.h"
#include "start/testing/ScoringPlayer.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/FilterTab.h"

namespace app {
namespace {

using rankings::LeaderboardServices;
using rankings::LeaderboardSortCriteria;
using rankings::LeaderboardSortSelectionManager;
using rankings::UGUI_Leaderboard;

// The faults and the Calls helper are narrowed to this route, so that requests to other routes do
// not spoil the counts.
constexpr auto BoardRoute = "ranking/spin-off/leaderboards";

// Drives the ranking tab the way a player does. The tests write finished songs into the profile,
// let the save send them to the server, open the tab and compare the rows shown with the player's
// own row and the logged requests. OpenTab has to run before anything that reads the screen, such
// as Own or Lists, because it alone sets that field.
class Leaderboards : public testing::Test, public ScoringPlayer {
protected:
    // A failed assertion in SetUp keeps the test body from running, so the bodies can count on an
    // installed player.
    void SetUp() override { ASSERT_TRUE(Install()); }

    // Each with three stars and a crown.
    void FinishSongs(int count, int score) {
        // The ids begin at 2, so a count of 7 covers songs 2 to 8. A later call covers the earlier
        // songs again: one song and then three make three finished songs and nine stars, not
        // twelve.
        for (int id = 2; id < 2 + count; ++id) Profile().UpdateSongDataScore(id, 1, 3, score, false, "");
        // One save after the whole loop gives one submission per call, which the tests that count
        // POST requests rely on.
        player::PlayerDataService::Instance()->ForceSave(true);
        // Half a second lets the submission leave, but a delayed answer may still be on its way
        // when this returns.
        app->RunSeconds(0.5);
    }
    // A failed assertion ends this helper, not the test that called it.
    void OpenTab() {
        ASSERT_TRUE(TapText("tab.ranking"));
        app->RunSeconds(1.2);
        screen = Scenes::FindFirst<UGUI_Leaderboard>();
        ASSERT_TRUE(screen);
    }
    // With zero seconds the waiting is left to the next call, so two choices can follow each other
    // at once.
    void Choose(const std::string& key, double seconds = 0.6) {
        EXPECT_TRUE(TapText(key)) << key;
        app->RunSeconds(seconds);
    }
    Ref<SceneObject> OwnRow() const { return screen->Object()->FindChild("Page/Board/Own"); }
    std::string Own(const char* part) const { return OwnRow()->FindChild(part)->GetComponent<Label>()->Text(); }
    bool Lists(const std::string& name) const {
        return std::ranges::count(screen->Shown(), name, &LeaderboardServices::LeaderboardItem::name) > 0;
    }
    // Filters a copy of the log. The log goes on growing until it is cleared, so a test that wants
    // an exact count late in its course calls ForgetCalls first.
    std::vector<standin::Call> Calls(const char* method) const {
        auto calls = servers.Calls(BoardRoute);
        std::erase_if(calls, [=](const auto& call) { return call.method != method; });
        return calls;
    }

    Ref<UGUI_Leaderboard> screen;
};

// Five orders, three periods and two regions make the thirty boards. The player is not looked for
// by name: his rank is checked against the figures of his neighbours.
TEST_F(Leaderboards, ThePlayerStandsInHisPlaceOnAllThirtyBoards) {
    FinishSongs(7, 4000);
    OpenTab();
    Look("boards-daily");
    for (const auto* path : {"Page/Choice/Time", "Page/Choice/Region"}) {
        const auto tabs = screen->Object()->FindChild(path)->GetAllInChildren<navigation::FilterTab>();
        // In both rows of tabs the first one is marked as chosen, and no other.
        for (const auto& tab : tabs) EXPECT_EQ(tab->Object()->FindChild("Chosen")->IsActive(), tab == tabs.front());
    }
    using Totals = LeaderboardServices::CustomInfo;
    const auto own = LeaderboardServices::PlayerTotals();
    // Seven songs with three stars each.
    ASSERT_EQ(own.star, 21);
    // Pairs a member pointer with the text key of its order, so that one loop can choose the order
    // by its label and read the same figure from the rows and from the player's totals.
    const std::pair<int Totals::*, const char*> orders[] = {{&Totals::star, "1572"},
                                                            {&Totals::crown, "1573"},
                                                            {&Totals::score, "1574"},
                                                            {&Totals::uniqueSongPlayed, "1575"},
                                                            {&Totals::level, "1576"}};
    for (const auto& [total, key] : orders) {
        Tap(screen->Object()->FindChild("Page/Choice/Order"));
        app->RunSeconds(1);
        Look("boards-order");
        const auto popup = Scenes::FindFirst<rankings::LeaderboardSortSelectionPopup>();
        const auto items = popup->Object()->GetAllInChildren<rankings::LeaderboardSortSelectionItem>();
        ASSERT_EQ(items.size(), 5u);
        for (const auto& item : items)
            if (item->ViewModel().Text == Localization::Get(key)) Tap(item->Object());
        app->RunSeconds(0.8);
        for (const std::string time : {"daily", "weekly", "alltime"})
            for (const std::string region : {"world", "country"}) {
                SCOPED_TRACE(std::string(key) + " " + time + " " + region);
                // The period and the region are tapped without a wait between them; the board is
                // read once both are set.
                Choose("ranking." + time, 0);
                Choose("ranking." + region, 0.4);
                const auto& bots = screen->Shown();
                ASSERT_EQ(bots.size(), region == "world" ? 60u : 25u);
                const auto valueOf = [&](const auto& item) { return item.customInfo.*total; };
                // Descending, with equal neighbours allowed.
                EXPECT_TRUE(std::ranges::is_sorted(bots, std::greater(), valueOf));
                // stoi throws on a text such as "Top 99%", so the songs finished above must be
                // enough for a numbered place.
                const int rank = std::stoi(Own("Place/Number"));
                // Ranks count from 1. At rank 5, index 3 must hold at least his figure and index 4
                // at most his. Rank 1 would make at() throw, so he must not lead any of these
                // boards.
                EXPECT_GE(valueOf(bots.at(rank - 2)), own.*total);
                // Rank 61 on a board of 60 has nobody behind it, and index 60 would be out of
                // range.
                if (rank <= std::ssize(bots)) EXPECT_LE(valueOf(bots[rank - 1]), own.*total);
                EXPECT_EQ(Own("Value"), Format("{0:N0}", own.*total));
            }
        Look(std::string("boards-") + key);
    }
    // Five orders times two regions. The daily and weekly boards were shown as well and added no
    // request.
    EXPECT_EQ(Calls("GET").size(), 10u) << "each all-time board is asked for once";
    ASSERT_TRUE(ComeHome());
    // Level was the last order chosen in the loop, and it has to outlast the new start.
    EXPECT_EQ(LeaderboardSortSelectionManager::Instance()->CurrentSortCriteria(), LeaderboardSortCriteria::Level);
}

TEST_F(Leaderboards, ASubmissionHasFiveMetricsForTheWorldAndTheCountry) {
    LeaderboardServices::StartLeaderboardSync();
    app->RunSeconds(0.5);
    EXPECT_TRUE(Calls("POST").empty()) << "nothing has been won yet";

    FinishSongs(2, 500);
    const auto data = Calls("POST").back().JsonBody()["data"];
    ASSERT_EQ(data.Size(), 5u);
    // The entry names the world's board and the country's board together, so one submission serves
    // both.
    EXPECT_EQ(data[0]["keys"], Json::List({"leaderboard:lampfall:global:highest:star_crown",
                                           "leaderboard:lampfall:us:highest:star_crown"}));
    // Two songs make 6 stars, 2 crowns and 1,000 points. Each metric is multiplied by 10,000 and a
    // second figure is added: 6 stars and 2 crowns give 60,002, while 1,000 points and 6 stars
    // give 10,000,006. Whole numbers of this size are exact in a double, so comparing for equality
    // is sound.
    const double primaryScores[] = {60'002, 20'006, 10'000'006, 20'006, Profile().LevelNew() * 10000.0 + Profile().xp};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(data[i]["metrics"]["primaryScore"].Number(), primaryScores[i]) << i;
    EXPECT_FALSE(LeaderboardServices::HasLeaderboardSubmissionFailed());
}

TEST_F(Leaderboards, ASecondPlayerAppearsOnTheAllTimeBoardAndABetterRecordRenewsIt) {
    FinishSongs(4, 900);
    const auto first = Profile().username;
    // A second install makes a new player, while the server still has the record of the first.
    ASSERT_TRUE(Install());
    // With equal names, Lists could not tell the first player from the second.
    ASSERT_NE(Profile().username, first);
    OpenTab();
    EXPECT_FALSE(Lists(first));
    Choose("ranking.alltime");
    EXPECT_TRUE(Lists(first));
    // He has not finished a song yet, so he gets a percentage instead of a numbered place.
    EXPECT_EQ(Own("Place/Number"), "Top\n99%");
    Look("boards-unranked");

    FinishSongs(1, 100);
    for (int look = 0; look < 2; ++look) {  // the second is answered by the cache
        Choose("ranking.world");
        // atoi gives 0 for the percentage text, so the check also fails if he is still unranked.
        EXPECT_GT(std::atoi(Own("Place/Number").c_str()), 50);
    }
}

TEST_F(Leaderboards, TabsSwitchedFasterThanTheServerAnswersEndOnTheChosenBoard) {
    OpenTab();
    // Set after the tab has opened, so that just the boards chosen from here on are slow.
    servers.Fault(BoardRoute, {.delay = 3});
    Choose("ranking.alltime", 0.2);
    Look("boards-waiting");
    Choose("ranking.country", 0.2);
    Choose("ranking.daily", 0.1);
    // Five seconds outlast the delay of three, so the late all-time answers have arrived by now
    // and must not have replaced the daily board.
    Choose("ranking.world", 5);
    EXPECT_EQ(screen->Shown().size(), 60u);
    // The leader's stars tell the boards apart: 45 on the daily one, 75 on the weekly one.
    EXPECT_EQ(screen->Shown().front().customInfo.star, 45);
}

TEST_F(Leaderboards, WithTheServerDownTheDailyBoardShowsAndTheNextStartSubmits) {
    FinishSongs(1, 100);
    OpenTab();
    for (const standin::Fault fault : {standin::Fault{.garbage = true}, {.stall = 3}, {.status = 500}}) {
        // Clears the fault of the previous round, so that each kind is met alone.
        servers.Heal();
        servers.Fault("ranking", fault);
        Choose("ranking.alltime", 11);
        EXPECT_TRUE(Find(Localization::Get("part.offline")));
        EXPECT_TRUE(screen->Shown().empty());
        Look("boards-offline");
    }
    // The server still answers with 500, so this submission fails and has to be remembered for a
    // later start.
    FinishSongs(3, 700);
    Choose("ranking.daily");
    EXPECT_EQ(screen->Shown().size(), 60u);
    EXPECT_TRUE(LeaderboardServices::HasLeaderboardSubmissionFailed());

    servers.Heal();
    servers.ForgetCalls();
    for (int start = 0; start < 2; ++start) ASSERT_TRUE(ComeHome());
    // The first start sends what had failed and the second has nothing left to send.
    ASSERT_EQ(Calls("POST").size(), 1u);
    // Three songs with three stars. The song finished at the beginning is among them and does not
    // count twice.
    EXPECT_EQ(Calls("POST")[0].JsonBody()["data"][0]["metrics"]["star"].Int(), 9);
}

TEST_F(Leaderboards, ALateSuccessDoesNotHideThatTheNewerSubmissionFailed) {
    servers.Fault(BoardRoute, {.delay = 3, .times = 1});
    FinishSongs(1, 100);
    // The delayed fault was for one request and is used up, so this one meets the second
    // submission. That fails at once, about two and a half seconds before the first one succeeds.
    servers.Fault(BoardRoute, {.status = 500, .times = 1});
    FinishSongs(2, 100);
    app->RunSeconds(4);
    ASSERT_EQ(Calls("POST").size(), 2u);
    EXPECT_TRUE(LeaderboardServices::HasLeaderboardSubmissionFailed());
}

TEST_F(Leaderboards, ThePodiumKeepsThePlayerAndACountryWithoutBotsIsEmpty) {
    // Has to come before OpenTab, which shows the tabs that are enabled at that time.
    Singleton::FeatureConfig()->Leaderboard.Set(true, {.EnableTab = {"Weekly"}});
    OpenTab();
    EXPECT_FALSE(Find(Localization::Get("ranking.daily")));
    EXPECT_EQ(screen->Shown().front().customInfo.star, 75) << "the first load is of the first tab that shows";

    const auto id = player::UserProfileServices::Instance()->FirebaseId();
    // The player is handed in first, but his 5 stars against 1,200 put him second, hence the
    // silver below.
    screen->UpdateLeaderboard({{{id, "Me", "", "", {.star = 5}, 77}, {"other", "<b>Ada", "", "", {.star = 1200}, 78}}});
    app->RunSeconds(0.3);
    Look("boards-two");
    // The tag in the name has to appear as plain text and not be taken for markup.
    EXPECT_TRUE(Find("Me") && Find("<b>Ada") && Find("1,200"));
    EXPECT_TRUE(OwnRow()->FindChild("Silver")->IsActive());
    // Both rows stand on the podium, so none is left for the list.
    EXPECT_EQ(screen->Object()->GetInChildren<ListView>()->Count(), 0);

    Profile().country = "is";
    Choose("ranking.country");
    EXPECT_TRUE(Find(Localization::Get("ranking.empty")));
    Look("boards-empty");
}

TEST_F(Leaderboards, ABoardThatWasKeptTellsThePlayersNewNameAndStars) {
    Profile().SetCountry("is");  // where he leads alone
    FinishSongs(1, 100);
    OpenTab();
    Choose("ranking.alltime");
    Choose("ranking.country");
    const auto before = Profile().username;
    ASSERT_TRUE(Find(before));

    // From here on the server cannot supply a fresh board, so the new name and stars must be put
    // into the one that was kept.
    servers.Fault(BoardRoute, {.status = 500});
    Profile().SetUsername("Nova");
    FinishSongs(2, 100);
    Choose("ranking.country");
    EXPECT_FALSE(Find(before));
    ASSERT_EQ(screen->Shown().size(), 1u);
    // Songs 2 and 3 make six stars; song 2 was finished before.
    EXPECT_EQ(screen->Shown()[0].customInfo.star, 6);
    EXPECT_EQ(Own("Value"), "6");
}

TEST_F(Leaderboards, OnATabletTheListScrollsToItsLastRow) {
    width = 900, height = 1200;
    ASSERT_TRUE(ComeHome());
    FinishSongs(2, 100);
    OpenTab();
    Look("boards-tablet");
    for (int i = 0; i < 14; ++i) Drag({450, 300}, {0, 500});
    Look("boards-tablet-end");
    EXPECT_TRUE(Find(screen->Shown().back().name));
}

TEST_F(Leaderboards, WithoutAnyTabThereIsTheAllTimeBoard) {
    // The feature is on but names no tab. The GET request shows that the board which opens is
    // asked from the server.
    Singleton::FeatureConfig()->Leaderboard.Set(true, {});
    OpenTab();
    EXPECT_TRUE(Find(Localization::Get("ranking.alltime")));
    EXPECT_FALSE(Calls("GET").empty());
}

TEST_F(Leaderboards, TheRankUpIsShownOnceAndFromLevelTwoOn) {
    // Clears the log before each check, so the counts that follow belong to the latest check
    // alone. It returns the stored mark that the rank-up was shown, which stays 0 until then.
    const auto check = [this](int stars) {
        servers.ForgetCalls();
        LeaderboardServices::Instance()->CheckForRankUpAfterGame(stars);
        app->RunSeconds(1);
        return Settings::GetInt(LeaderboardServices::LeaderboardRankUpPopupShowed);
    };
    ASSERT_TRUE(Install(1));
    FinishSongs(3, 100);
    EXPECT_EQ(check(3), 0);
    EXPECT_EQ(servers.Calls(BoardRoute).size(), 3u) << "own entry, submission, board";

    ASSERT_TRUE(Install(2));
    FinishSongs(3, 100);
    const LogLines log;
    const auto services = LeaderboardServices::Instance();
    // An unknown metric must end in one logged error and leave the mark unset, as the checks after
    // it start from 0.
    services->RunRoutine(services->SubmitScoreAndCheckForRankUp("no metric", 1));
    EXPECT_EQ(log.Count("Error fetching fake data for popup: "), 1);
    EXPECT_EQ(check(0), 0);
    EXPECT_EQ(check(1), 1);
    // The check that shows the rank-up sends no board request. The next one finds the mark set and
    // sends a single submission.
    EXPECT_TRUE(servers.Calls(BoardRoute).empty());
    check(1);
    EXPECT_EQ(Calls("POST").size(), 1u);
}

TEST_F(Leaderboards, OnlyNewStarsRaiseTheRank) {
    // Both cases end with six finished songs. In the first, song 2 is among songs 2 to 7 and
    // already has its stars; in the second, song 9 is new beside songs 2 to 6.
    for (const auto& [finished, song, isTold] : {std::tuple{6, 2, false}, {5, 9, true}}) {
        ASSERT_TRUE(Install());
        FinishSongs(finished, 5000);
        ASSERT_TRUE(Finish(song, 50, 3));
        bool isShown = false;
        for (int second = 0; second < 15 && !isShown; ++second) {
            app->RunSeconds(1);
            const auto popup = navigation::SV_Root::Instance()->CurrentPopup();
            isShown = popup == "LeaderboardRankupPopup";
            // Closes whatever else is on top, since the rank-up may be waiting behind it.
            if (!isShown && !popup.empty()) app->Back();
        }
        EXPECT_EQ(isShown, isTold) << song;
    }
}

TEST_F(Leaderboards, TheRankUpDoesNotFollowIntoASongThatTheResultOffers) {
    Profile().GiveAwayRewardsData.CountSongStart = 8;
    gameplay::Counter::tile_hit = 50;
    ASSERT_TRUE(Finish(9, 50, 3));
    const auto offer = [] { return Scenes::FindFirst<events::GiveAwayRewardsPopup>(); };
    ASSERT_TRUE(app->RunUntil([&] { return offer() != nullptr; }, 15));
    app->RunSeconds(1);
    Tap(offer()->Object()->FindChild("Box/Answers/Answer"));
    ASSERT_TRUE(WaitFor("GamePlay"));
    // Leaves time for a rank-up that is still on its way to show itself during the song.
    app->RunSeconds(3);
    EXPECT_EQ(navigation::SV_Root::Instance()->CurrentPopup(), "");
}

TEST_F(Leaderboards, TheDevicesAccountFollowsTheNameAndNeverMeetsARealServer) {
    using social::DeviceAccount;
    // Saves and announces the name as well as setting it, then returns the account's name so that
    // the caller can see whether it followed.
    const auto rename = [this](const char* name) {
        Profile().SetUsername(name);
        player::PlayerDataService::Instance()->ForceSave(true);
        MessageBus::Announce({MessageBusType::SetUsername});
        app->RunSeconds(0.1);
        return Profile().facebook_name;
    };
    const auto service = player::PlayerDataService::Instance();
    EXPECT_TRUE(DeviceAccount::IsLinked());
    // The device's account is linked without counting as a login.
    EXPECT_FALSE(service->IsLoggedIn());
    EXPECT_EQ(rename("Ada"), "Ada");
    service->UnlinkFacebook();
    EXPECT_EQ(rename("Grace"), "");

    ASSERT_TRUE(ComeHome());
    // The name was not followed while unlinked; the new start links the account again and catches
    // up.
    EXPECT_EQ(Profile().facebook_name, "Grace");
    // The routes are shared by the whole program, so they are kept here and put back before the
    // next step.
    const auto routes = WebRoutes::Current();
    WebRoutes::Use({.hosts = {{"songs", "songs.example"}}});
    DeviceAccount::Link();
    EXPECT_EQ(Profile().facebook_id, "");
    WebRoutes::Use(routes);

    // An id that is already there must not be replaced by the device's own.
    Profile().facebook_id = "signed-in";
    DeviceAccount::Link();
    EXPECT_EQ(Profile().facebook_id, "signed-in");
}

}  // namespace
}  // namespace app
