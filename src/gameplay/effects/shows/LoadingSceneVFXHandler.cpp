/*
 * Plays the loading show as one routine, from the opening animation through the wait for the song
 * to the closing one, and then raises OnLoadingVFXCompleted. A song request or a replay resets the
 * panel and picks the background before starting it, while a retry only starts the routine anew.
 * Going home stops it early, without the event. The handle of the routine is the shared state: it
 * tells whether a show is running and lets a new start end the old one.
 */
#include "gameplay/effects/shows/LoadingSceneVFXHandler.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "gameplay/effects/shows/LoadingInfoPanel.h"
#include "gameplay/effects/shows/ShowParts.h"
#include "gameplay/effects/shows/UniqueSmallSurroundCovers.h"
#include "player/profile/PlayerDataService.h"
#include "results/ResultSceneController.h"

namespace gameplay {

bool LoadingSceneVFXHandler::IsRunning() { return instance && instance->showing.Running(); }

void LoadingSceneVFXHandler::OnCreate() {
    // A second copy, or one whose feature is off, removes itself before it touches the instance,
    // so the first copy stays in charge.
    if (instance || !app::Singleton::FeatureConfig()->LoadingScreenVFX.IsEnabled()) return Destroy(Object());
    instance = Ref(this);
    Object()->SetParent(nullptr);  // the scene stack is kept as a whole, and ends its screens itself
    Scenes::KeepAcrossScenes(Object());
    _show->SetActive(false);
    ShowDefaultCover(_albumArt);
}

void LoadingSceneVFXHandler::OnEnable() {
    using L = LoadingSceneVFXHandler;
    app::MessageBus::Subscribe(app::MessageBusType::OnMergeSceneShowLoading, {this, &L::OnShowLoading});
    results::ResultSceneController::OnReplayingSong->AddOnce(this, &L::RequestShow);
    LoadingInfoPanel::OnButtonHomeClicked.AddOnce(this, &L::StopShow);
    LoadingInfoPanel::OnButtonRetryClicked.AddOnce(this, &L::StartShow);
}

void LoadingSceneVFXHandler::OnDisable() {
    using L = LoadingSceneVFXHandler;
    app::MessageBus::Unsubscribe(app::MessageBusType::OnMergeSceneShowLoading, {this, &L::OnShowLoading});
    results::ResultSceneController::OnReplayingSong->Remove(this, &L::RequestShow);
    LoadingInfoPanel::OnButtonHomeClicked.Remove(this, &L::StopShow);
    LoadingInfoPanel::OnButtonRetryClicked.Remove(this, &L::StartShow);
}

// By the button or by the back key: the home must not open behind it.
void LoadingSceneVFXHandler::OnFrame() {
    if (!_show->IsActive() || !_loadingInfoPanel->HasSceneGone()) return;
    // The routine has to be stopped as well as hidden, or it could go on to raise
    // OnLoadingVFXCompleted for a song that was left.
    StopShow();
    _show->SetActive(false);
}

void LoadingSceneVFXHandler::RequestShow() {
    if (!player::PlayerDataService::Instance()->isTutorialDone() &&
        !app::Singleton::FeatureConfig()->LoadingScreenVFX.Config().IsShownOnTutorial)
        return;
    // Without the reset, the full bar of the last song would end WaitForLoadingProgress at once.
    _loadingInfoPanel->Reset();
    _show->SetActive(true);
    _smallCovers->TrySetActive();
    // The 2 lets two neighbouring difficulties share a background, where the rims of the show
    // before a run use 1.
    ShowByDifficulty(_backgrounds, 2);
    StartShow();
}

void LoadingSceneVFXHandler::StartShow() {
    // Stopping first keeps two routines from driving the same animator and puts the effect back to
    // neutral for a retry.
    StopShow();
    ShowCoverOfCurrentSong(_albumArt);
    showing = RunRoutine(PlayShow());
}

// The show object stays active here. After a click on home the backdrop and the message thus
// remain until OnFrame sees that the scene has gone.
void LoadingSceneVFXHandler::StopShow() {
    showing.Stop();
    DisposeMainEffect();
}

Routine LoadingSceneVFXHandler::PlayShow() {
    co_await Seconds(1);
    _albumMask->SetActive(true);
    _mainAnimator->Play("Begin Loading");
    _mainSystem->Play();
    co_await FrameEnd();
    _smallCovers->RandomUniqueCovers();
    co_await _loadingInfoPanel->WaitForLoadingProgress();
    // The wait ends with the last report, when the bar may need another 1 to 2 seconds. This pause
    // gives it time; by default 1.4 seconds pass between full progress and the event.
    co_await Seconds(_loadingSnoozeDuration);
    _mainAnimator->Play("Complete Loading");
    co_await Seconds(_completeLoadingAnimationDuration);
    DisposeMainEffect();
    _show->SetActive(false);
    // The event comes last, when the screen is already clear for the show that follows.
    OnLoadingVFXCompleted.Raise();
}

void LoadingSceneVFXHandler::DisposeMainEffect() {
    _mainSystem->StopAndClear();
    _mainAnimator->Play("Neutral");
    _albumMask->SetActive(false);
}

void LoadingSceneVFXHandler::Describe(TypeBuilder<LoadingSceneVFXHandler>& t) {
    using L = LoadingSceneVFXHandler;
    t.Base<Component>();
    t.Fields<&L::_show, &L::_albumMask, &L::_albumArt, &L::_smallCovers, &L::_backgrounds, &L::_loadingInfoPanel,
             &L::_mainSystem, &L::_mainAnimator, &L::_loadingSnoozeDuration, &L::_completeLoadingAnimationDuration>();
}
REGISTER_COMPONENT(LoadingSceneVFXHandler);

}  // namespace gameplay
