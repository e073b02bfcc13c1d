/*
 * Drives the show as a row of stages that only moves forward, from BeforeSetUp to Shown. OnStart
 * puts the parts into their hidden state, the set-up of the board picks the cover, and StartShow
 * then chooses between the disc, the old album view and no album at all. The disc runs as a
 * routine that ends in Finish, while the other two ways call Finish at once. The start of the run
 * closes the stage from wherever it stands and hides the object. The idle music is tied to the
 * object being enabled, so hiding it also ends the music.
 */
#include "gameplay/effects/shows/ActionPhaseVFXHandler.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/shows/LoadingSceneVFXHandler.h"
#include "gameplay/effects/shows/PreviousScoreCounter.h"
#include "gameplay/effects/shows/PreviousStarItemFX.h"
#include "gameplay/effects/shows/ShowParts.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

namespace {

constexpr float LoadingScreenSeconds = 1;  // until the plain one has gone
constexpr float DiscSeconds = 0.15f;
constexpr float ResultFadeSeconds = 0.1f;
constexpr int HintWithOwnSound = 1;

}  // namespace

// Without a handler the answer is no, so nobody waits for an effect that was not brought in.
bool ActionPhaseVFXHandler::IsShowAhead() {
    const auto handler = Scenes::FindFirst<ActionPhaseVFXHandler>();
    return handler && handler->stage != Stage::Shown;
}

std::vector<app::InjectableAttribute> ActionPhaseVFXHandler::InjectableFields() const {
    return {{"_progressBar", "_progressBar"}, {"_oldAlbumUI", "_oldAlbumUI"}};
}

void ActionPhaseVFXHandler::OnEnable() {
    LoadingSceneVFXHandler::OnLoadingVFXCompleted.AddOnce(this, &ActionPhaseVFXHandler::OnLoadingVFXCompleted);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnGameSetUp.AddOnce(this, &ActionPhaseVFXHandler::OnGameSetUp);
    core->OnGameStart.AddOnce(this, &ActionPhaseVFXHandler::OnGameStart);
}

void ActionPhaseVFXHandler::OnDisable() {
    // OnGameStart does not stop the music itself; it hides the object and relies on this call.
    StopIdleMusic();
    LoadingSceneVFXHandler::OnLoadingVFXCompleted.Remove(this, &ActionPhaseVFXHandler::OnLoadingVFXCompleted);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnGameSetUp.Remove(this, &ActionPhaseVFXHandler::OnGameSetUp);
    core->OnGameStart.Remove(this, &ActionPhaseVFXHandler::OnGameStart);
}

void ActionPhaseVFXHandler::OnDestroy() {
    // OnStart may have moved the layers under the camera, where destroying this object would not
    // take them along.
    if (_overlayLayersAnimator) Destroy(_overlayLayersAnimator->Object());
}

// It is loaded beside the song, and may come after the set-up or even after the start.
void ActionPhaseVFXHandler::OnStart() {
    const auto core = GamePlayCore::Instance();
    if (core && core->isPlaying) return Object()->SetActive(false);
    // This has to be set before OnGameSetUp is called below, which otherwise returns after hiding
    // the bar.
    hasStarted = true;
    _mainSystem->Object()->SetActive(false);
    _disc->SetActive(false);
    _previousResultContent->alpha = 0;
    HideProgressBar();
    Show(_oldAlbumUI, false);
    ShowDefaultCover(_albumArt);

    // They slide out when this object has been hidden.
    const auto layers = _overlayLayersAnimator->Object();
    layers->SetActive(false);
    if (core && core->cam) layers->SetParent(core->cam->Object(), Keep::Local);

    const auto scene = core ? core->gamePlaySceneController : nullptr;
    // A start tile means that the set-up has already happened and its event was missed, so it is
    // made up for here. Should the event still come, the stage check in OnGameSetUp keeps a second
    // show from starting.
    if (scene && scene->startTile) OnGameSetUp();
}

void ActionPhaseVFXHandler::HideProgressBar() {
    // The flag gathers over several calls. The first call may find the bar visible and set it; the
    // next finds the bar hidden, and a plain assignment would then forget that it has to be
    // brought back in OnGameStart.
    hasHiddenBar |= _progressBar && _progressBar->IsActive();
    Show(_progressBar, false);
}

void ActionPhaseVFXHandler::OnGameSetUp() {
    HideProgressBar();  // it shows itself at each set-up
    if (!hasStarted || stage != Stage::BeforeSetUp) return;
    _isTutorialDone = player::PlayerDataService::Instance()->isTutorialDone();
    ShowCoverOfCurrentSong(_albumArt);
    // The stage is set before the check because OnLoadingVFXCompleted starts the show only from
    // this stage. If no loading show is running, that event will not be waited for and the show
    // starts here.
    stage = Stage::BehindLoadingShow;
    if (!LoadingSceneVFXHandler::IsRunning()) StartShow(false);
}

void ActionPhaseVFXHandler::OnLoadingVFXCompleted() {
    if (stage == Stage::BehindLoadingShow) StartShow(true);
}

// New players may be shown how to begin in another way.
bool ActionPhaseVFXHandler::CanShowAlbum() const {
    return _isTutorialDone || !app::Singleton::FeatureConfig()->OnboardingHint.IsEnabled();
}

