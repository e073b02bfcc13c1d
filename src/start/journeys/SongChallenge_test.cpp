// The song challenge in the tab "Events", from its card to the song that is won.
#include "ads/testing/VideosForTests.h"
#include "analytics/testing/SentEvents.h"
#include "app/signals/MenuSignals.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"
#include "events/challenge/SongChallengeMissionPopup.h"
#include "events/challenge/SongChallengeResult.h"
#include "events/challenge/SongChallengeSongCardButton.h"
#include "events/challenge/SongChallengeTopUI.h"
#include "events/challenge/SongChallengeUGUI.h"
#include "player/session/FinishedPass.h"
#include "start/roots/RootScopes.h"
#include "start/roots/SceneRoots.h"
#include "start/testing/EventPlayer.h"

namespace app {
namespace {

using events::SongChallengeController;
using events::SongChallengeUGUI;
using ButtonState = SongChallengeController::ButtonState;

// Works on the objects of the running game. The helpers look them up on each call and keep
// nothing, because Kill and ComeHome replace the scenes and the container.
class SongChallenge : public testing::Test, public EventPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    static Ref<Container> Root() { return Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer(); }
    static Ref<SongChallengeController> Challenge() { return SongChallengeController::Of(Root()); }
    static Ref<SongChallengeUGUI> Screen() { return Scenes::FindFirst<SongChallengeUGUI>(); }
    // The slider's value is a share from 0 to 1 and not a number of stars.
    static float Bar(const Ref<SceneObject>& screen) {
        return screen->GetInChildren<events::SongChallengeProgressUI>()->Object()->GetInChildren<Slider>()->Value();
    }
    // Searches the challenge screen only, which must be open. Null means that the song has no card
    // there.
    static Ref<songcards::SongCardUGUI> CardOf(int id) {
        for (const auto& card : Screen()->Object()->GetAllInChildren<songcards::SongCardUGUI>())
            if (card->ConfigSongModel()->id == id) return card;
        return nullptr;
    }
    static std::vector<int> Ids() {
        std::vector<int> ids;
        for (const auto& song : Challenge()->GetSongList()) ids.push_back(song->id);
        return ids;
    }
    // As the result screen books it.
    static SongResultProcessedData Book(int id, int stars, int score = 1000, float multiplier = 1) {
        // A bus made for this call alone, so no screen hears of the booking. The signal is
        // declared before the processor gets to use it.
        SignalBus bus;
        bus.DeclareSignal<events::SongChallengeSongResultComplete>();
        return events::SongChallengeSongResultProcessor(Challenge(), Root()->Resolve<events::SongChallengeModel>(),
                                                        &bus)
            .Process({.SongId = ToText(id), .Score = score, .ScoreMultiplier = multiplier, .Star = stars});
    }
    void OpenScreen() {
        // Marks the screen as seen before, otherwise the help would open in front of it.
        Settings::SetInt(SongChallengeUGUI::IS_FIRST_OPEN_KEY, 0);
        ASSERT_TRUE(Choose("tab.events") && Choose("challenge.title"));
        ASSERT_TRUE(Screen());
    }
};

TEST_F(SongChallenge, StarsOfTheOpenSongsWinALockedOneForGood) {
    const analytics::SentEvents sent;
    ASSERT_TRUE(Choose("tab.events"));
    Look("challenge-01-hub");
    // Two readings are allowed, as the countdown may have lost a second by the time it is read.
    EXPECT_TRUE(Find("Ends in") && (Find("12:00:00") || Find("11:59:59")));
    ASSERT_TRUE(Choose("challenge.title", 1.5));
    Look("challenge-02-help");
    EXPECT_TRUE(Find("12h 0m"));
    ASSERT_TRUE(Choose("challenge.help.go"));
    Look("challenge-03-screen");

    const auto ids = Ids();
    ASSERT_EQ(ids.size(), 8u);
    const int prize = ids[5];
    ASSERT_FALSE(IsOpen(prize));
    // It is open at home, and still waits for its stars here, also after the card has been drawn anew.
    CardOf(2)->RefreshItemView();
    EXPECT_FALSE(CardOf(2)->Object()->FindChild("Hanging/Play")->IsActive());
    // A touch on a locked card does not start the song but tells how many stars are missing, here
    // all 6, as none has been won.
    Touch(CardOf(2)->Object()->GetInChildren<events::SongChallengeSongCardButton>()->Object(), 0.5);
    EXPECT_TRUE(Find("Collect more 6  <sprite name=star> to unlock!"));

    // Four songs with 3 stars each make 12. Song 6, played for real below, adds 3 and brings the
    // sum to 15 of the 18 on the bar.
    for (const int id : {7, 8, 2, 14}) Book(id, 3);
    Touch(CardOf(6)->Object()->GetInChildren<events::SongChallengeSongCardButton>()->Object()->FindChild("Go"));
    ASSERT_TRUE(PlayToResult());
    EXPECT_TRUE(IsOpen(prize));
    EXPECT_EQ(Profile().SongStarAndCrownCount("6"), 0) << "the profile's record is left alone";
    EXPECT_FLOAT_EQ(Bar(Scenes::Root("ResultUI")), 12.0f / 18);
    // The bar first stands at the old sum and then climbs, so it is read once before the
    // animation, at 12 / 18, and once after it.
    app->RunSeconds(6);
    EXPECT_FLOAT_EQ(Bar(Scenes::Root("ResultUI")), 15.0f / 18);
    Look("challenge-04-result");
    Drag({270, 300}, {0, 500});
    Look("challenge-05-result-list");

    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(Screen()) << "the way home leads back to it";
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(CardOf(6)->model->Star(), 3);
    Drag({270, 300}, {0, 400});
    Look("challenge-06-back");
    EXPECT_FALSE(sent.Last("song_challenge").IsEmpty());
    app->Back();
    app->RunSeconds(0.5);
    EXPECT_TRUE(!Screen() && Find(Localization::Get("weekly.title"))) << "the back key leads to the cards";

    // Killed without a regular end: the drawn songs, the stars and the last song played must all
    // have been saved by then.
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(Ids(), ids);
    EXPECT_EQ(Challenge()->GetPlayerCurrentStar(), 15);
    EXPECT_EQ(Challenge()->GetLastPlayedSong(), "6");

    // Far beyond the end of the session. The stars start again from 0 and eight new songs are
    // drawn, but the prize stays with the player and is therefore not drawn again.
    now = now.AddDays(400);
    ASSERT_TRUE(ComeHome());
    EXPECT_TRUE(IsOpen(prize));
    // A session starts at the beginning of the day, whatever the hour it is first seen.
    EXPECT_EQ(Challenge()->GetStartTime(), now.Date());
    EXPECT_EQ(Challenge()->GetPlayerCurrentStar(), 0);
    EXPECT_THAT(Ids(), testing::AllOf(testing::SizeIs(8), testing::Not(testing::Contains(prize))));
}

TEST_F(SongChallenge, AtMidnightListAndBarAreNewWhileTheGameRuns) {
    // Twenty seconds before midnight, so the 21 added later land one second into the new day while
    // the game is running.
    now = now.Date().AddDays(1).AddSeconds(-20);
    ASSERT_TRUE(ComeHome());
    const int prize = Ids()[5];
    // An entry from a mere try must not count as owning the song, or the prize would never be
    // given.
    Profile().SetSongData(events::ChallengeSongs::Find(prize), false, player::UNLOCK_METHOD::NORMAL);  // tried before
    for (const int id : {6, 7, 8, 2, 14}) Book(id, 3);
    EXPECT_TRUE(IsOpen(prize));
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    // Five songs with 3 stars are 15 of 18, about 0.83.
    EXPECT_GT(Bar(Screen()->Object()), 0.8f);

    now = now.AddSeconds(21);
    // The screen closes by itself once its session is over, and opening it again shows the new
    // one.
    ASSERT_TRUE(app->RunUntil([] { return !Screen(); }, 25));
    ASSERT_TRUE(Choose("challenge.title"));
    EXPECT_EQ(Bar(Screen()->Object()), 0);
    EXPECT_EQ(Screen()->Object()->GetAllInChildren<events::SongChallengeProgressMark>().size(), 3u);
    EXPECT_EQ(CardOf(6)->model->Star(), 0);
    EXPECT_THAT(Ids(), testing::Not(testing::Contains(prize)));
    // With the stars gone, a song that had been opened by them is locked again.
    EXPECT_EQ(Challenge()->GetSongButtonState(events::ChallengeSongs::Find(2)).first, ButtonState::StarLocked);
}

TEST_F(SongChallenge, ASongThatWasNotBookedYesterdayStillWinsItsPrize) {
    for (const int id : {7, 8, 2, 14, 15}) Book(id, 3);
    // Taken after 15 stars are booked, so prizes won up to there are already off the count.
    const int locked = LockedSongs();
    // Stands for a song that was finished while its result never got booked. It is made up for at
    // the next start and counts for yesterday: 15 + 3 = 18 wins one more song, and today still
    // begins at 0.
    player::FinishedPass{.song = 6, .star = 3, .score = 700, .notes = 50, .isSongChallenge = true}.Keep();
    now = now.AddDays(1);
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(LockedSongs(), locked - 1) << "18 stars win one";
    EXPECT_EQ(Challenge()->GetPlayerCurrentStar(), 0);
}

TEST_F(SongChallenge, ASessionKeepsTheBestOfEachSongAndDrawsEachSongOnce) {
    auto config = SongChallengeController::Config();
    // Each entry gives the stars needed, then how to draw songs, then fixed ids. Song 6 is listed
    // at 5 and at 0 and keeps the lower, 9999 is no song and is dropped, and the last entry draws
    // one expert song, 11. In order of stars that makes 6, 7, 11.
    config.SongMilestone = {{5, {}, {6, 7, 9999}}, {0, {}, {6}}, {9, {1, "expert", 0}, {}}};
    Singleton::FeatureConfig()->SongChallengeConfig.Set(true, config);
    EXPECT_EQ(Ids(), (std::vector{6, 7, 11}));
    EXPECT_EQ(Challenge()->GetSongStarUnlockRequirement("6"), 0);
    EXPECT_EQ(Challenge()->GetSongStarUnlockRequirement("7"), 5);

    // 1001 x 1.5 = 1501.5, and the fraction is cut off.
    EXPECT_EQ(Book(6, 2, 1001, 1.5f).FinalScore, 1501);
    // A multiplier of 0 leaves the score as it is instead of wiping it out. With fewer points and
    // fewer stars than before, the song's best stays untouched.
    const auto worse = Book(6, 1, 1000, 0);
    EXPECT_FALSE(worse.IsNewHigh);
    EXPECT_EQ(worse.FinalScore, 1000);
    EXPECT_EQ(Challenge()->GetSongModel("6")->Score(), 1501);
    // Its stars count all the same: 2 from song 6 and 3 from this one make 5, which is just what
    // song 7 needs to open.
    Book(16, 3);  // not of this session
    EXPECT_EQ(Challenge()->GetPlayerCurrentStar(), 5);
    // The sum before the latest booking, from which the bar starts its climb.
    EXPECT_EQ(Challenge()->PreviousStarCount(), 2);
    EXPECT_THAT(Challenge()->GetStarLockedSongIds(), testing::Not(testing::Contains("7")));
}

TEST_F(SongChallenge, WhileItWaitsItsScreenStaysShutAndTheBarIsTold) {
    auto config = SongChallengeController::Config();
    config.Duration = 1;
    Singleton::FeatureConfig()->SongChallengeConfig.Set(true, config);
    Challenge()->StartEvent();
    // Empty until the signal arrives, so a signal that never came is told from one with default
    // values.
    std::optional<BotItemTimerNotification> told;
    // The signal runs on the bus of the home scene and not on the root's. The subscription has to
    // stand before the tab is opened, as opening it is what sends the signal.
    Scenes::FindFirst<HomeSceneLifetimeScope>()
        ->GetContainer()
        ->Resolve<SignalBus>()
        ->Subscribe<BotItemTimerNotification>({app->Owner(), [&](const auto& signal) { told = signal; }});
    ASSERT_TRUE(Choose("tab.events") && Choose("challenge.title"));
    Look("challenge-07-waits");
    EXPECT_FALSE(Screen());
    EXPECT_TRUE(Find("Starts in"));
    ASSERT_TRUE(told);
    EXPECT_TRUE(told->IsLockedState);
    // The bar is told the time left until the start, the same wait the card shows under "Starts
    // in".
    EXPECT_EQ(told->TimeSpan, Span::Hours(12));
}

TEST_F(SongChallenge, AloneItIsWhatTheTabShowsAndItsTimeRunsEachTime) {
    // Without its neighbour the challenge needs no list of cards, so the tab opens its screen
    // directly.
    Singleton::FeatureConfig()->WeeklyChallenge.Set(false);
    Settings::SetInt(SongChallengeUGUI::IS_FIRST_OPEN_KEY, 0);
    // The clock moves on 100 seconds between the rounds, and 12:00:00 less 1:40 is 11:58:20. The
    // second opening must work out the time anew and not go on from where the first stopped.
    for (const char* left : {"12:00:00", "11:58:20"}) {
        ASSERT_TRUE(Choose("tab.events"));
        ASSERT_TRUE(Screen());
        EXPECT_TRUE(Find(left));
        app->Back();
        app->RunSeconds(1);
        ASSERT_TRUE(Choose("tab.home"));
        now = now.AddSeconds(100);
    }
}

TEST_F(SongChallenge, ItsScreenExplainsItselfAndCloses) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    const auto screen = Screen()->Object();
    // Buttons of the screen, each with the popup it opens. Closing one has to lead back to the
    // bare screen before the next is tried.
    const std::pair<const char*, const char*> doors[] = {{"Header/More", "SongChallengeOnBoardPopup"},
                                                         {"Goals", "SongChallengeMissionPopup"}};
    for (const auto& [button, popup] : doors) {
        Touch(screen->FindChild(button));
        EXPECT_EQ(Popup(), popup);
        Touch(navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Close"));
        EXPECT_EQ(Popup(), "");
    }
    Touch(screen->FindChild("Header/Back"));
    EXPECT_FALSE(Screen());
}

// The game itself puts only open songs there.
TEST_F(SongChallenge, ALockedSongAtTheHeadCostsItsVideo) {
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    ads::Videos().script.length = 0.5;
    const auto head = Scenes::FindFirst<events::SongChallengeTopUI>();
    const auto song = events::ChallengeSongs::Find(11);
    ASSERT_FALSE(IsOpen(song->id));
    // Puts a locked song at the head by hand, since a tap there has to pass through the video
    // first.
    head->Init(song);
    Look("challenge-08-for-a-video");
    Tap(head->Object()->FindChild("Fading/Play"));
    ASSERT_TRUE(WaitFor("GamePlay"));
    EXPECT_EQ(player::GlobalService::Instance()->playmode, player::GAME_PLAY_MODE::SONG_CHALLENGE);
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, song->id);
    // The profile notes that the video was watched, while the play mode above shows that the song
    // still counts for the challenge.
    EXPECT_TRUE(Profile().GetPlayerSongData("11")->isWatchRewarded);
}

