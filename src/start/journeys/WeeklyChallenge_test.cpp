// The weekly challenge, with the stand-in as its clock and its bots.
#include "ads/testing/VideosForTests.h"
#include "analytics/testing/SentEvents.h"
#include "engine/data/Record.h"
#include "engine/ui/ListView.h"
#include "events/challenge/SongChallengeUGUI.h"
#include "events/weekly/WeeklyChallengeWidgets.h"
#include "gameplay/effects/shows/PreviousScoreCounter.h"
#include "results/ResultSceneController.h"
#include "start/testing/EventPlayer.h"
#include "ui/home/bars/HomeTabButton.h"

namespace app {
namespace {

using Weekly = events::WeeklyChallengeController;

// The list of bots that fill the board. Several tests make just this route fail.
constexpr auto BotRoute = "media/spinoff/weekly-challenge-leaderboard.csv";

// The tests move `now` past the end of a week, or score directly in the controller, and then watch
// the screen, the popup and the number of locked songs.
class WeeklyChallenge : public testing::Test, public EventPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    // Null when the screen is not open, so the tests also use it as a question.
    static Ref<events::WeeklyChallengeMainUI> Screen() { return Scenes::FindFirst<events::WeeklyChallengeMainUI>(); }
    // Refers into the current info, so a week must exist. CurrentInfo can be null when none has
    // begun.
    static const events::WeeklyChallengeData& Week() {
        return Weekly::Instance()->CurrentInfo()->CurrentChallengeConfig;
    }
    static int Rank() { return Weekly::Instance()->GetPlayerRank().rank; }
    // Ranks count from 1. The list holds the bots only, without the player.
    static int ScoreOfBot(int rank) {
        return Weekly::Instance()->CurrentInfo()->WeeklyChallengeLeaderBoardItems->at(rank - 1).Scores;
    }
    // Books a score for the first song without playing it.
    static void Score(int score) { Weekly::Instance()->UpdateSongDataScore(Week().SongIDs[0], 0, 3, score, false, ""); }
    // The first card whose button can be seen. Null while the screen waits for its data, which is
    // why some tests use it as a check.
    static Ref<SceneObject> PlayButton() {
        for (const auto& cell : Screen()->Object()->GetAllInChildren<events::WeeklyChallengeSongUGUI>())
            if (cell->Object()->FindChild("Play")->IsActive()) return cell->Object()->FindChild("Play");
        return nullptr;
    }
    void OpenScreen() {
        ASSERT_TRUE(Choose("tab.events") && Choose("weekly.title"));
        ASSERT_TRUE(Screen());
    }
};

TEST_F(WeeklyChallenge, ALockedSongIsPlayedAndTheRowClimbs) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    Look("weekly-01-screen");
    EXPECT_EQ(Week().StartDate, "1/4/2027 12:00:00 AM");
    // The week began on Monday the 4th at midnight and lasts seven days, so the test starts on
    // Thursday at noon.
    EXPECT_TRUE(Find("3d 12:00:00"));
    ASSERT_EQ(Week().SongIDs.size(), 3u);
    // Last, behind 60 bots.
    EXPECT_EQ(Rank(), 61);
    const auto carousel = Scenes::FindFirst<events::WeeklyChallengeCarouselView>();
    // One swipe more than two would need and another on top: the third song, index 2, is the end.
    for (int swipe = 0; swipe < 4; ++swipe) Drag({400, 880}, {-200, 0});
    EXPECT_EQ(carousel->ActiveCellIndex(), 2) << "and no further";
    const int id = Week().SongIDs[2];
    // The song may be played for the challenge while it is locked, and playing it must not open
    // it, as checked again after the result.
    ASSERT_FALSE(IsOpen(id));
    Look("weekly-02-last-song");
    Touch(Screen()->Object()->FindChild("Header/More"));
    Look("weekly-03-rules");
    Touch(Screen()->Object()->FindChild("Rules/Box/Close"));

    Tap(PlayButton());
    ASSERT_TRUE(PlayToResult());
    app->RunSeconds(5);
    Look("weekly-04-result");
    // Kept to compare with the board at home and with what is left after a kill.
    const int rank = Rank(), score = Weekly::Instance()->GetSongScore(id).first;
    EXPECT_LT(rank, 61);
    EXPECT_EQ(score, *gameplay::Counter::score);
    EXPECT_TRUE(Scenes::Root("ResultUI")->GetInChildren<rankings::LeaderboardItem>()->IsSelf());
    EXPECT_FALSE(IsOpen(id));

    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(Screen());
    Look("weekly-05-back");
    // The player is put in among the 60 bots, so the row at his rank is his and those behind him
    // move down to 61.
    const auto rows = Weekly::Instance()->GetLeaderboardItemViewModels(true);
    ASSERT_EQ(rows.size(), 61u);
    EXPECT_TRUE(rows[rank - 1].IsSelf);
    EXPECT_EQ(rows.back().Rank, 61);

