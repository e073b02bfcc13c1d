#include "notemode/scenes/NoteSceneController.h"

#include "app/LogV2.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "notemode/board/Surroundings.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "player/quests/DailyQuestService.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/level/LevelLoader.h"
#include "ui/navigation/SceneManager.h"

namespace notemode {

REGISTER_COMPONENT(NoteSceneController);

void NoteSceneController::Describe(TypeBuilder<NoteSceneController>& t) {
    using N = NoteSceneController;
    t.Base<SSController>();
    t.Fields<&N::gamelogic, &N::levelLoader, &N::progressbar, &N::lbMessage, &N::backButton, &N::retryButton,
             &N::themesParent>();
    t.Operations<&N::OnRetryButtonClicked, &N::OnHomeButtonClicked>();
}

void NoteSceneController::OnEnable() {
    using N = NoteSceneController;
    SSController::OnEnable();
    levelLoader->OnSongParsed.AddOnce(this, &N::OnSongParsed);
    levelLoader->OnDownloadSongError.AddOnce(this, &N::OnSongDownloadError);
    levelLoader->OnDownloadSongProgress.AddOnce(this, &N::OnSongDownloading);
    gamelogic->OnGameOver.AddOnce(this, &N::OnGameOver);
    const auto quests = player::DailyQuestService::Instance();
    quests->ResetSession();
    if (songs::AudioDeviceDetector::HasHeadset())
        quests->ReportDailyQuest({{config::DAILYQUEST_PARAM::HEADPHONE, 1}}, false);
    ChangeState(UIState::Initialized);
    levelLoader->Object()->SetActive(true);
    if (Session().CurrentSongPlay()) DownloadAndParseLevel();
}

void NoteSceneController::OnDisable() {
    using N = NoteSceneController;
    if (levelLoader) {
        levelLoader->OnSongParsed.Remove(this, &N::OnSongParsed);
        levelLoader->OnDownloadSongError.Remove(this, &N::OnSongDownloadError);
        levelLoader->OnDownloadSongProgress.Remove(this, &N::OnSongDownloading);
    }
    if (gamelogic) gamelogic->OnGameOver.Remove(this, &N::OnGameOver);
    SSController::OnDisable();
}

Ref<SceneObject> NoteSceneController::PlaceTheme(const std::string& fallback) const {
    const std::string folder = "ThemesActionPhase/", wanted = folder + Session().actionPhaseThemes;
    const auto theme = Instantiate(Assets::Has(TypeOf<Template>(), wanted) ? wanted : folder + fallback, themesParent);
    CantivoGameplayData::currentThemes = theme->GetComponent<ActionPhaseBGMainGameController>();
    app::LogV2::Log(theme->Name());
    return theme;
}

// ---- loading

void NoteSceneController::ChangeState(UIState state) {
    currentState = state;
    if (state != UIState::TransitioningToGamePlay) RefreshUI(state);
}

void NoteSceneController::RefreshUI(UIState state) {
    const bool hasFailed = state == UIState::DownloadError || state == UIState::ParseError;
    lbMessage->Object()->SetActive(true);
    lbMessage->SetTextKey(hasFailed ? "126" : state == UIState::ParsingLevelData ? "91" : "90");
    backButton->SetActive(hasFailed);
    retryButton->SetActive(hasFailed);
}

void NoteSceneController::DownloadAndParseLevel() {
    ChangeState(UIState::Downloading);
    levelLoader->DownLoadAndCacheSongData(Session().CurrentSongPlay());
}

void NoteSceneController::OnSongDownloading(float progress) { progressbar->Set(progress); }

void NoteSceneController::OnSongDownloadError(std::string error) {
    app::LogV2::Log("Song download failed with error: " + error);
    ChangeState(UIState::DownloadError);
}

void NoteSceneController::OnHomeButtonClicked() {
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
}

// ---- the run

bool NoteSceneController::PrepareRun() {
    if (currentState == UIState::TransitioningToGamePlay) return false;
    ChangeState(UIState::TransitioningToGamePlay);
    gamelogic->PrepareNewGame();
    Board().gameStarted = Board().canTouch = true;
    return true;
}

bool NoteSceneController::MayContinue() const {
    return !gamelogic->isListenThisSong && gamelogic->CanContinue() && !CantivoGameplayData::IsChallengeMode();
}

void NoteSceneController::OfferToContinue() {
    using enum navigation::Scenes;
    navigation::SceneManager::Instance()->OpenPopup(
        *NoteModeChoices::ownContinuePopup ? ContinuePopupSyncOp3 : ContinuePopupABApr1,
        Ref<NoteSceneController>(this));
}

void NoteSceneController::ContinueGame(bool afterPause) {
    Board().canTouch = true;
    gamelogic->ContinueGame(afterPause);
}

}  // namespace notemode
