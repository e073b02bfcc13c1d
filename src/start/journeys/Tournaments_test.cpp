// A tournament's week from joining to its reward, with the stand-in behind it.
#include "devtools/DeveloperEntry.h"
#include "engine/ui/ListView.h"
#include "events/ChallengeSongs.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/HomeTournamentItem.h"
#include "rankings/tournaments/NextRankResultView.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRules.h"
#include "start/testing/ScoringPlayer.h"

namespace rankings {
namespace {

// The tests move the calendar through `now`, come home so that the game sees the new day, and then
// compare the profile, the ranking list and the requests. A new player starts in tournament 158,
// which is over four days later.
class Tournaments : public testing::Test, public app::ScoringPlayer {
protected:
    // A fatal failure in SetUp keeps the test body from running, so the tests can rely on an
    // installed game at home.
    void SetUp() override { ASSERT_TRUE(Install(1)); }

    // Zero days is useful too: the game comes home again at the same hour, which shows what was
    // kept and what is not paid twice.
    void ComeBackAfter(double days) {
        now = now.AddDays(days);
        ASSERT_TRUE(ComeHome());
    }
    void OpenTab() { ASSERT_TRUE(Touch("tab.ranking", 2)); }
    void OpenScreen() {
        app->RunSeconds(3);
        Tap(PartOf<HomeTournamentItem>("Card"));
        app->RunSeconds(1.5);
    }
    static int Shards() { return Profile().SyncLocalData()->CurrentSongShard; }
    static int Rank() { return player::GlobalService::Instance()->tournamentRank; }
    // Places count from 1 and the list from 0. The player has to be in the loaded ranking for
    // this.
    static int Score() { return (*TournamentPopup::ranks).at(OwnTournamentPlace() - 1).score; }
    // Counts since the start of the test or the last ForgetCalls.
    size_t Asked(const std::string& operation) const { return servers.Calls("ranking/api/" + operation).size(); }
};

// Every goal gets a third of the bar, however many stars lie between. 8 of 10 stars give 0.8 ×
// 0.33 = 0.264. 30 stars are 5 of the 25 past the second goal: 0.68 + 0.2 × 0.33 = 0.746.
TEST(TournamentRules, TheThreadFillsByThirds) {
    const std::vector<TournamentPersonalReward> goals{{.totalStar = 10}, {.totalStar = 25}, {.totalStar = 50}};
    for (const auto& [stars, share] : {std::pair{0, 0.0}, {8, 0.264}, {10, 0.34}, {30, 0.746}, {50, 1.0}})
        EXPECT_NEAR(MilestoneProgress(goals, stars), share, 1e-4) << stars;

    // The flag must come through in the history, since it tells a paid tournament from one whose
    // reward still waits.
    const auto claims = ReadRecord<Tournament>(
        *ReadJson(R"({"curTournament": "b", "history": [{"tournamentId": "a", "claimed": true}]})"));
    EXPECT_TRUE(claims && claims->history.at(0).claimed);
}

TEST_F(Tournaments, AWeekFromJoiningToItsReward) {
    EXPECT_EQ(TournamentId(), "weekly|158") << "nobody has asked him";
    EXPECT_EQ(Rank(), 30);
    ASSERT_TRUE(Finish(1, 400));
    app->RunSeconds(6);
    GoBack();
    OpenTab();
    EXPECT_EQ(Score(), 400) << "the first day's gains come with the check";
    EXPECT_TRUE(Find("Tournament 158"));
    Look("tournament-card");
    // Kept before the loop overwrites it, so that the second round can put the true start back.
    // The rest of the test needs the running week.
    const auto start = Settings::GetText(APIRankingController::TOUR_START_TIME);
    // The format "s" writes no time zone, so the "Z" is added to mark the time as UTC. A start two
    // hours ahead must turn the card to the next season.
    for (const auto& [time, name] :
         {std::pair(ToText(now.AddHours(2), "s") + "Z", "Next Season in "), {start, "Tournament 158"}}) {
        Settings::SetText(APIRankingController::TOUR_START_TIME, time);
        app::MessageBus::Announce({app::MessageBusType::UpdateHomeTournament});
        app->RunSeconds(1.5);
        EXPECT_TRUE(Find(name)) << name;
    }

    ComeBackAfter(1);
    // Taken before the song, as the new rank comes from the server some time after it. A smaller
    // number is a better place.
    const int before = Rank();
    ASSERT_TRUE(Finish(1, 9000));
    ASSERT_TRUE(app->RunUntil([&] { return Rank() < before; }, 15));
    app->RunSeconds(1);
    // Both results are for song 1, and the better one stands for it: 9000, not 9400.
    EXPECT_EQ(Score(), 9000);
    EXPECT_TRUE(Find("Congratulation! You reached Top " + ToText(Rank())));
    Look("tournament-result");
    Tap(PartOf<NextRankResultView>("Card"));
    app->RunSeconds(1.5);
    EXPECT_TRUE(Find("Stars: 0"));
    GoBack();
    EXPECT_TRUE(IsAt("ResultUI")) << "the back key closes the screen in front";

    ComeBackAfter(4);
    OpenTab();
    EXPECT_TRUE(Find("Tournament ended"));
    // An easily followed number: after the claim it must have moved to crownsOldTournament, with
    // the new week at 0.
    Profile().crownsTournament = 7;
    OpenScreen();
    Look("tournament-over");
    ASSERT_TRUE(Touch("tournament.see_result", 1));
    Look("tournament-chest");
    // The shards are booked when the chest appears, before the reward is shown or claimed, so
    // leaving in between cannot lose them.
    EXPECT_EQ(Shards(), 5);
    app->RunSeconds(2.5);
    Look("tournament-reward");
    EXPECT_TRUE(Find("×5") && Find("Tournament 158"));
    ASSERT_TRUE(Touch("reward.claim", 8));
    // Only the claim takes the player into the next tournament. Until then the one that has ended
    // stays current.
    EXPECT_EQ(TournamentId(), "weekly|159");
    EXPECT_EQ(std::tuple(Score(), Profile().crownsTournament, Profile().crownsOldTournament), std::tuple(0, 0, 7));
    EXPECT_TRUE(Find("Stars: 0")) << "the open screen follows";

    // Neither a kill nor another return may pay again: still five shards and one claim over the
    // whole test.
    Kill();
    ComeBackAfter(0);
    EXPECT_EQ(Shards(), 5);
    EXPECT_EQ(Asked("claimReward"), 1u);
}

// A server may have more; those are paid when the tournament has ended.
TEST_F(Tournaments, TheCardPromisesOnlyGiftsThatTheScreenHas) {
    // A reference to the shared list, so the fourth gift added here is what the check for the card
    // sees.
    auto& gifts = *TournamentPopup::personalRewards;
    ASSERT_EQ(gifts.size(), 3u);
    gifts.push_back(gifts.back());
    Profile().crownsTournament = gifts.back().totalStar;
    // The stars reach all four gifts. With two claimed the third is still to be had. With three
    // claimed the fourth is left, but the screen has no place for it, so nothing is promised.
    for (const int claimed : {2, 3}) {
        Profile().claimedPersonalReward = claimed;
        EXPECT_EQ(IsMilestoneClaimable(), claimed == 2);
    }
}

TEST_F(Tournaments, GiftsOpenOnceAndThoseLeftOverComeNextWeek) {
    // Enough for the second gift but not for the third.
    Profile().crownsTournament = 41;
    OpenTab();
    EXPECT_TRUE(Find("Claim Your Reward Now!"));
    Look("tournament-card-gift");
    OpenScreen();
    const auto gift = [&](int number) {
        return PartOf<TournamentPopup>(Format("Page/Milestones/Progress/Gift{0}", number));
    };
    Tap(gift(3));
    app->RunSeconds(0.5);
    Look("tournament-screen");
    // The handler counts from 0, so 2 is the third gift. It is called directly to show that it
    // checks the stars itself.
    Scenes::FindFirst<TournamentPopup>()->ButtonClaim_OnClick(2);
    EXPECT_EQ(Shards(), 0) << "it is not reached";

    // The second tap must change nothing. Opening the second gift also takes the unclaimed first:
    // the count goes from 0 to 2, with six shards for both.
    Tap(gift(2));
    Tap(gift(2));
    app->RunSeconds(1.4);
    Look("tournament-gift");
    Tap(PartOf<TournamentPopup>("Dim"));  // sooner than it opens by itself
    ASSERT_TRUE(Says("Reward"));
    app->RunSeconds(1.5);
    Look("tournament-gift-reward");
    EXPECT_EQ(std::pair(Shards(), Profile().claimedPersonalReward), std::pair(6, 2));
    ASSERT_TRUE(Touch("reward.claim"));

    const auto list = Scenes::FindFirst<TournamentPopup>()->Object()->GetInChildren<ListView>();
    // The list needs a frame after the jump to put its rows in place before one can be tapped.
    list->GoTo(0);
    app->Step();
    Tap(list->ShownRow(1)->Object()->FindChild("Gift"));
    app->RunSeconds(0.5);
    EXPECT_TRUE(Find("×14"));
    Look("tournament-bubble");
    Tap(PartOf<TournamentPopup>("Header/More"));
    app->RunSeconds(1);
    Look("tournament-rules");
    ASSERT_TRUE(Touch("tournament.rewards"));
    Tap(Find("×10")->Object());
    app->RunSeconds(0.5);
    EXPECT_TRUE(Find(Localization::Get("1145")));
    Look("tournament-table");

    // Enough for the third gift too, which is left unopened. The forced save makes sure that the
    // return a week later finds these stars.
    Profile().crownsTournament = 80;
    player::PlayerDataService::Instance()->ForceSave(true);
    // The return after seven days adds the third gift's six shards to the six he had. The one
    // after no time at all must leave the 12 as they are.
    for (const double days : {7, 0}) {
        ComeBackAfter(days);
        EXPECT_EQ(TournamentId(), "weekly|159") << "his rank wins nothing, so he goes on at once";
        EXPECT_EQ(Shards(), 12);
    }
}

TEST_F(Tournaments, WhoLeavesWhileAGiftOpensSeesWhatItHeld) {
    Profile().crownsTournament = 41;
    OpenTab();
    // Once while the gift is still opening and once well after the tap. Setting the claimed count
    // back to 0 lets the same gift open again in the second round.
    for (const double seconds : {0.3, 2.5}) {
        Profile().claimedPersonalReward = 0;
        OpenScreen();
        Scenes::FindFirst<TournamentPopup>()->ButtonClaim_OnClick(1);
        app->RunSeconds(seconds);
        GoBack();
        Look(Format("tournament-left-{0}", seconds));
        EXPECT_FALSE(Scenes::FindFirst<TournamentPopup>());
        ASSERT_TRUE(Says("Reward") && Touch("reward.claim")) << seconds;
        app->RunSeconds(4);
        EXPECT_FALSE(Says("Reward")) << "only once";
    }
}

TEST_F(Tournaments, PointsCountForTheRunningWeek) {
    ASSERT_TRUE(Finish(1, 400));
    ComeBackAfter(1);
    ASSERT_TRUE(Finish(1, 9000));
    app->RunSeconds(6);
    ComeBackAfter(4);
    // Day 5: tournament 158 is over but not yet claimed, so these points must wait for 159
    // although 158 is still the current one.
    ASSERT_TRUE(Finish(2, 300));
    app->RunSeconds(6);
    GoBack();
    EXPECT_EQ(TournamentId(), "weekly|158") << "he has not claimed its reward yet";
    OpenTab();
    OpenScreen();
    ASSERT_TRUE(Touch("tournament.see_result", 3.5));
    ASSERT_TRUE(Touch("reward.claim", 8));
    EXPECT_EQ(TournamentId(), "weekly|159");
    // Only the song played after the week's end counts here. The 9000 stayed with tournament 158.
    EXPECT_EQ(Score(), 300);

    // The game stays open over two weeks' ends.
    now = now.AddDays(14);
    // The game is not restarted, so its own running time has to move by the same 14 days as the
    // calendar.
    Time::Spend(14 * 86'400);
    GoBack();
    ASSERT_TRUE(Finish(3, 700));
    app->RunSeconds(6);
    GoBack();
    ASSERT_TRUE(IsAt("MergeSceneUI_3"));
    app->RunSeconds(2);
    // From 159 straight to 161: two weeks have ended, and neither leaves a reward to wait for.
    EXPECT_EQ(TournamentId(), "weekly|161") << "300 points win nothing";
    EXPECT_EQ(Score(), 700);
}

TEST_F(Tournaments, StarsCountForTheirOwnWeekAlsoBeforeTheLookAtTheLastOne) {
    // Days between the visits. The first week is over at each of them, and 18 or 4 + 14 lies two
    // weeks further on. In the last case two evenings bring three stars each, but in different
    // weeks, so the end must show 3 and not 6.
    for (const auto& evenings : std::vector<std::vector<int>>{{4}, {18}, {4, 14}}) {
        SCOPED_TRACE(testing::PrintToString(evenings));
        ASSERT_TRUE(Install(1));
        ASSERT_TRUE(Finish(1, 9000));
        app->RunSeconds(6);
        for (const int days : evenings) {
            ComeBackAfter(days);
            events::ChallengeSongs::Play(Song(2), player::GAME_PLAY_MODE::NORMAL, "home");
            ASSERT_TRUE(WaitForSong());
            TapStartTile();
            ASSERT_TRUE(PlayPass());
        }
        ComeBackAfter(0);
        OpenTab();
        OpenScreen();
        // The screen still shows the week that has ended. The new stars appear only after its
        // claim.
        EXPECT_TRUE(Find("Stars: 0"));
        ASSERT_TRUE(Touch("tournament.see_result", 3.5));
        ASSERT_TRUE(Touch("reward.claim", 8));
        EXPECT_TRUE(Find("Stars: 3"));
    }
}

TEST_F(Tournaments, WhoLooksOnlyInTheThirdWeekGetsThePrizesOfBoth) {
    ComeBackAfter(1);
    // A song in each of two weeks, each followed by seven days and no look at the tournament. Two
    // rewards are then waiting.
    for (const int song : {1, 2}) {
        ASSERT_TRUE(Finish(song, 9500));
        app->RunSeconds(6);
        ComeBackAfter(7);
    }
    OpenTab();
    OpenScreen();
    // They come one after the other, oldest first, five shards each. Each claim moves him on by
    // one week.
    for (const auto& [shards, next] : {std::pair{5, "weekly|159"}, {10, "weekly|160"}}) {
        ASSERT_TRUE(Touch("tournament.see_result", 3.5));
        ASSERT_TRUE(Touch("reward.claim", 8));
        EXPECT_EQ(std::pair(Shards(), TournamentId()), std::pair(shards, std::string(next)));
    }
    ComeBackAfter(0);
    EXPECT_EQ(std::pair(Shards(), Asked("claimReward")), std::pair(10, size_t(2)));
}

TEST_F(Tournaments, TheFirstDaysPointsCountAlsoWhenTheWeekEndsWithIt) {
    ASSERT_TRUE(Finish(1, 9000));
    app->RunSeconds(6);
    // Nothing was opened between the song and the end of the week, so the points have to survive
    // in the tournament that is over.
    ComeBackAfter(4);
    EXPECT_EQ(TournamentId(), "weekly|158") << "its reward waits";
    EXPECT_EQ(Score(), 9000);
}

// He has begun to play nine hours further east.
TEST_F(Tournaments, WhoTravelsSeesTheTimeThatIsLeft) {
    // Nine hours are 0.375 of a day. Added by mistake they would turn day 3.4 into 3.775, close to
    // the end of a week that is over by day 4.
    ComeBackAfter(3.4);
    Settings::SetInt("time_zone", 9 * 3600);
    // The setting has to be stored before the game comes home and reads it.
    Settings::Flush();
    ComeBackAfter(0);
    player::GlobalService::Instance()->SyncTimeServerProcess();
    app->RunSeconds(1);
    ASSERT_TRUE(player::GlobalService::Instance()->CanGetTimeServer());
    OpenTab();
    EXPECT_FALSE(Find("Tournament ended"));
    EXPECT_NEAR((TournamentNow() - now).TotalMinutes(), 0, 5);
}

TEST_F(Tournaments, OnlyAnotherPlayersCloudProfileBringsANewCheck) {
    for (const auto& [id, checks] : {std::pair{"", 0u}, {"other device", 1u}}) {
        // Writing and reading the profile gives a separate copy, so the new id does not touch the
        // live one.
        const auto cloud =
            MakeShared<player::PlayerDataModel>(*ReadRecord<player::PlayerDataModel>(WriteRecord(Profile())));
        cloud->appsflyer_id = id;
        player::PlayerDataService::Instance()->SetDataFromServer(cloud);
        // Leaves only the requests of this round to be counted.
        servers.ForgetCalls();
        ASSERT_TRUE(Finish(1, 0));
        app->RunSeconds(2);
        GoBack();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        EXPECT_EQ(Asked("checkTournament"), checks) << id;
    }
}

TEST_F(Tournaments, TheResultCanBeLeftWhateverTheServersDo) {
    ComeBackAfter(1);
    int score = 0;
    for (const auto& fault : {standin::Fault{.delay = 1000}, standin::Fault{.garbage = true}}) {
        for (const double stay : {5.5, 9.0}) {
            servers.Fault("", fault);
            // Each round scores 500 more, 2000 in the last, so every result is a new best and has
            // something to tell the servers.
            ASSERT_TRUE(Finish(1, score += 500));
            app->RunSeconds(stay);
            // A tap may come while the screen does not take it yet, so up to four are tried, a
            // second apart. After that the player must be home.
            for (int tap = 0; tap < 4 && IsAt("ResultUI"); ++tap) {
                TapPart("ResultUI", "Canvas/Parts/Ways/Home");
                app->RunSeconds(1);
            }
            ASSERT_TRUE(WaitFor("MergeSceneUI_3", 2));
            servers.Heal();
            app->RunSeconds(1);
        }
    }
}

TEST_F(Tournaments, TheScreenIsFreeSoonAfterTheRewardAlsoWhenTheServerIsSilent) {
    ASSERT_TRUE(Finish(1, 400));
    app->RunSeconds(6);
    GoBack();
    OpenTab();
    ComeBackAfter(1);
    ASSERT_TRUE(Finish(1, 9000));
    app->RunSeconds(15);
    GoBack();
    ComeBackAfter(4);
    OpenTab();
    OpenScreen();
    ASSERT_TRUE(Touch("tournament.see_result", 3.5));
    // Only the check that follows the claim is silent. The claim itself is still answered.
    servers.Fault("ranking/api/checkTournament", {.stall = 0});
    ASSERT_TRUE(TapText("reward.claim"));
    double locked = 0;
    for (int frame = 0; frame < 60 * 40; ++frame) {
        app->Step();
        // Adds a sixtieth of a second for each frame with the shield up: 120 such frames of the
        // 2400 make two seconds.
        locked += navigation::SceneManager::Instance()->GetIsLoadingShield() / 60.0;
    }
    // The lower bound shows that the shield was there at all, the upper one that it gives up
    // waiting.
    EXPECT_GT(locked, 1);
    EXPECT_LT(locked, 15);
}

TEST_F(Tournaments, WithoutTheRankingTheResultTellsTheSongsPlace) {
    ComeBackAfter(1);
    // The song's own place is told in the result when the rank cannot be had, and the tournament
    // screen offers a retry.
    servers.Fault("ranking/api/checkRank", {.status = 500});
    ASSERT_TRUE(Finish(1, 9000));
    EXPECT_TRUE(Says("You made it to top 1"));
    navigation::SV_Root::Instance()->LoadScreen(navigation::PopupID::TournamentPopup);
    EXPECT_TRUE(Says(Localization::Get("answer.retry")));
}

TEST_F(Tournaments, WithoutAnAnswerThereIsNoCardAndTheScreenOffersARetry) {
    servers.Fault("ranking/api", {.garbage = true});
    // Comes home again so that the game asks while the answers are garbage.
    ComeBackAfter(0);
    OpenTab();
    EXPECT_FALSE(Scenes::FindFirst<HomeTournamentItem>());
    // There is no card to tap, so the screen is opened through the developers' entry.
    ASSERT_TRUE(devtools::RunEntry("Rankings/Tournament"));
    ASSERT_TRUE(Says(Localization::Get("answer.retry")));
    servers.Heal();
    ASSERT_TRUE(Touch("answer.retry"));
    EXPECT_TRUE(Find("Stars: 0"));
}

}  // namespace
}  // namespace rankings