    Kill();
    ASSERT_TRUE(ComeHome());
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    EXPECT_EQ(Rank(), rank);
    // One point less is no improvement and gives false. The next call has only 5 points but better
    // crowns, so it gives true, and still the best score has to stay.
    EXPECT_FALSE(Weekly::Instance()->UpdateSongDataScore(id, 0, 1, score - 1, false, ""));
    EXPECT_TRUE(Weekly::Instance()->UpdateSongDataScore(id, 3, 3, 5, false, "")) << "crowns alone";
    EXPECT_EQ(Weekly::Instance()->GetSongScore(id).first, score);
}

TEST_F(WeeklyChallenge, APassThatWasPlayedToItsEndOutlivesTheGame) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    const int id = Week().SongIDs[0];
    Tap(PlayButton());
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    // Read before the kill. The score must be stored by the end of the pass, without waiting for
    // the player to go on from there.
    const int score = gameplay::Counter::score;
    Kill();
    ASSERT_TRUE(ComeHome());
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    EXPECT_EQ(Weekly::Instance()->GetSongScore(id).first, score);
}

TEST_F(WeeklyChallenge, ArrowsAndDiscsChooseASong) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    const auto screen = Screen()->Object();
    const auto carousel = Scenes::FindFirst<events::WeeklyChallengeCarouselView>();
    // Gives the index of the song in the middle after half a second, time for the carousel to
    // settle.
    const auto touch = [&](Vector2 place) {
        app->Tap(place);
        app->RunSeconds(0.5);
        return carousel->ActiveCellIndex();
    };
    // The neighbours lie 180 to each side. The four touches go from 0 to 1, 2, 1 and back to 0.
    const auto middle = PlaceOf(carousel->Object());
    const auto arrow = [&](const char* name) {
        return PlaceOf(screen->FindChild("Content/Songs/Card")->FindChild(name));
    };
    EXPECT_EQ(touch(arrow("Right")), 1);
    EXPECT_EQ(touch(middle + Vector2(180, 0)), 2);
    EXPECT_EQ(touch(middle - Vector2(180, 0)), 1);
    EXPECT_EQ(touch(arrow("Left")), 0);
    MessageBus::Announce({MessageBusType::ShowWeeklyChallengeInfo});  // a chest of the board
    app->RunSeconds(0.5);
    EXPECT_TRUE(screen->FindChild("Rules")->IsActive());
    Touch(screen->FindChild("Rules/Box/Close"));
    Touch(screen->FindChild("Header/Back"));
    EXPECT_FALSE(Screen());
}

TEST_F(WeeklyChallenge, TheShowBeforeASongCountsUpTheRecordOfTheWeek) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    const auto song = events::ChallengeSongs::Find(Week().SongIDs[0]);
    // The profile has a better record than the week. Only the difference between 900 and 700 shows
    // which of them is counted up.
    Profile().UpdateSongDataScore(song->id, 0, 3, 900, false, song->lykID);
    Score(700);
    Tap(PlayButton());
    ASSERT_TRUE(WaitForSong());
    app->RunSeconds(1.5);
    const auto counter = Scenes::FindFirst<gameplay::PreviousScoreCounter>();
    ASSERT_TRUE(counter);
    EXPECT_EQ(counter->Object()->FindChild("Score")->GetComponent<Label>()->Text(), "700");
}

