#include "notemode/scenes/MainGameSceneControllerSyncOp3.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "notemode/board/Surroundings.h"
#include "notemode/scenes/NoteModeSong.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongManager.h"
#include "songs/level/LevelLoader.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace notemode {

using analytics::AnalyticsHelper;
using app::LogV2;
using navigation::SceneManager;
using navigation::SmoothSwichScene;
using NoteScene = MainGameSceneControllerSyncOp3;

REGISTER_COMPONENT(MainGameSceneControllerSyncOp3);

// ---- the scene opens

void NoteScene::OnSet(const Value& data) {
    InitThemes();
    if (data.Get<std::string>("") == "continue") ContinueGame(true);
    if (const auto stack = *navigation::SSSceneManager::m_Instance) stack->DestroyInactiveScenes({"MainGameSyncOp3"});
    player::PlayerDataService::Instance()->UpdateRealRewardAdsWhenPlaySong();
    if (SmoothSwichScene::IsInstanceValid()) SmoothSwichScene::Instance()->Show(false, 0.2f);  // the result's cover
}

// On its own it takes the first song.
void NoteScene::OnStartWithoutSceneManager() {
    if (Session().CurrentSongPlay()) return InitThemes();
    songs::SongManager::LoadMainSongList(
        {this, [this] {
             const auto& catalogue = config::ConfigManager::Instance()->configSongData();
             if (!catalogue || catalogue->IsEmpty()) return;
             Session().SetCurrentSongPlay(ForNoteBoard(*catalogue->GetAllSongInRecord().front(), "DEFAULT"));
             Session().actionPhaseThemes = "DEFAULT";
             InitThemes();
             DownloadAndParseLevel();
         }});
}

// All but two themes are drawn ten times as large.
void NoteScene::InitThemes() {
    const auto theme = PlaceTheme("DEFAULT");
    const auto& name = theme->Name();
    theme->SetLocalScale(name.find("DEFAULT") != name.npos || name.find("INDEPENDENCEDAY") != name.npos ? 1 : 0.1f);
    app::MessageBus::Announce({app::MessageBusType::finishInitThemes});
}

std::string NoteScene::GMThemesChange() {
    const int chosen = Settings::GetInt("phasethemes");
    return chosen == 1 ? "PIANO_THEMES" : chosen == 2 ? "ROCK_THEMES" : chosen == 3 ? "BLUE_SKY" : "NORMAL";
}

// ---- the song is there

void NoteScene::OnSongParsed(bool) { RunRoutine(StartSoon()); }

Routine NoteScene::StartSoon() {
    co_await FrameEnd();
    co_await Seconds(0.2);
    StartNewGame();
}

void NoteScene::StartNewGame() {
    LogV2::Log("StartNewGame");
    if (PrepareRun() && levelLoader && levelLoader->Object()->IsActiveInScene()) levelLoader->Hide();
}

// ---- the end

void NoteScene::OnGameOver() {
    if (MayContinue() && Settings::GetInt(config::GameConst::OFF_ADS_TUTORIAL, 1) == 1) return OfferToContinue();
    Board().gameStarted = false;
    EndGame();
}

void NoteScene::ContinueGame(bool afterPause) {
    SceneManager::Instance()->SetSceneLocation(navigation::SceneLocationForAnalytics::gameplay);
    NoteSceneController::ContinueGame(afterPause);
}

void NoteScene::EndGame() {
    if (std::exchange(hasEnded, true)) return;
    SmoothSwichScene::Instance()->Show(true, 0.2f);
    EndGameOK();
}

void NoteScene::EndGameOK() {
    const bool isTutorial = Session().isInTutorialNewUser;  // the board clears it when it goes
    OnFinishlazy();
    if (isTutorial)
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_13_SONG_END_TUTORIAL);
    else
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_15_SONG_END_ALL, "From",
                                           std::exchange(Session().isInChartList, false) ? "ChartList" : "Single");
    AnalyticsHelper::AddFirebaseSegmentTimeEnd();
}

// The result books what stands in the counters; listening has earned nothing.
void NoteScene::OnFinishlazy() {
    using gameplay::Counter;
    const bool hasPlayed = !gamelogic->isListenThisSong;
    Counter::star = hasPlayed ? GameData().Star() : 0;
    Counter::tile_hit = hasPlayed ? GameData().inGamePointPress : 0;
    Counter::time_played = std::exchange(GameData().timeInGamePlay, 0);
    SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI, Ref<NoteScene>(this));
}

}  // namespace notemode