TEST_F(SongChallenge, AGoalLeadsToItsSongsAndTheWayHomeBackToTheChallenge) {
    int stars = 0;
    for (const auto& song : events::ChallengeSongs::All()) {
        // Takes three Hard songs with 3 stars each and stops at 9, which fills the goal for stars
        // and leaves the one for Normal songs at nothing.
        if (song->difficulty != "Hard" || stars == 9) continue;
        Profile().UpdateSongDataScore(song->id, 0, 3, 500, false, "");
        Profile().MarkSongPlayed(song->IdToString());
        stars += 3;
    }
    // One goal still open is enough to keep the challenge locked.
    EXPECT_TRUE(SongChallengeController::IsMissionLocked());
    ASSERT_NO_FATAL_FAILURE(OpenScreen());
    ASSERT_TRUE(Choose("challenge.goals"));
    Look("challenge-08-goals");
    EXPECT_EQ(events::SongChallengeMissionPopup::Missions().front().DescriptionText, "Play 3 Normal songs");
    // Nine stars are shown as 6/6: progress stops at the goal.
    EXPECT_TRUE(Find("0/3") && Find("6/6"));

    ASSERT_TRUE(Choose("challenge.goal.start", 1.5));
    Look("challenge-09-normal-songs");
    EXPECT_EQ(Popup(), "");
    EXPECT_FALSE(Screen());
    EXPECT_TRUE(Find("Normal"));
    // Begun as an ordinary song from the discovery and not in the mode of the challenge. Since a
    // goal led there, the way home must still end at the challenge.
    events::ChallengeSongs::Play(events::ChallengeSongs::Find(2), player::GAME_PLAY_MODE::NORMAL, "discovery");
    ASSERT_TRUE(WaitForSong());
    // Asks for the plain home, so the return to the challenge has to come from what the game
    // remembers and not from this call.
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3,
                                                    navigation::MergeSceneType::HOME);
    EXPECT_TRUE(app->RunUntil([] { return Screen() != nullptr; }, 10));
}

}  // namespace
}  // namespace app