TEST_F(WeeklyChallenge, OnMondayTheSongsComeOnceAfterARestart) {
    ASSERT_TRUE(Choose("tab.events"));
    // The same score as the bot in place 30 is enough for its rank: the player wins a tie.
    Score(ScoreOfBot(30));
    ASSERT_EQ(Rank(), 30);
    const int locked = LockedSongs();
    // From Thursday noon to Monday noon, half a day into the new week.
    now = now.AddDays(4);
    ASSERT_TRUE(ComeHome());
    ASSERT_TRUE(Choose("tab.events", 2));
    Look("weekly-06-prize");
    EXPECT_TRUE(Find("You got rank <color=#FFE08C>#30</color> in the last\nweekly challenge"));
    // Rank 30 opens three songs. The new week then starts from the last place again.
    EXPECT_EQ(LockedSongs(), locked - 3);
    EXPECT_EQ(Week().StartDate, "1/11/2027 12:00:00 AM");
    EXPECT_EQ(Rank(), 61);

    // The prize must be remembered as given: no popup and no further songs.
    Kill();
    ASSERT_TRUE(ComeHome());
    ASSERT_TRUE(Choose("tab.events", 2));
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(LockedSongs(), locked - 3);

    // The next week ends one place short.
    Score(ScoreOfBot(30) - 1);
    // One point below the bot leaves him outside the prizes, so this week changes without a popup.
    now = now.AddDays(7);
    ASSERT_TRUE(ComeHome());
    ASSERT_TRUE(Choose("tab.events", 2));
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Week().StartDate, "1/18/2027 12:00:00 AM");
}

TEST_F(WeeklyChallenge, AWeekThatEndsDuringASongPaysAtHome) {
    // Five seconds before the week ends. The ten added during the song put the clock five seconds
    // into the next.
    now = DateTime(2027, 1, 10, 23, 59, 55).As(DateTime::Kind::Utc);  // a Sunday
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    EXPECT_EQ(Week().EndDate, "1/11/2027 12:00:00 AM");
    Score(ScoreOfBot(10));
    const int locked = LockedSongs();
    Tap(PlayButton());
    ASSERT_TRUE(WaitForSong());
    now = now.AddSeconds(10);
    app->RunSeconds(6);
    // The week is over, but nothing may cover a running song.
    EXPECT_EQ(Popup(), "");

    const analytics::SentEvents sent;
    // Goes home straight from the song, without a result, to the tab where the prize is due.
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3,
                                                    navigation::MergeSceneType::BATTLE_MODE);
    app->RunSeconds(5);
    EXPECT_EQ(Popup(), "WeeklyChallengeRewardPopup");
    // Rank 10 opens five songs.
    EXPECT_EQ(LockedSongs(), locked - 5);
    EXPECT_EQ(Week().StartDate, "1/11/2027 12:00:00 AM");
    // The screen must not be opened a second time when the prize comes.
    EXPECT_EQ(Scenes::FindAll<events::WeeklyChallengeMainUI>().size(), 1u);
    EXPECT_EQ(sent.Last("song_impression").Get("location").ToText(), "is_reward_screen");
    EXPECT_THAT(sent.Last("song_impression").Get("detailed_song_location").ToText(),
                testing::StartsWith("is_reward_screen."));
    ASSERT_TRUE(Choose("card.play"));
    EXPECT_EQ(sent.Last("song_click").Get("location").ToText(), "is_reward_screen");
    ASSERT_TRUE(WaitForSong());
    // Playing from the prize is an ordinary song. With the mark left on, it would still count as
    // being in the reward screen.
    EXPECT_FALSE(player::GlobalService::Instance()->isInRewardScreen);
    EXPECT_EQ(player::GlobalService::Instance()->playmode, player::GAME_PLAY_MODE::NORMAL);
    EXPECT_EQ(Popup(), "");
}

TEST_F(WeeklyChallenge, AWeekThatIsOverPaysAtHomeAlsoWhenTheTimeComesLate) {
    ASSERT_TRUE(Choose("tab.events"));
    Score(ScoreOfBot(30));
    const int locked = LockedSongs();
    now = now.AddDays(4);
    ASSERT_TRUE(ComeHome());
    // The game takes the time from this answer. Six seconds late, it comes in the middle of the
    // song, which runs for eight.
    servers.Fault("geolocation", {.delay = 6});
    ASSERT_TRUE(Choose("tab.events"));
    events::ChallengeSongs::Play(events::ChallengeSongs::Find(1), player::GAME_PLAY_MODE::NORMAL, "home");
    ASSERT_TRUE(WaitForSong());
    app->RunSeconds(8);
    EXPECT_EQ(Popup(), "");
    const auto scenes = navigation::SceneManager::Instance();
    // By now the game can know that the week is over, so only the place holds the prize back.
    scenes->OpenScene(navigation::Scenes::ModeMenu);
    app->RunSeconds(3);
    EXPECT_EQ(Popup(), "") << "duels are no home";

    servers.Heal();
    scenes->OpenScene(navigation::Scenes::MergeSceneUI_3, navigation::MergeSceneType::BATTLE_MODE);
    app->RunSeconds(5);
    EXPECT_EQ(Popup(), "WeeklyChallengeRewardPopup");
    EXPECT_EQ(LockedSongs(), locked - 3);
}

