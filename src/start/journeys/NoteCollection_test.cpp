// Notes are collected on the board, and win songs on the result.
#include "analytics/testing/SentEvents.h"
#include "events/notes/NoteCollectionTopUI.h"
#include "events/notes/NoteCollectionViews.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "player/SavedRecord.h"
#include "results/card/HomeUISongResultCardView.h"
#include "start/testing/EventPlayer.h"

namespace app {
namespace {

using events::ChallengeSongs;
using events::NoteCollectionService;

// Plays the note-collecting event through the whole game and checks what reaches the total, the
// progress bar and the reward popups. Progress is either seeded in the saved data or earned in a
// run on the board; the session's count joins the total once the board is left, and milestones are
// then taken off the bar one after another. Configure swaps the milestone list of a service that
// SetUp has already started, so it must come before the run that is to be measured by it. Helpers
// with fatal assertions return only from themselves, so tests wrap them in
// ASSERT_NO_FATAL_FAILURE.
class NoteCollection : public testing::Test, public EventPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    static Shared<NoteCollectionService> Notes() { return KeshGDKServiceLoader::GetService<NoteCollectionService>(); }
    void StartWith(int notes) {
        // Written under the service's own key before the game comes home, so the count has to
        // arrive by loading, as a returning player's would.
        player::WriteSaved(events::NoteCollectionData{.NoteCount = notes}, events::NoteCollectionModel::SERVICE_DATA);
        ASSERT_TRUE(ComeHome());
    }
    // As if the game had started with it.
    void Configure(const config::NoteCollectionConfig& config) {
        Singleton::FeatureConfig()->NoteCollection.Set(true, config);
        Notes()->Initialize();
        app->RunSeconds(0.1);
    }
    // A run of so many graded presses that is given up.
    void Collect(int presses) {
        // The loop below also ends when play stops, so a run that fails early cannot hang the
        // test. Home is then opened directly, which skips the result and whatever it would hand
        // out.
        ChallengeSongs::Play(ChallengeSongs::Find(14), player::GAME_PLAY_MODE::NORMAL, "home");
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        while (Notes()->GetGameplaySessionNoteCount() < presses && IsPlaying()) player->Frame();
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3,
                                                        navigation::MergeSceneType::HOME);
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1.5);
    }
};

