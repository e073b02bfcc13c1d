/*
 * Plays songs in the gameplay scene with the services behind it and checks how a run starts,
 * scores, pauses, is lost, revived and ended. The fixture notes two things while a test runs: the
 * scenes asked for over the message bus, and the latest loading report. A test opens the scene,
 * taps the start tile and then lets simulated fingers touch the tiles frame by frame. Since
 * popups, scene changes and losses need frames to happen, the tests step the app until a condition
 * holds before they check it.
 */
#include "gameplay/core/scene/GamePlaySceneController.h"

#include "ads/testing/VideosForTests.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/testing/SongScene.h"
#include "songs/Session.h"
#include "themes/core/CosmeticController.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace gameplay {
namespace {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;
using Screens = navigation::Scenes;

class SongSceneTest : public testing::Test, protected SongScene {
protected:
    // The SongScene base is complete before this body runs, so app.Owner() can already hold the
    // subscriptions, and scene changes during its setup are not in the list.
    SongSceneTest() {
        MessageBus::Subscribe(MessageBusType::OnChangeScene, {app.Owner(), [this](const Message& message) {
                                                                  opened.push_back(message.data.ToText());
                                                              }});
        GamePlaySceneController::OnLoadingInfoUpdated.Add(app.Owner(),
                                                          [this](float percent, const std::string& text, bool isError) {
                                                              this->percent = percent;
                                                              shown = text;
                                                              hasFailed = isError;
                                                          });
    }
    // A failed ASSERT here only leaves Begin itself, so a test that must stop with it wraps the
    // call in ASSERT_NO_FATAL_FAILURE.
    void Begin() {
        ASSERT_TRUE(Open());
        // The loading screen needs about a second to go before the start tile is tapped.
        app.RunSeconds(1.2);
        TapStartTile();
        ASSERT_TRUE(core->isPlaying);
    }
    // The list is not emptied during a test, so once this is true it stays true.
    bool IsResultAsked() const { return std::ranges::count(opened, "ResultUI") > 0; }