TEST_F(WeeklyChallenge, AWeekThatEndsOnItsScreenMakesWayForTheNext) {
    now = DateTime(2027, 1, 10, 23, 59, 55).As(DateTime::Kind::Utc);
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    Score(ScoreOfBot(30));
    const int locked = LockedSongs();
    // The change of weeks happens with the screen open, which has to close for the prize.
    now = now.AddSeconds(10);
    app->RunSeconds(6);
    EXPECT_FALSE(Screen());
    EXPECT_EQ(LockedSongs(), locked - 3);
    ASSERT_TRUE(Choose("weekly.later") && Choose("weekly.title"));
    // Seven days less the five seconds since midnight. The time left follows `now`, not the
    // seconds the test has run.
    EXPECT_TRUE(Find("6d 23:59:55"));
}

TEST_F(WeeklyChallenge, WithoutTheTimeItWaitsAndTheOtherCardWorks) {
    servers.Fault("geolocation", {.status = 500});
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    Look("weekly-07-waits");
    EXPECT_TRUE(Find(Localization::Get("weekly.waiting")));
    // Without the time no week may be started, so nothing is stored either.
    EXPECT_FALSE(Settings::Has(Weekly::WeeklyChallengeDataKey));
    Touch(Screen()->Object()->FindChild("Header/Back"));
    ASSERT_TRUE(Choose("challenge.title"));
    EXPECT_TRUE(Scenes::FindFirst<events::SongChallengeUGUI>());
}

TEST_F(WeeklyChallenge, ComesOnceTheServersAnswerAgain) {
    const std::pair<const char*, standin::Fault> faults[] = {
        {"geolocation", {.status = 500}}, {BotRoute, {.status = 500}}, {BotRoute, {.page = true}}};
    // Copies of the table's entries, since the number of failures is filled in for each round.
    for (auto [route, fault] : faults) {
        ASSERT_TRUE(Install());
        fault.times = 2;  // the tab asks, then the screen
        servers.Fault(route, fault);
        ASSERT_NO_FATAL_FAILURE(OpenScreen());
        ASSERT_TRUE(Find(Localization::Get("weekly.waiting"))) << route;
        // The screen has to ask again by itself. Nobody touches it, and the fault is used up after
        // two requests.
        EXPECT_TRUE(app->RunUntil([&] { return !Find(Localization::Get("weekly.waiting")); }, 15)) << route;
        EXPECT_TRUE(PlayButton());
    }
}

TEST_F(WeeklyChallenge, AloneItIsWhatTheTabShows) {
    // With the other challenge switched off there is nothing to choose from, so the tab itself
    // holds the songs.
    Singleton::FeatureConfig()->SongChallengeConfig.Set(false);
    ASSERT_TRUE(Choose("tab.events"));
    EXPECT_TRUE(PlayButton());
    EXPECT_FALSE(Find(Localization::Get("weekly.waiting")));
}

TEST_F(WeeklyChallenge, MissingBotsAreAskedForAgainAndNeverMakeAWinner) {
    servers.Fault(BotRoute, {.status = 404});
    ASSERT_TRUE(Choose("tab.events"));
    EXPECT_FALSE(Weekly::Instance()->Initialized);
    const int locked = LockedSongs();
    // A whole week passes without bots. Alone on the board he would be first, and that must not
    // open any songs.
    now = now.AddDays(7);
    ASSERT_TRUE(ComeHome() && Choose("tab.events", 2));
    EXPECT_EQ(LockedSongs(), locked);
    // The same id after the bots arrive shows that the week goes on and is not begun a second
    // time.
    const auto id = Week().Id;

    servers.Heal();
    ASSERT_TRUE(ComeHome() && Choose("tab.events"));
    EXPECT_TRUE(Weekly::Instance()->Initialized);
    EXPECT_EQ(Week().Id, id);
}

TEST_F(WeeklyChallenge, OneThatWouldBeOverAlreadyDoesNotBegin) {
    // Two days from Monday are over by Thursday noon.
    Singleton::FeatureConfig()->WeeklyChallenge.Set(true, {.EventDuration = 2});
    servers.ForgetCalls();
    ASSERT_TRUE(Choose("tab.events", 2));
    EXPECT_FALSE(Weekly::Instance()->CurrentInfo());
    // Asking once is enough: a week that does not begin must not lead to repeated requests.
    EXPECT_EQ(servers.Calls("geolocation").size(), 1u);
}

