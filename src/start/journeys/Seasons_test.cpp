// A battle season from its first points to its reward, with the stand-in behind it.
#include "app/MessageBus.h"
#include "battle/menus/ModeMenuController.h"
#include "battle/seasons/BattleRankingSeasonEndedPopup.h"
#include "battle/seasons/BattleRankingSeasonRulePopup.h"
#include "devtools/DeveloperEntry.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/seasons/RankingBattleUserNewUI.h"
#include "rankings/seasons/RankingLeaderboardScreen.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using rankings::APIRankingController;

class BattleSeasons : public testing::Test, public RankedPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    // The list is looked up at each opening, because a restart brings a new screen and the old
    // reference would point at the former one.
    void Open(double seconds = 1.5) {
        ASSERT_TRUE(devtools::RunEntry("Rankings/Battle season"));
        app->RunSeconds(seconds);
        list = Scenes::FindFirst<rankings::RankingLeaderboardScreen>()->Object()->GetInChildren<ListView>();
    }
    // Scores add up within a season: 4000 and 100 appear as 4,100. The short run lets the report
    // reach the server before the test goes on.
    void Win(int points) {
        APIRankingController::Instance()->PostScore(points, 0);
        app->RunSeconds(0.2);
    }
    void Pull() { Drag({200, 800}, {0, -300}); }
    size_t Asked(const char* operation) const { return servers.Calls(std::string("ranking/api/") + operation).size(); }

    Ref<ListView> list;
};

TEST_F(BattleSeasons, ASeasonIsPlayedWithoutSigningInAndPaysOnce) {
    Win(4000);
    Win(100);
    Open();
    Look("season");
    EXPECT_TRUE(Find(Profile().username) && Find("4,100") && Find("Season 79"));
    EXPECT_EQ(APIRankingController::Instance()->Rank(), 1);
    // The clock jumps without any frames in between, and the label has to be right at once: 3 days
    // 7 hours left after five hours away, so it counts from the clock and not from the frames.
    Time::Spend(5 * 3600);  // in the background
    app->RunSeconds(0.1);
    EXPECT_TRUE(Find("03d 07h left"));
    const int diamonds = Profile().ruby;

    now = now.AddDays(14);
    // The reward is paid although the report of it fails once. The second visit reports again
    // without paying again.
    servers.Fault("ranking/api/setClaimed", {.status = 500, .times = 1});
    for (int visit = 0; visit < 2; ++visit) {
        ASSERT_TRUE(ComeHome());
        Open();
        // Asks for the finished season once more after the screen has done so, which must not add
        // another 60.
        APIRankingController::Instance()->GetUserSeason(79);
        app->RunSeconds(0.5);
        EXPECT_EQ(Profile().ruby, diamonds + 60);
        EXPECT_EQ(APIRankingController::Instance()->Frame(), "FrameGold");
        EXPECT_EQ(Profile().BattleModeRanking()->allAvatar, std::vector<std::string>{"LegendaryCrane"});
        EXPECT_EQ(APIRankingController::Instance()->Rank(), 0);
        // Ends the app, so that the second visit starts from what was stored.
        Kill();
    }
    EXPECT_EQ(Asked("setClaimed"), 2u) << "the report that was lost is made again";
}

// From the menu of the duels, which asks for the reward and for the season at once.
class SeasonOfDuels : public BattleSeasons {
protected:
    // This replaces the SetUp of the base, so Install has to be called here too. Coming back after
    // 0 days opens the menu for the first time.
    void SetUp() override {
        ASSERT_TRUE(Install());
        ASSERT_NO_FATAL_FAILURE(ComeBackAfter(0));
    }
    // The date moves before the start, so that the app wakes up in the new season. The settings
    // follow the start and precede the tap, to keep the guideline and the introduction out of the
    // way.
    void ComeBackAfter(int days) {
        now = now.AddDays(days);
        ASSERT_TRUE(ComeHome());
        Settings::SetInt(battle::ModeMenuController::GUIDELINE_SHOWN, 1);
        Settings::SetInt(battle::ModeMenuController::TUTORIAL_STEP, 2);
        ASSERT_TRUE(TapText("door.duels"));
        app->RunSeconds(5);
    }
};

