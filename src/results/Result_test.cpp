/*
 * Plays runs to their end and looks at what the result screen books, shows and does when tapped.
 * The fixture sets up the services and one song; Play opens the board and sets the counters, End
 * opens the result and waits for its controller, and Open does both. Runs within one test share
 * the profile, so later ones meet the records of earlier ones.
 */
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/LazyConfigLoader.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "songs/Session.h"
#include "start/roots/RootScopes.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/testing/StackForTests.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace results {
namespace {

using gameplay::Counter;
using navigation::SceneManager;
using player::GlobalService;
using player::PlayerDataService;

class Result : public navigation::StackTest {
protected:
    Result() {
        scopes = app->Instantiate<app::ScenesRootLifetimeScope>("services/scenes_root");
        engine::Scenes::KeepAcrossScenes(scopes->Object());
        engine::Scenes::KeepAcrossScenes(Instantiate("services/view_stack"));
        app::MessageBus::Instance()->Initialize();
        Scene("GamePlay");
        Scene("MergeSceneUI_3");
        stack->m_NotAdditiveSceneList = {"GamePlay", "ResultUI"};
        Begin();
        song->id = 7;
        song->songName = "Moonlight Sonata";
        // Has to be set before a run, since the result is booked for the current song.
        GlobalService::Instance()->SetCurrentSongPlay(song);
    }
    // A run has ended with this.
    void Open(int star, int score) {
        Play(star, score);
        End();
    }
    void Play(int star, int score) {
        SceneManager::Instance()->OpenScene(navigation::Scenes::GamePlay);
        app->RunUntil([&] { return stack->IsSceneActive("GamePlay"); });
        Counter::star = star;
        Counter::score = score;
        // The record as it stands before this run is booked; the screen measures the new score
        // against it. Without a record it is 0, which the sheet takes for none.
        const auto record = Record();
        GlobalService::Instance()->lastHighscore = record ? record->score : 0;
    }
    void End() {
        SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI);
        // Opening takes some frames, so this waits for the controller and keeps it for Part, Text
        // and Tap.
        app->RunUntil([&] { return (screen = ResultSceneController::Instance()) != nullptr; });
    }
    // The key is the id of the fixture's song as text. Null until a run has been booked.
    static Shared<player::PlayerSongModel> Record() {
        return PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData("7");
    }
    Ref<SceneObject> Part(const std::string& path) { return screen->Object()->FindChild("Canvas/Parts/" + path); }
    std::string Text(const std::string& part) {
        // Empty when no label is found, so a line that is not shown can be compared like one
        // without words.
        const auto label = Part("Sheet/Paper/" + part)->GetInChildren<Label>();
        return label ? label->Text() : "";
    }
    // Goes through the camera to a point on the screen, so the tap takes the way of a real finger
    // and can be ignored like one.
    void Tap(const std::string& button) {
        const auto camera = screen->Object()->GetInChildren<Camera>();
        app->Tap(camera->WorldToScreen(Part("Ways/" + button)->Position()).XY());
    }

    Ref<app::ScenesRootLifetimeScope> scopes;
    Shared<songs::ConfigSongDataItem> song = MakeShared<songs::ConfigSongDataItem>();
    Ref<ResultSceneController> screen;
};

TEST_F(Result, IsBookedOnceAndSavedBeforeItShows) {
    std::vector<app::SongResultProcessedSignal> heard;
    scopes->GetContainer()->Resolve<app::SignalBus>()->Subscribe<app::SongResultProcessedSignal>(
        {app->Owner(), [&](const app::SongResultProcessedSignal& signal) { heard.push_back(signal); }});
    Counter::perfect = 6;
    Counter::great = 2;
    Counter::bad = 2;
    Counter::tile_hit = 10;
    Counter::diamond_collected = 4;
    Counter::time_played = 70;
    const int diamonds = PlayerDataService::Instance()->GetPlayerData()->ruby;
    // A session is under way, so that its end can be checked further down.
    GlobalService::Instance()->SetCurrentSessionSongPlay(
        MakeShared<songs::Session>("", "", "", nullptr, 0.0f, 1.0f, 1));
    Open(5, 48260);

    // The program is killed now.
    DestroyNow(PlayerDataService::Instance()->Object());
    // The service that held the profile is gone, so what is found now must have been stored
    // before, although no time was given for the numbers to count up.
    const auto saved = Record();
    ASSERT_TRUE(saved);
    // Five on the counter are kept as three stars and two crowns.
    EXPECT_EQ(std::tuple(saved->star, saved->crown, saved->score, saved->playedCount), std::tuple(3, 2, 48260, 1));
    EXPECT_FLOAT_EQ(saved->Accuracy, 76);
    EXPECT_TRUE(PlayerDataService::Instance()->isTutorialDone());

    // The result is opened a second time with the counters untouched. Booking it again would show
    // as a playedCount of 2, 8 diamonds instead of 4, 140 seconds and a second signal.
    SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI, {}, false, true);
    Settle();
    EXPECT_EQ(Record()->playedCount, 1);
    EXPECT_EQ(PlayerDataService::Instance()->GetPlayerData()->ruby, diamonds + 4);
    EXPECT_EQ(Settings::GetFloat("INC_TIME_GAMEPLAY"), 70);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].ResultContext.SongId, "7");
    EXPECT_EQ(heard[0].ProcessedData.NewCrownCount, 2);
    EXPECT_FALSE(GlobalService::Instance()->CurrentSessionSongPlay());
}

