/*
 * Stands between the board and the rest of the scene. When OnGameLose is raised, the loss goes to
 * the chain of loss handlers, and without such a chain the run is stopped at once. Whoever offers
 * to go on reports back through OnCallBackWhenContinueGame, which lets the board continue or stops
 * it. The camera, the theme and the tile set are handed out from here too.
 */
#include "gameplay/core/GamePlaySceneController.h"

#include "app/SignalBus.h"
#include "engine/draw/Camera.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/tiles/TileStart.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"

namespace gameplay {

void GamePlaySceneController::OnCreate() {
    if (!gamePlay) gamePlay = GamePlayCore::Instance();
    // The board gets a way back to this controller, whether it was set in the scene or found just
    // now.
    if (gamePlay) gamePlay->gamePlaySceneController = this;
}

void GamePlaySceneController::OnEnable() {
    SSController::OnEnable();
    GamePlayLoseLogic::OnGameLose.AddOnce(this, &GamePlaySceneController::ProgressWhenGameLose);
    OnInitialized.Raise();
}

void GamePlaySceneController::OnDisable() {
    // The event is static and outlives this controller, so the handler has to be taken off here.
    GamePlayLoseLogic::OnGameLose.Remove(this, &GamePlaySceneController::ProgressWhenGameLose);
}

Ref<Camera> GamePlaySceneController::GetCamera() const { return cam; }

TileSet GamePlaySceneController::GetTileSet() const {
    // Without a cosmetic controller the caller gets an empty set.
    return cosmeticController ? cosmeticController->GetTileSet() : TileSet();
}

Ref<themes::ThemeController> GamePlaySceneController::GetCurTheme() const {
    return cosmeticController ? cosmeticController->dataTheme : nullptr;
}

// Shows nothing and answers yes by itself; the last two callbacks are not used.
void GamePlaySceneController::ShowEndlessPopup(Callback<> onFinishShowAds, Callback<> onYes, Callback<>, Callback<>) {
    RunRoutine(AnswerYes(std::move(onFinishShowAds), std::move(onYes)));
}

// The callbacks are taken by value, because the routine still needs them after the caller has
// returned.
Routine GamePlaySceneController::AnswerYes(Callback<> onFinishShowAds, Callback<> onYes) {
    // Waiting a frame lets the caller finish before the answer comes. The end of the ads is told
    // first, then the yes.
    co_await NextFrame();
    onFinishShowAds();
    onYes();
}

void GamePlaySceneController::EndGame(const std::string&, bool) {
    // The reason and the flag play no part here: each way of ending stops the board alike.
    if (gamePlay) gamePlay->Stop();
}

void GamePlaySceneController::ProgressWhenGameLose(const OnLoseContext& context) {
    if (!CanContinue()) return EndGame("saga_failed", false);
    const OnLoseProcessContext loss{context.TileFailed, context.LowestTile, true, *reasonGameLose};
    // Execute gives false only when the chain is empty. If there are links but none of them deals
    // with the loss, it still gives true and the run is not ended here.
    if (!_onLoseProcessHandler || !_onLoseProcessHandler->Execute(loss)) EndGame("user_failed", false);
}

void GamePlaySceneController::OnCallBackWhenContinueGame(bool isContinue) {
    if (!isContinue) return EndGame("user_failed", false);
    // Cleared before the board moves on, so that it does not continue with the flag still set.
    bIsReviveTileShowing = false;
    if (gamePlay) gamePlay->Continue();
}

void GamePlaySceneController::LoadSong() {}
void GamePlaySceneController::OnClick_Retry() {}
void GamePlaySceneController::OnClick_Home() {}
void GamePlaySceneController::BackToMainMenu() {}
void GamePlaySceneController::SetupGame() {}
void GamePlaySceneController::HideLevelLoaderUI() {}
void GamePlaySceneController::setLaneDefault(const TileSet&) {}
void GamePlaySceneController::ReloadTileSet() {}
void GamePlaySceneController::ChangeTileSet(const Ref<TileSetItem>&) {}
// Without a clip the duration is 0.
float GamePlaySceneController::GetCurrentAudioDuration() const { return clip ? static_cast<float>(clip->Length()) : 0; }
bool GamePlaySceneController::CanContinue() const { return true; }
void GamePlaySceneController::UpdateReviveTile() {}
void GamePlaySceneController::ShowReviveBtn() {}
bool GamePlaySceneController::IsEndLessPopupShowing() const { return false; }

void GamePlaySceneController::Describe(TypeBuilder<GamePlaySceneController>& t) {
    t.Base<SSController>();
    t.Fields<&GamePlaySceneController::cam, &GamePlaySceneController::gamePlay, &GamePlaySceneController::maincavasRoot,
             &GamePlaySceneController::cosmeticController, &GamePlaySceneController::startTile>();
    t.Operations<&GamePlaySceneController::OnClick_Retry, &GamePlaySceneController::OnClick_Home>();
    t.InjectOptional<&GamePlaySceneController::_signalBus>();
    t.InjectOptional<&GamePlaySceneController::_onLoseProcessHandler>();
}
REGISTER_COMPONENT(GamePlaySceneController);

}  // namespace gameplay