TEST_F(SeasonOfDuels, PaysAlsoWhenTheFirstClaimsFail) {
    Win(9000);
    const int diamonds = Profile().ruby;
    servers.Fault("ranking/api/getUserSeason", {.status = 500, .times = 1});
    // The claim fails at this visit and nothing is paid. The next one, on the same day, pays, so a
    // failed claim must not mark the season as done.
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(14));
    EXPECT_EQ(Profile().ruby, diamonds);
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(0));
    EXPECT_EQ(Profile().ruby, diamonds + 60);
}

TEST_F(SeasonOfDuels, PaysAlsoAfterAStartWithAWrongDate) {
    Win(9000);
    const int diamonds = Profile().ruby;
    // The clock goes 400 days ahead, where season 79 is paid, then back by 400 and on by 14.
    // Season 79 is then over a second time and pays nothing, while the season after it still pays
    // 60. A claim from the far future must therefore not block the seasons before it.
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(400));
    const int paid = Profile().ruby;
    EXPECT_EQ(paid, diamonds + 60);
    Win(9000);
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(-400));
    Win(9000);
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(14));
    EXPECT_EQ(Profile().ruby, paid) << "season 79 is paid";
    Win(9000);
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(14));
    EXPECT_EQ(Profile().ruby, paid + 60);
}

TEST_F(SeasonOfDuels, GivesAFrameForTwoWeeks) {
    Win(9000);
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(14));
    EXPECT_EQ(APIRankingController::Instance()->Frame(), "FrameGold");
    // The frame is still there 14 + 3 = 17 days after the win and gone after 18, just four days
    // after it was claimed. The two weeks thus do not run from the claim.
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(3));
    EXPECT_EQ(APIRankingController::Instance()->Frame(), "FrameGold");
    ASSERT_NO_FATAL_FAILURE(ComeBackAfter(1));
    EXPECT_EQ(APIRankingController::Instance()->Frame(), "");
}

TEST_F(SeasonOfDuels, EndsWithAGiftThatFitsTheRank) {
    // The ranks stand on both sides of the limits at 10 and 50: 10 and 11 differ, as do 50 and 51.
    // Unlike the reward itself, the gift in this popup follows from final_rank alone.
    for (const auto& [rank, gift] : {std::pair{1, 1}, {10, 1}, {11, 3}, {50, 3}, {51, 4}, {900, 4}}) {
        rankings::ResultDataUserSeason reply;
        reply.final_rank = rank;
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::BattleRankingSeasonEndedPopup, reply);
        app->RunSeconds(1);
        const auto popup = navigation::SV_Root::Instance()->top.As<battle::BattleRankingSeasonEndedPopup>();
        ASSERT_TRUE(popup);
        Look(Format("season-over-{0}", rank));
        EXPECT_EQ(popup->giftImg->sprite->Name(), Format("ui/duel/gift_{0}", gift)) << rank;
        popup->OnClose();
        app->RunSeconds(1);
    }
}

TEST_F(BattleSeasons, ASeasonThatEndsOnTheScreenPaysThere) {
    // Half a minute before the season ends, in UTC. The date is set before the win, so that the
    // point still counts for season 79.
    now = DateTime(2027, 1, 10, 23, 59, 30).As(DateTime::Kind::Utc);
    Win(1);
    Open();
    EXPECT_TRUE(Find("00h 00m left"));
    const int diamonds = Profile().ruby;
    // 0.001 of a day is 86.4 seconds, which passes midnight. The screen stays open and has to
    // notice the end itself, pay, and move on to season 80.
    now = now.AddDays(0.001);
    app->RunSeconds(62, 0.25);
    EXPECT_EQ(Profile().ruby, diamonds + 10);
    EXPECT_EQ(APIRankingController::Instance()->UserSeason(), 80);
}