TEST_F(Result, SongsAreCountedUntilAVideoOpensOne) {
    app::Singleton::FeatureConfig()->SongPackReward.Set(true, {.afterNumFreeSong = 2});
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    // The first run brings the count to 1 and offers nothing; the second reaches the 2 of the
    // flag.
    for (const bool isOffered : {false, true}) {
        Open(1, 900);
        EXPECT_EQ(profile->is_user_in_offer_song_pack_reward, isOffered);
    }
    // 7 is the song that is being played. After a video has opened it, the third run must leave
    // the count at 2.
    profile->SyncLocalData()->CountVideoAdsSongUnlock()->SetVideoWatched(7);
    Open(1, 900);
    EXPECT_EQ(profile->count_free_song_played_continues, 2);
}

TEST_F(Result, TellsHowTheScoreStandsToTheRecord) {
    // The rows build on one another: 3,000 is the first record, 4,500 beats it by 1,500, 1,200
    // stays below, and 4,500 again only equals it, which is no new best.
    for (const auto& [star, score, newBest, oldBest, praise] :
         {std::tuple(2, 3000, "New best", "", ""), std::tuple(4, 4500, "New best · +1,500", "", "Unbroken streak"),
          std::tuple(1, 1200, "", "Best 4,500", ""), std::tuple(0, 4500, "", "Best 4,500", "")}) {
        Open(star, score);
        // Read before any time has passed, while the sheet still stands at nothing.
        EXPECT_EQ(Text("Score"), "0");
        app->RunSeconds(4);
        EXPECT_EQ(Text("Score"), Format("{0:N0}", score));
        EXPECT_EQ(Text("NewBest"), newBest);
        EXPECT_EQ(Text("OldBest"), oldBest);
        EXPECT_EQ(Text("Line/Praise"), praise);
    }
    // The four stars of the second run are kept as three and a crown; the weaker runs after it
    // take nothing away.
    EXPECT_EQ(Record()->star, 3);
    EXPECT_EQ(Record()->crown, 1);
}

TEST_F(Result, CountsOnceNoPopupIsInFront) {
    Play(3, 900);
    // Opened between the run and its result, so that it is already in front when the screen comes
    // up.
    navigation::SV_Root::Instance()->LoadPopup("MessageBoxPopupNew", navigation::MessageBoxDataModel());
    End();
    // Long enough for the whole count if nothing held it back.
    app->RunSeconds(3);
    EXPECT_FALSE(screen->expUping);
    EXPECT_EQ(Text("Score"), "0");
    navigation::SV_Root::Instance()->Close();
    // Falls within the count, which itself takes 0.9 seconds; one more second sees it finished.
    app->RunSeconds(0.7);
    EXPECT_TRUE(screen->expUping);
    app->RunSeconds(1);
    EXPECT_FALSE(screen->expUping);
    EXPECT_EQ(Text("Score"), "900");
}

TEST_F(Result, TheWayHomeLetsWaitingTablesBeReadFirst) {
    Open(3, 900);
    // Until then the screen does not take taps as a wish to leave.
    app->RunSeconds(0.5);
    Heard();
    config::LazyConfigLoader::Instance()->IsUsingLazyConfigLoader = true;
    bool isRead = false;
    // The screen must still exist when the tables are read; once it has been destroyed this would
    // stay false.
    config::LazyConfigLoader::Instance()->NextLazyParseConfig.Add(app->Owner(), [&] { isRead = bool(screen); });
    Tap("Home");
    app->RunSeconds(2);
    EXPECT_TRUE(isRead);
    EXPECT_EQ(SceneManager::Instance()->CurrentScene, navigation::Scenes::MergeSceneUI_3);
}

TEST_F(Result, TheFirstTapDecidesWhereThePlayerGoes) {
    int replays = 0;
    ResultSceneController::OnReplayingSong->Add(app->Owner(), [&] { ++replays; });
    Open(3, 900);
    Tap("Again");  // was meant for the board
    app->RunSeconds(0.5);
    Heard();
    // All three come before the scene has changed. Home was first, so neither the replay nor the
    // back key may do anything more.
    Tap("Home");
    Tap("Again");
    app->Back();
    app->RunSeconds(2);
    EXPECT_EQ(SceneManager::Instance()->CurrentScene, navigation::Scenes::MergeSceneUI_3);
    EXPECT_EQ(replays, 0);

    Open(3, 900);
    app->RunSeconds(0.5);
    // Empties the log, so that the comparison below sees nothing but the replay.
    Heard();
    Tap("Again");
    Tap("Again");
    Tap("Home");
    app->RunSeconds(2);
    EXPECT_EQ(replays, 1);
    // One passage straight to the board, though it was tapped twice and Home after it.
    EXPECT_EQ(Heard(), "GamePlay on, GamePlay set replay, GamePlay front, GamePlay show, GamePlay start");
    EXPECT_EQ(GlobalService::Instance()->CurrentSongPlay(), song);
}

}  // namespace
}  // namespace results
