#include "notemode/scenes/MainGameSceneControllerSyncOp3.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameplay/core/Counter.h"
#include "notemode/board/Surroundings.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "songs/audio/AudioDeviceDetector.h"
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

void NoteScene::Describe(TypeBuilder<NoteScene>& t) {
    using N = NoteScene;
    t.Base<SSController>();
    t.Fields<&N::gamelogic, &N::levelLoader, &N::progressbar, &N::lbMessage, &N::backButton, &N::retryButton,
             &N::themesParent>();
    t.Operations<&N::OnRetryButtonClicked, &N::OnHomeButtonClicked>();
}

// ---- the scene opens

void NoteScene::OnEnable() {
    SSController::OnEnable();
    levelLoader->OnSongParsed.AddOnce(this, &NoteScene::OnSongParsed);
    levelLoader->OnDownloadSongError.AddOnce(this, &NoteScene::OnSongDownloadError);
    levelLoader->OnDownloadSongProgress.AddOnce(this, &NoteScene::OnSongDownloading);
    gamelogic->OnGameOver.AddOnce(this, &NoteScene::OnGameOver);
    const auto quests = player::DailyQuestService::Instance();
    quests->ResetSession();
    if (songs::AudioDeviceDetector::HasHeadset())
        quests->ReportDailyQuest({{config::DAILYQUEST_PARAM::HEADPHONE, 1}}, false);
    ChangeState(UIState::Initialized);
    levelLoader->Object()->SetActive(true);
    if (Session().CurrentSongPlay()) DownloadAndParseLevel();
}

void NoteScene::OnDisable() {
    if (levelLoader) {
        levelLoader->OnSongParsed.Remove(this, &NoteScene::OnSongParsed);
        levelLoader->OnDownloadSongError.Remove(this, &NoteScene::OnSongDownloadError);
        levelLoader->OnDownloadSongProgress.Remove(this, &NoteScene::OnSongDownloading);
    }
    if (gamelogic) gamelogic->OnGameOver.Remove(this, &NoteScene::OnGameOver);
    SSController::OnDisable();
}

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
    const auto path = "ThemesActionPhase/" + Session().actionPhaseThemes;
    const auto theme =
        Instantiate(Assets::Has(TypeOf<Template>(), path) ? path : "ThemesActionPhase/DEFAULT", themesParent);
    const auto& name = theme->Name();
    CantivoGameplayData::currentThemes = theme->GetComponent<ActionPhaseBGMainGameController>();
    theme->SetLocalScale(name.find("DEFAULT") != name.npos || name.find("INDEPENDENCEDAY") != name.npos ? 1 : 0.1f);
    LogV2::Log(name);
    app::MessageBus::Announce({app::MessageBusType::finishInitThemes});
}

std::string NoteScene::GMThemesChange() {
    const int chosen = Settings::GetInt("phasethemes");
    return chosen == 1 ? "PIANO_THEMES" : chosen == 2 ? "ROCK_THEMES" : chosen == 3 ? "BLUE_SKY" : "NORMAL";
}

// ---- loading

void NoteScene::ChangeState(UIState state) {
    currentState = state;
    if (state == UIState::TransitioningToGamePlay) return;
    const bool hasFailed = state == UIState::DownloadError || state == UIState::ParseError;
    lbMessage->Object()->SetActive(true);
    lbMessage->SetTextKey(hasFailed ? "126" : state == UIState::ParsingLevelData ? "91" : "90");
    backButton->SetActive(hasFailed);
    retryButton->SetActive(hasFailed);
}

void NoteScene::DownloadAndParseLevel() {
    ChangeState(UIState::Downloading);
    levelLoader->DownLoadAndCacheSongData(Session().CurrentSongPlay());
}

void NoteScene::OnSongDownloading(float progress) { progressbar->Set(progress); }

void NoteScene::OnSongDownloadError(std::string error) {
    LogV2::Log("Song download failed with error: " + error);
    ChangeState(UIState::DownloadError);
}

void NoteScene::OnHomeButtonClicked() { SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3); }

void NoteScene::OnSongParsed(bool) { RunRoutine(StartSoon()); }

Routine NoteScene::StartSoon() {
    co_await FrameEnd();
    co_await Seconds(0.2);
    StartNewGame();
}

void NoteScene::StartNewGame() {
    LogV2::Log("StartNewGame");
    if (currentState == UIState::TransitioningToGamePlay) return;
    ChangeState(UIState::TransitioningToGamePlay);
    gamelogic->PrepareNewGame();
    Board().gameStarted = Board().canTouch = true;
    if (levelLoader && levelLoader->Object()->IsActiveInScene()) levelLoader->Hide();
}

// ---- the end

void NoteScene::OnGameOver() {
    const bool mayContinue = !gamelogic->isListenThisSong && gamelogic->CanContinue() &&
                             Settings::GetInt(config::GameConst::OFF_ADS_TUTORIAL, 1) == 1 &&
                             !CantivoGameplayData::IsChallengeMode();
    if (mayContinue)
        return SceneManager::Instance()->OpenPopup(navigation::Scenes::ContinuePopupABApr1, Ref<NoteScene>(this));
    Board().gameStarted = false;
    EndGame();
}

void NoteScene::ContinueGame(bool afterPause) {
    SceneManager::Instance()->SetSceneLocation(navigation::SceneLocationForAnalytics::gameplay);
    Board().canTouch = true;
    gamelogic->ContinueGame(afterPause);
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