TEST_F(BattleSeasons, APullRefreshesOnceAMinuteAndNeverSticks) {
    Open();
    ASSERT_EQ(list->Count(), 30);
    Win(5000);
    Pull();
    app->RunSeconds(0.5);
    // The first pull fetches the list again, and the player's new row makes 30 into 31.
    EXPECT_EQ(list->Count(), 31);
    EXPECT_TRUE(Find(Profile().username));

    // Within the same minute a pull shows its waiting row, 31 + 1 = 32, and takes it away without
    // asking the server. The two calls are those of the opening and of the first pull.
    Pull();
    Look("season-pulled");
    EXPECT_EQ(list->Count(), 32) << "with the waiting row";
    app->RunSeconds(2);
    EXPECT_EQ(list->Count(), 31);
    EXPECT_EQ(Asked("top"), 2u);

    // More than a minute later a pull asks again. The answer is garbage, yet the waiting row goes
    // and the 31 rows from before stay.
    app->RunSeconds(61, 0.25);
    servers.Fault("ranking", {.garbage = true});
    Pull();
    app->RunSeconds(1);
    EXPECT_EQ(Asked("top"), 3u);
    EXPECT_EQ(list->Count(), 31);
}

TEST_F(BattleSeasons, ADeadServerIsToldAndCanBeTriedAgain) {
    // SetUp has only installed the game, so a size set ahead of ComeHome is the one the screens
    // get. The fault comes after the start and touches the ranking alone.
    width = 900, height = 1200;
    ASSERT_TRUE(ComeHome());
    servers.Fault("ranking", {.stall = 1});
    // Waits far longer than the usual 1.5 seconds, so that the stalled requests are given up and
    // the retry is offered.
    Open(11);
    Look("season-offline");
    servers.Heal();
    ASSERT_TRUE(TapText("answer.retry"));
    app->RunSeconds(1);
    EXPECT_EQ(list->Count(), 30);
    Look("season-tablet");
    EXPECT_FALSE(Find(Localization::Get("part.offline")));
}

TEST_F(BattleSeasons, OneChestAtATimeTellsWhatItHolds) {
    APIRankingController::Instance()->SetAvatar("EpicKoi");
    Win(2000);
    Open();
    // The bubble opens by growing, so it counts as open once its height is nearly full.
    const auto isOpen = [this](int row) {
        return list->ShownRow(row)->Object()->FindChild("Bubble")->LocalScale().y > 0.9f;
    };
    // The second tap has to close the first bubble as well as open its own.
    for (const int row : {0, 10}) {
        Tap(list->ShownRow(row)->Object()->FindChild("RankingRow/Chest"));
        app->RunSeconds(0.3);
        Look(Format("season-chest-{0}", row));
        EXPECT_EQ(isOpen(0), row == 0);
        EXPECT_EQ(isOpen(10), row == 10);
    }
    EXPECT_TRUE(Find("Ranks 11 to 50"));
    const auto header = [this](const char* button) {
        Tap(Scenes::FindFirst<rankings::RankingLeaderboardScreen>()->Object()->FindChild("Header")->FindChild(button));
        app->RunSeconds(1);
    };
    header("More");
    EXPECT_FALSE(isOpen(10)) << "the rules close it";
    EXPECT_TRUE(Scenes::FindFirst<battle::BattleRankingSeasonRulePopup>());
    app->Back();
    app->RunSeconds(1);
    // Opened again and left alone, the bubble closes by itself within 5.5 seconds.
    Tap(list->ShownRow(10)->Object()->FindChild("RankingRow/Chest"));
    app->RunSeconds(5.5);
    EXPECT_FALSE(isOpen(10));
    const auto pictureOf = [this](int row) {
        return list->ShownRow(row)->Object()->FindChild("RankingRow/Avatar")->GetComponent<Image>()->sprite->Name();
    };
    for (const int row : {0, 3})
        EXPECT_NE(pictureOf(row), "ui/avatar") << "a bot's social picture, the player's avatar";

    // The opening has already asked for a season, so the count is taken relative to this point.
    const auto claims = Asked("getUserSeason");
    MessageBus::Announce({MessageBusType::PlayerDataSyncFinished});
    app->RunSeconds(0.5);
    EXPECT_EQ(Asked("getUserSeason"), claims + 1) << "the cloud's profile may have a season to claim";
    header("Back");
    EXPECT_FALSE(Scenes::FindFirst<rankings::RankingLeaderboardScreen>());
}

}  // namespace
}  // namespace app