// Starts at 40 because a full pass brings 10 notes: 40 + 10 reaches the first goal of 50 exactly,
// and the bar begins again at 0/100. The total itself stays at 50, since a prize moves the goal
// and does not spend notes.
TEST_F(NoteCollection, TheFifthRunWinsASongAlsoOneThatWasTriedBefore) {
    ASSERT_NO_FATAL_FAILURE(StartWith(40));
    const analytics::SentEvents sent;
    const auto prize = NoteCollectionService::GetSongReward("");
    ASSERT_EQ(prize->id, 3) << "the second locked song";
    // Leaves a score on the locked song without opening it. A record alone must neither count as
    // owning the song nor keep it from being the prize.
    Profile().UpdateSongDataScore(prize->id, 0, 1, 100, false, "");
    ASSERT_FALSE(IsOpen(prize->id));
    Look("notes-01-home");
    ASSERT_TRUE(Find("40/50"));
    Touch(Find("40/50")->Object());
    Look("notes-02-popup");
    Tap(navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Answers/Play"));

    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    while (Notes()->GetGameplaySessionNoteCount() < 3 && IsPlaying()) player->Frame();
    Look("notes-03-board");
    int results = 0;
    // The action is tied to an owner and is expected to run once and then be cleared, so a later
    // result cannot fire it again.
    Notes()->GameplaySession()->ResultSceneAction = {app->Owner(), [&] { ++results; }};
    // This step lives on the test's stack while the chain refers to it, so the chain has to be
    // finished before the test returns; the check of IsProgressing below makes sure of that.
    events::NoteCollectionResultUIProgress step;
    auto& chain = navigation::RuntimeData::Instance()->OpenResultScreenProgress;
    chain.AddUIProgress(Ref<navigation::IUIProgress>(&step));
    ASSERT_TRUE(PlayPass());
    EXPECT_EQ(Notes()->GetTotalNoteCount(), 40) << "not before the board is left";
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    EXPECT_EQ(Notes()->GetTotalNoteCount(), 50);
    app->RunSeconds(2.6);
    EXPECT_EQ(results, 1);
    EXPECT_FALSE(Notes()->GameplaySession()->ResultSceneAction);
    Look("notes-04-result");
    EXPECT_TRUE(Find("+10"));
    ASSERT_TRUE(app->RunUntil([] { return !Popup().empty(); }, 5));
    EXPECT_EQ(Popup(), "SingleRewardPopup") << "before all else that the result brings";
    app->RunSeconds(1.5);
    Look("notes-05-prize");
    EXPECT_TRUE(IsOpen(prize->id));
    EXPECT_TRUE(Find("0/100"));
    ASSERT_TRUE(Choose("reward.claim"));
    for (const char* event : {"notes_collection_active_show", "notes_collection_reward", "notes_collection_milestone"})
        EXPECT_FALSE(sent.Last(event).IsEmpty()) << event;
    app->RunSeconds(2);
    EXPECT_FALSE(chain.IsProgressing);

    ASSERT_TRUE(GoHome());
    EXPECT_EQ(Notes()->GetTotalNoteCount(), 50) << "a run counts once";
    EXPECT_EQ(Scenes::FindAll<events::NoteCollectionTopUI>().size(), 1u);
    // Coming home from a fresh start shows that both the opened song and the new goal were saved,
    // not just held in memory.
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_TRUE(IsOpen(prize->id));
    EXPECT_TRUE(Find("0/100"));
}

// Giving up the run with 45 + 5 = 50 notes reaches the goal without passing the result, where the
// prize is handed out. The bar must stay at 50/50 over a restart with the song still locked, and
// the next result must pay it.
TEST_F(NoteCollection, APrizeThatWasReachedIsNotLostWithTheGame) {
    ASSERT_NO_FATAL_FAILURE(StartWith(45));
    const auto prize = NoteCollectionService::GetSongReward("");
    ASSERT_NO_FATAL_FAILURE(Collect(5));
    EXPECT_TRUE(Find("50/50"));
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_TRUE(Find("50/50"));
    EXPECT_FALSE(IsOpen(prize->id));
    ChallengeSongs::Play(ChallengeSongs::Find(14), player::GAME_PLAY_MODE::NORMAL, "home");
    ASSERT_TRUE(PlayToResult());
    ASSERT_TRUE(app->RunUntil([] { return !Popup().empty(); }, 10));
    EXPECT_EQ(Popup(), "SingleRewardPopup");
    EXPECT_TRUE(IsOpen(prize->id));
}

// Ten notes pay for the goals 2, 3 and 4, which use up 9, so one is left towards the last goal and
// the bar ends at 1/9. The popup closes after each claim; the next milestone waits for another tap
// on the claim button.
TEST_F(NoteCollection, WithAClaimButtonEachTapGivesOneMilestone) {
    // The reward type is written with a capital and spaces around it on purpose: it must still be
    // read as a song, here the one with id 9.
    Configure({.HapticFeedback = true,
               .ClaimButton = true,
               .MileStones = {{2, {" Song ", "9", 0}}, {3, {"free_fs", "", 5}}, {4, {"theme", "CAT", 0}}, {9, {}}}});
    ASSERT_NO_FATAL_FAILURE(Collect(10));
    for (const char* title : {ChallengeSongs::Find(9)->songName.c_str(), "No Pop-up Ads for 5 minutes!"}) {
        ASSERT_TRUE(Choose("notes.claim"));
        EXPECT_TRUE(Find(title)) << title;
        Look("notes-06-claimed");
        ASSERT_TRUE(Choose("reward.claim"));
        EXPECT_EQ(Popup(), "");
    }
    EXPECT_TRUE(IsOpen(9));
    // Five minutes are 300 seconds; the margin allows for the time that passes while the popups
    // are handled.
    EXPECT_NEAR(Profile().GetTimeNoFs(), 300, 5);
    ASSERT_TRUE(Choose("notes.claim"));
    EXPECT_TRUE(Find("Theme: CAT"));
    ASSERT_TRUE(Choose("reward.claim"));
    EXPECT_FALSE(Find(Localization::Get("notes.claim")));
    EXPECT_TRUE(Find("1/9"));
}

// The remaining time without ads must not depend on the clock's offset from UTC: 30 minutes stay
// about 1800 seconds when the zone jumps to one hour behind or five ahead.
TEST_F(NoteCollection, TheTimeWithoutAdsGoesOnAtAStartWithoutTheServersTime) {
    Settings::SetInt("time_zone", 3600);  // it was winter then, and the clock has changed
    player::GlobalService::Instance()->SyncTimeServerProcess();
    app->RunSeconds(1);
    ASSERT_TRUE(player::GlobalService::Instance()->CanGetTimeServer());
    Profile().ActivateNoInterAds(30);
    ASSERT_TRUE(ComeHome());
    EXPECT_NEAR(Profile().GetTimeNoFs(), 1800, 60);
    for (const int zone : {-1, 5}) {
        WallClock::Use({[this] { return now; }, [zone](DateTime) { return Span::Hours(zone); }});
        EXPECT_NEAR(Profile().GetTimeNoFs(), 1800, 60) << "hours from UTC: " << zone;
    }
    // Written and read under the last zone of the loop, five hours ahead, so an offset applied on
    // one side only would miss the 1200 seconds by hours.
    Settings::SetText("NoInterAdsEndTime", ToText(DateTime::Now().AddMinutes(20), "s"));  // as older versions wrote it
    EXPECT_NEAR(Profile().GetTimeNoFs(), 1200, 60);
}

// With every song owned, the song reward turns into coins worth a song's price. Three notes cover
// the goals 1 and 2, leaving 0, and since the list has no further entry the last goal is used
// again, which gives 0/2.
TEST_F(NoteCollection, AMilestoneWithoutASongToWinPaysCoins) {
    for (const auto& song : ChallengeSongs::All()) ChallengeSongs::Give(song, player::UNLOCK_METHOD::COIN);
    Configure({.MileStones = {{1, {"song", "4", 0}}, {2, {}}}});
    ASSERT_NO_FATAL_FAILURE(Collect(3));
    // No claim button is configured here, so one call starts the handing out, and claiming the
    // first reward leads straight to the second popup.
    Notes()->ProcessMileStone();
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Format("{0} coins", SongPrice())));
    ASSERT_TRUE(Choose("reward.claim"));
    EXPECT_TRUE(Find("Unknown Reward"));
    const auto close = [&] { Touch(navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Close")); };
    close();
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Notes()->GetCurrentProgressCount(), 0);
    Touch(Find("0/2")->Object());
    EXPECT_EQ(Popup(), "NoteCollectionPopup");
    close();
    EXPECT_EQ(Popup(), "");
}