TEST_F(WeeklyChallenge, SongsThatTheCatalogueLacksGetNoCard) {
    ASSERT_TRUE(Choose("tab.events"));
    // 9999 is not in the catalogue, so the two lists leave one card and none.
    for (const auto& ids : {std::vector{9999, 6}, std::vector{9999}}) {
        auto info = *Weekly::Instance()->CurrentInfo();
        info.CurrentChallengeConfig.SongIDs = ids;
        // The changed copy is stored in place of the saved week, and coming home makes the game
        // read it.
        Settings::SetText(Weekly::WeeklyChallengeDataKey, WriteRecord(info));
        Settings::Flush();
        ASSERT_TRUE(ComeHome());
        ASSERT_NO_FATAL_FAILURE(OpenScreen());
        EXPECT_EQ(Screen()->Object()->GetAllInChildren<events::WeeklyChallengeSongUGUI>().size(), ids.size() - 1);
    }
    // A prize without songs: the rank is still told, with no card beneath it.
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::WeeklyChallengeRewardPopup,
                                               events::WeeklyChallengeRewardData{{}, 2});
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Format(Localization::Get("weekly.won"), 2)));
    EXPECT_FALSE(navigation::SV_Root::Instance()->top->Object()->GetInChildren<songcards::SongCardUGUI>());
}

TEST_F(WeeklyChallenge, AReplayCanCostAVideo) {
    // Set before the tab is opened, because the week takes its rules and songs from this when it
    // is made.
    auto config = Weekly::Config();
    config.ReplayRewardAds = true;
    config.WeeklyChallengeDifficultyFilters = {{"easy", 1}};
    Singleton::FeatureConfig()->WeeklyChallenge.Set(true, config);
    ASSERT_TRUE(Choose("tab.events"));
    // With a score on the song, the next start is a replay.
    Score(100);
    ASSERT_TRUE(Choose("weekly.title"));
    ads::Videos().script.length = 2;
    Touch(PlayButton());
    // Still at home after the touch: the video comes first, and the song only when it has ended.
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
    ASSERT_TRUE(WaitFor("GamePlay"));
    EXPECT_EQ(player::GlobalService::Instance()->playmode, player::GAME_PLAY_MODE::WEEKLY_CHALLENGE);

    // From its result too.
    ASSERT_TRUE(PlayToResult());
    app->RunSeconds(1);
    results::ResultSceneController::Instance()->OnClickReplay();
    app->RunSeconds(1);
    EXPECT_TRUE(IsAt("ResultUI")) << "the video still runs";
    ASSERT_TRUE(WaitFor("GamePlay"));
}

TEST_F(WeeklyChallenge, FromLevelFourItsTabHasADotUntilTheHubIsSeen) {
    // Looks only at the tab that is really on show, and gives false if there is none.
    const auto hasDot = [] {
        for (const auto& tab : Scenes::FindAll<home::HomeTabButton>())
            if (tab->SceneType() == navigation::MergeSceneType::BATTLE_MODE && tab->Object()->IsActiveInScene())
                return tab->Object()->FindChild("Dot")->IsActive();
        return false;
    };
    EXPECT_FALSE(hasDot());
    // The first install is below the level and shows no dot. This one is at level four.
    ASSERT_TRUE(Install(4));
    EXPECT_TRUE(hasDot());
    navigation::SV_Root::Instance()->CloseAllPopup();
    MessageBus::Announce({MessageBusType::SetSceneType, navigation::MergeSceneType::BATTLE_MODE});
    app->RunSeconds(1);
    EXPECT_FALSE(hasDot());
}

TEST_F(WeeklyChallenge, ItsInfoCardTellsRankAndTimeAndLeadsToTheScreen) {
    (*navigation::SSSceneManager::m_Instance)->Screen("EventWidgets");
    app->RunSeconds(2);
    Look("weekly-08-info-card");
    // The same start as on the screen: last of 61, with three and a half days to go.
    EXPECT_TRUE(Find("Your rank: 61") && Find("Ends in: 3d 12:00:00"));
    Touch(Scenes::FindFirst<events::WeeklyChallengeInfoCard>()->Object());
    ASSERT_TRUE(Screen());
    // Past the end of the week without coming home. The card has to notice by itself and drop the
    // rank.
    now = now.AddDays(4);
    app->RunSeconds(1.5);
    EXPECT_TRUE(Find("COMING SOON!") && Find("Your rank: ---"));
}

}  // namespace
}  // namespace app