    std::vector<std::string> opened;
    // Lies below any percentage, so the 100 expected later can only come from a report.
    float percent = -1;
    std::string shown;
    bool hasFailed = false;
};

TEST_F(SongSceneTest, ASongIsPlayedFromItsCardToTheResult) {
    const LogLines lines;
    int starts = 0;
    // Subscribed before Begin, or the start itself would be missed.
    MessageBus::Subscribe(MessageBusType::StartSong, {app.Owner(), [&](const Message&) { ++starts; }});
    Begin();
    EXPECT_EQ(percent, 100);
    for (int pass = 0; pass < 3; ++pass) {
        SCOPED_TRACE(pass);
        EXPECT_EQ(core->currentLoop, pass);
        // Each further pass is a quarter faster than the first: 1, then 1.25, then 1.5.
        EXPECT_FLOAT_EQ(core->CurrentScale(), 1 + 0.25f * static_cast<float>(pass));
        // PlayPass is also true when the run was lost, so isEnded has to be checked after it.
        ASSERT_TRUE(PlayPass());
        EXPECT_FALSE(core->isEnded) << *GamePlaySceneController::reasonGameLose;
        // The question comes after the first pass only; the later ones follow without it.
        if (pass == 0) {
            ASSERT_TRUE(app.RunUntil([&] { return play->IsEndLessPopupShowing(); }));
            EXPECT_TRUE(TapText("endless.yes"));
            EXPECT_FALSE(play->IsEndLessPopupShowing());
        }
        // Passes 0 and 1 lead to another pass and pass 2 to the result. If neither comes, the
        // checks after this wait fail.
        app.RunUntil([&] { return core->isPlaying || IsResultAsked(); });
    }
    EXPECT_EQ(Counter::perfect, Counter::tile_hit);
    EXPECT_EQ(Counter::star, 6) << "three stars and all crowns";
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(IsResultAsked());
    // The run has already ended, so this second call must not log another result.
    play->EndGame("twice", false);
    EXPECT_EQ(lines.Count("song_result: "), 1);
}

TEST_F(SongSceneTest, EverySongCanBePlayedToItsThreeStars) {
    for (const auto& row : config::ConfigManager::Instance()->configSongData()->GetAllSong()) {
        SCOPED_TRACE(row->songName);
        // Ask reads this field, so the same scene object opens the next song.
        song = row;
        ASSERT_NO_FATAL_FAILURE(Begin());
        ASSERT_TRUE(PlayPass());
        EXPECT_FALSE(core->isEnded) << *GamePlaySceneController::reasonGameLose;
        // Hits may outnumber the notes, hence no equality; ssize gives a signed count to compare
        // with.
        EXPECT_GE(Counter::tile_hit, std::ssize(core->noteDatas));
        EXPECT_EQ(Counter::perfect, Counter::tile_hit);
        // One pass earns the stars alone; the crowns belong to the passes after it.
        EXPECT_EQ(Counter::star, 3);
        play->BackToMainMenu();
        // The old board has to be gone first: Ask takes whatever GamePlayCore::Instance() returns
        // and would otherwise settle for this one.
        ASSERT_TRUE(app.RunUntil([&] { return !core; }));
    }
}

// Each run has a board of its own, and the music of the former one is closed before its own is opened.
TEST_F(SongSceneTest, ASongCanBePlayedAgainFromItsResult) {
    ASSERT_NO_FATAL_FAILURE(Begin());
    for (int run = 0; run < 2; ++run) {
        SCOPED_TRACE(run);
        // A handle of its own on this run's board. It turns empty when that board is destroyed,
        // whatever core points to by then.
        const auto former = core;
        PlayFor(4);
        play->EndGame("user_quit", false);
        ASSERT_TRUE(app.RunUntil([&] { return !former; }));
        app.RunSeconds(1);
        ASSERT_TRUE(TapText("result.again"));
        ASSERT_TRUE(WaitForStartTile());
        app.RunSeconds(1.2);
        TapStartTile();
        PlayFor(4);
        EXPECT_TRUE(core->isPlaying);
        // Shows that the music of the new run is really moving, not just its tiles.
        EXPECT_GT(core->GetAudioTime(), 0.5);
        EXPECT_GT(Counter::tile_hit, 0);
    }
}

TEST_F(SongSceneTest, ASongThatDoesNotComeCanBeTriedAgainOrLeft) {
    // Names under .invalid are reserved and never resolve, so the notes can't be loaded. The real
    // link is kept and put back before the retry.
    const auto link = std::exchange(song->urlNoteData, "https://songs.invalid/nowhere.mid");
    EXPECT_FALSE(Open());
    EXPECT_TRUE(hasFailed);
    EXPECT_EQ(shown, Localization::Get("140"));
    song->urlNoteData = link;
    ASSERT_TRUE(TapText("answer.retry"));
    EXPECT_TRUE(WaitForStartTile());
    EXPECT_FALSE(hasFailed);

    // A theme that comes once more sets the board up anew, but never under a song.
    for (const bool isPlaying : {false, true}) {
        // Kept for comparison: before the song the raised event replaces the start tile, so the
        // two differ; during the song it must still be the same one. The idle case goes first
        // because the tap starts the song for good.
        const auto tile = play->startTile;
        app.RunSeconds(1.2);
        if (isPlaying) TapStartTile();
        EXPECT_EQ(core->isPlaying, isPlaying);
        play->GetComponent<themes::CosmeticController>()->OnFinish.Raise();
        app.Step();
        EXPECT_EQ(core->isPlaying, isPlaying);
        EXPECT_EQ(tile == play->startTile, isPlaying);
        EXPECT_EQ(Scenes::FindAll<TileStart>().size(), 2u);  // the other one is the strip's
    }
}

TEST_F(SongSceneTest, TheBackKeyAsksBeforeASongIsLeft) {
    ASSERT_NO_FATAL_FAILURE(Begin());
    PlayFor(3);
    const LogLines lines;
    app.Back();
    app.RunSeconds(1);
    EXPECT_FALSE(core->isPlaying);
    EXPECT_EQ(lines.Count("pause_reason = app_pause_popup"), 1);
    ASSERT_TRUE(TapText("song.leave.no"));
    app.RunSeconds(1);
    EXPECT_EQ(lines.Count("resume_reason = app_resume_popup"), 1);
    EXPECT_FALSE(core->isPlaying || core->isEnded) << "the next tile waits for the player";
    // Until this call the board stands still, and PlayFrame touches no tile while isPlaying is
    // false.
    core->UnPauseInterup();
    PlayFor(2);
    EXPECT_TRUE(core->isPlaying);
    app.Back();
    app.RunSeconds(1);
    ASSERT_TRUE(TapText("song.leave.yes"));
    EXPECT_TRUE(app.RunUntil([&] { return IsResultAsked(); }));
}

TEST_F(SongSceneTest, TheBackKeyLeadsHomeBeforeTheSongBegins) {
    ASSERT_TRUE(Open());
    app.Back();
    // Nothing has been played yet, so there is neither a question nor a result on the way.
    EXPECT_TRUE(app.RunUntil([] { return SceneManager::Instance()->CurrentScene == Screens::MergeSceneUI_3; }));
}

// Each loss is answered by a video, as long as the configuration allows it.
TEST_F(SongSceneTest, ALostSongGoesOnUntilTheRevivesAreUsedUp) {
    config::ConfigManager::Instance()->configsFrb->maxContinuePerGame = 1;
    ads::SetUpVideos(app);
    ASSERT_NO_FATAL_FAILURE(Begin());
    // Nobody touches a tile meanwhile, so the run is lost by the first one missed.
    const auto lose = [&] { return app.RunUntil([&] { return core->isEnded; }, 10); };
    ASSERT_TRUE(lose());
    // TapText is tried again on each step until the button is there to be tapped.
    ASSERT_TRUE(app.RunUntil([&] { return TapText("revive.go_on"); }, 3));
    ASSERT_TRUE(app.RunUntil([&] { return !core->isEnded; }, 5));
    EXPECT_EQ(core->session->NumContinue, 1);
    // The revived board waits for this tile. TapNext also notes it as touched, so PlayFrame does
    // not press it a second time.
    TapNext();
    PlayFor(1);
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(IsResultAsked());
    // One revive is used and one is allowed, so this loss leads straight to the result.
    ASSERT_TRUE(lose());
    EXPECT_TRUE(app.RunUntil([&] { return IsResultAsked(); }, 5));
}

TEST_F(SongSceneTest, ThePromptHasOneAnswer) {
    ASSERT_TRUE(Open());
    app.RunSeconds(1);  // the loading screen goes
    std::string answers;
    // The word is captured by value because the parameter is gone when the callback runs.
    const auto note = [&](const char* what) { return Callback<>(app.Owner(), [&answers, what] { answers += what; }); };
    // Three rounds: yes, no, and an empty key for a player who touches nothing.
    for (const char* key : {"endless.yes", "endless.no", ""}) {
        play->ShowEndlessPopup(note("asked "), note("yes "), note("no "), note("late "));
        app.RunSeconds(0.1);
        EXPECT_TRUE(play->IsEndLessPopupShowing());
        if (*key) EXPECT_TRUE(TapText(key));
        // Longer than the prompt stays by itself. After a yes or no it also gives a wrong late
        // call time to show up in the text.
        app.RunSeconds(7);
        EXPECT_FALSE(play->IsEndLessPopupShowing());
    }
    EXPECT_EQ(answers, "asked yes asked no asked late ");
}

TEST_F(SongSceneTest, ARunThatIsNotPlayedOnEndsWithItsResult) {
    ASSERT_NO_FATAL_FAILURE(Begin());
    EXPECT_TRUE(play->GetCamera());
    ASSERT_TRUE(PlayPass());
    ASSERT_TRUE(app.RunUntil([&] { return play->IsEndLessPopupShowing(); }));
    EXPECT_TRUE(app.RunUntil([&] { return IsResultAsked(); }, 12)) << "nobody answers";
    // Letting the question run out counts as not playing on.
    EXPECT_TRUE(*Counter::user_not_play_endless);
}

TEST_F(SongSceneTest, ARunFromACheckpointBeginsWithItsScoreAndWithoutAStartTile) {
    app::Singleton::FeatureConfig()->TutorialConfig.Set(true);  // its loading begins a frame later
    ASSERT_TRUE(Open());
    app.RunSeconds(1.2);
    // The first event only hides the start tile; the second brings the score of 700. Setting the
    // lanes to their default afterwards shows the tile again.
    TileStart::onBeginStartInCheckpoint.Raise(1, 700);
    EXPECT_FALSE(play->startTile->Object()->IsActive());
    TileStart::onStartInCheckPoint.Raise(1, 700);
    EXPECT_EQ(Counter::score, 700);
    play->setLaneDefault(play->GetTileSet());
    EXPECT_TRUE(play->startTile->Object()->IsActive());
}

TEST_F(SongSceneTest, StarsChangeTheBackgroundOfASongWithoutMoods) {
    ASSERT_TRUE(Open());
    player::GlobalService::Instance()->moodMapListNew.clear();
    std::string moods;
    MessageBus::Subscribe(MessageBusType::MoodChange,
                          {app.Owner(), [&](const Message& message) { moods += message.data.ToText(); }});
    // Stars 1 to 4 each send their own number as the mood, while 5 and 6 send nothing, which gives
    // 1234.
    for (int star = 1; star <= 6; ++star) StarCrownManager::onStarChange.Raise(star, true);
    app.RunSeconds(0.1);
    EXPECT_EQ(moods, "1234");
}

}  // namespace
}  // namespace gameplay