// The setup message is sent once before the start tile and once in the middle of play. Each time
// the session count must fall to 0 and then rise by one, and the counter on screen must be reused,
// not added a second time.
TEST_F(NoteCollection, ASongThatBeginsAnewHasOneCounterAndNoNotes) {
    Configure({.MileStones = {{50, {}}}});
    ChallengeSongs::Play(ChallengeSongs::Find(14), player::GAME_PLAY_MODE::NORMAL, "home");
    ASSERT_TRUE(WaitForSong());
    for (int run = 0; run < 2; ++run) {
        MessageBus::AnnouceHighPriorityMessage({MessageBusType::GameplaySetupCompleted});
        EXPECT_EQ(Notes()->GetGameplaySessionNoteCount(), 0);
        if (run == 0) TapStartTile();
        while (Notes()->GetGameplaySessionNoteCount() == 0 && IsPlaying()) player->Frame();
        EXPECT_EQ(Notes()->GetGameplaySessionNoteCount(), 1);
    }
    EXPECT_EQ(Scenes::FindAll<events::NoteCollectionSessionCounter>().size(), 1u);
}

// The result card is moved to the home scene, so no result scene opens. 45 + 10 = 55 passes the
// goal of 50, and the 5 left over show as 5/100.
TEST_F(NoteCollection, WithTheResultAtHomeTheNotesFlyFromItsCard) {
    ASSERT_NO_FATAL_FAILURE(StartWith(45));
    auto& flag = Singleton::FeatureConfig()->SongResult;
    auto config = flag.Config();
    config.ResultCardLocation = config::ResultCardLocation::Home;
    flag.Set(true, config);
    ChallengeSongs::Play(ChallengeSongs::Find(1), player::GAME_PLAY_MODE::NORMAL, "home");
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(app->RunUntil([&] { return Find("+10") != nullptr; }, 15));
    Look("notes-07-card-at-home");
    EXPECT_TRUE(app->RunUntil([&] { return Find("5/100") != nullptr; }, 10));
}

}  // namespace
}  // namespace app