void ActionPhaseVFXHandler::StartShow(bool isAfterLoadingShow) {
    stage = Stage::Running;
    const auto flags = app::Singleton::FeatureConfig();
    // The music is left out in one case only: the album may not be shown and the hint is of the
    // type that brings its own sound. The result is kept so that StopIdleMusic knows whether there
    // is something to stop.
    playsIdleMusic = CanShowAlbum() || flags->OnboardingHint.Config().OnboardingHintType != HintWithOwnSound;
    if (playsIdleMusic) songs::AudioEffectManager::Instance()->PlayActionPhaseBackgroundIdle();
    // Every way out of here has to reach Finish, at once or at the end of PlayDisc, since that is
    // what raises OnVisualShown.
    if (!CanShowAlbum()) return Finish();
    if (!flags->ActionPhaseVFX.IsEnabled()) {
        Show(_oldAlbumUI, true);
        return Finish();
    }
    if (flags->ActionPhaseVFX.Config().IsByDifficultyEnabled) ShowByDifficulty(_borders, 1);
    RunRoutine(PlayDisc(isAfterLoadingShow));
}

// After a loading show the disc appears at once, the record starts to fade in at 0.15 seconds and
// its score starts to count at 0.25. Otherwise the plain loading screen is given a second first,
// which moves these to 1, 1.15 and 1.25.
Routine ActionPhaseVFXHandler::PlayDisc(bool isAfterLoadingShow) {
    _mainSystem->Object()->SetActive(true);
    _overlayLayersAnimator->Object()->SetActive(true);
    _overlayLayersAnimator->Play("Slide In");
    // With a speed of 0 the layers are held at the beginning of the slide until the disc is out
    // and the speed is set to 1.
    _overlayLayersAnimator->speed = 0;
    if (!isAfterLoadingShow) co_await Seconds(LoadingScreenSeconds);

    songs::AudioEffectManager::Instance()->PlayActionPhaseSongDiscReveal();
    _disc->SetActive(true);
    _mainSystem->Play();
    co_await Seconds(DiscSeconds);

    _overlayLayersAnimator->speed = 1;
    FadeTo(_previousResultContent, 1, ResultFadeSeconds).With(Ease::OutSine);
    co_await Seconds(ResultFadeSeconds);
    co_await PlayPreviousResult();
    Finish();
}

Routine ActionPhaseVFXHandler::PlayPreviousResult() {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    if (!song) co_return;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    const bool isWeekly = player::GlobalService::Instance()->playmode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE;
    // The weekly challenge keeps its own records under the plain song id, whereas the profile is
    // asked with the corrected one. A song without a record lights nothing, and the show still
    // finishes.
    const auto record = isWeekly ? events::WeeklyChallengeController::Instance()->GetPlayerSongData(song->id)
                                 : profile->GetPlayerSongData(song->GetCorrectSongId());
    if (!record) co_return;
    // The count is not awaited and runs beside the stars. With five of them at 0.08 seconds this
    // routine ends after about 0.4 seconds, while the counter by default takes about one, so the
    // show can finish before the number does.
    _previousScoreCounter->StartCountingUp(record->score);
    // Stars and crowns share one row of items, and the limit keeps the index inside it. With 3
    // stars, 2 crowns and six items, items 0 to 4 light up and item 4 is told that it is the last.
    const int count = std::min(record->star + record->crown, static_cast<int>(_starsAndCrowns.size()));
    for (int i = 0; i < count; ++i) {
        _starsAndCrowns[static_cast<std::size_t>(i)]->ActivateAndTween(i == count - 1);
        co_await Seconds(_starItemInterval);
    }
}

void ActionPhaseVFXHandler::Finish() {
    // The stage changes before the event, so a listener that asks IsShowAhead already gets no.
    stage = Stage::Shown;
    OnVisualShown.Raise();
}

void ActionPhaseVFXHandler::OnGameStart(int) {
    stage = Stage::Shown;
    // Sparks that still play mean that the disc was shown, and its layers have to slide out.
    // Otherwise the old album view may be up and is hidden instead.
    if (_mainSystem->IsPlaying()) {
        _overlayLayersAnimator->Play("Slide Out");
        _overlayLayersAnimator->speed = 1;
        _mainSystem->StopAndClear();
    } else if (CanShowAlbum()) {
        Show(_oldAlbumUI, false);
    }
    _previousResultContent->alpha = 0;
    if (hasHiddenBar) Show(_progressBar, true);
    // This comes last because it also runs OnDisable, which drops the listeners and stops the
    // music.
    Object()->SetActive(false);
}

void ActionPhaseVFXHandler::StopIdleMusic() {
    // The flag is cleared as it is read, so one start of the music gets one stop, however often
    // this is called.
    if (!std::exchange(playsIdleMusic, false)) return;
    if (const auto audio = songs::AudioEffectManager::Instance()) audio->StopActionPhaseBackgroundIdle();
}

void ActionPhaseVFXHandler::Describe(TypeBuilder<ActionPhaseVFXHandler>& t) {
    using A = ActionPhaseVFXHandler;
    t.Base<Component>();
    t.Fields<&A::_mainSystem, &A::_disc, &A::_albumArt, &A::_borders, &A::_previousResultContent,
             &A::_previousScoreCounter, &A::_starsAndCrowns, &A::_starItemInterval, &A::_overlayLayersAnimator,
             &A::_progressBar, &A::_oldAlbumUI>();
}
REGISTER_COMPONENT(ActionPhaseVFXHandler);

}  // namespace gameplay
