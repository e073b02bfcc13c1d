/*
 * Runs the screen that offers a revive. The popup signal opens it and brings two callbacks, one to
 * ask for a video and one to end the run; the intro, the tile's countdown, taps and failed videos
 * then move it on. _screenState is the guard that lets handlers drop late events: CountDown while
 * time runs, WaitRewardAds once the button was pressed, Idle when no offer is open. A revive, a
 * time-out or a payment with coins sets it to Idle.
 */
#include "gameplay/core/revive/ReviveScreenUI.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/AdsReviveTile.h"
#include "gameplay/core/revive/CoinReviveTile.h"
#include "gameplay/core/revive/CountdownRing.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using app::MessageBusType;
using enum ReviveScreenState;

namespace {

constexpr auto IdleTrigger = "Idle";

void SetLocation(navigation::SceneLocationForAnalytics location) {
    if (const auto scenes = navigation::SceneManager::Instance()) scenes->SetSceneLocation(location);
}

// A slide's own place is that of the first lane.
float MiddleOf(const Ref<TileBase>& tile, const GamePlayCore& core) {
    return tile.As<SlideTile>() ? core.GetXByLane(tile->lane) : tile->trans->Position().x;
}

}  // namespace

void Describe(EnumBuilder<ReviveIntroType>& e) {
    using enum ReviveIntroType;
    e.Values<IntroV1, IntroV2, IntroV3>();
}

bool ReviveScreenUI::IsUsingReviveWithCoins() {
    const auto& feature = app::Singleton::FeatureConfig()->CurrencyConfig;
    return feature.IsEnabled() && feature.Config().UsingReviveWithCoins;
}

// --- set-up

// By now all parts have been created, and nothing of it has been seen yet.
void ReviveScreenUI::OnStart() {
    _adsReviveTile = Object()->GetInChildren<AdsReviveTile>(true);
    _coinReviveTile = Object()->GetInChildren<CoinReviveTile>(true);
    ShowReviveContent(false);
    // With the old offer the screen stays hidden and subscribes to nothing, so no handler below
    // runs from the bus.
    if (!GamePlayLoseLogic::IsNewOffer()) return;

    const bool isWithCoins = IsUsingReviveWithCoins();
    _reviveContentVisualState->SetState(isWithCoins ? REVIVE_WITH_COIN_VISUAL_STATE_INDEX
                                                    : REVIVE_WITH_ADS_VISUAL_STATE_INDEX);
    // The canvas keeps its own camera if it has one, else it takes the board's; the main camera
    // stands in when both are missing.
    if (!_reviveSreenCanvas->camera) _reviveSreenCanvas->camera = _gameplayCore->cam;
    _mainCamera = _reviveSreenCanvas->camera ? _reviveSreenCanvas->camera : Camera::Main();
    _canvasRect = _reviveSreenCanvas->Object()->GetComponent<RectTransform>();
    static constexpr const char* triggers[] = {"IntroV1", "IntroV2", "IntroV3_Left"};
    // The enum's value is the index, so the names have to stand in its order and a new type needs
    // an entry.
    introTrigger = triggers[static_cast<int>(reviveIntroType)];
    _adsReviveTile->SetButtonClickCallback({this, &ReviveScreenUI::OnButtonReviveAdsClicked});
    if (_buttonReplay && app::Singleton::FeatureConfig()->Replay.IsEnabled())
        _buttonReplay->OnClick.Add(this, &ReviveScreenUI::OnclickButtonReplay);
    Listen();
    PlaceAtLine(_onLoseParticle ? _onLoseParticle->Object() : nullptr);
    PlaceAtLine(_onReviveParticle ? _onReviveParticle->Object() : nullptr);
}

void ReviveScreenUI::Listen() {
    using S = ReviveScreenUI;
    _signalBus->Subscribe<app::ShowReviveAdsPopupSignal>({this, &S::OnShowReviveAdsPopup});
    _signalBus->Subscribe<app::ReviveSignal>({this, &S::OnRevive});
    _signalBus->Subscribe<app::ReviveContinueSignal>({this, &S::OnReviveContinue});
    _signalBus->Subscribe<app::ReviveTimeCountdownSignal>({this, &S::OnReviveTimeCountdown});
    _signalBus->Subscribe<app::ReviveTimeOutSignal>({this, &S::OnReviveTimeOut});
    _signalBus->Subscribe<app::PlayerFailSignal>({this, &S::OnPlayerFail});
    _signalBus->Subscribe<app::TilesetAppliedSignal>({this, &S::OnTilesetApplied});
    _signalBus->Subscribe<app::CameraLoseProgressCompleteSignal>({this, &S::OnCameraLoseProgressComplete});
    if (app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled())
        _signalBus->Subscribe<player::CurrencyBalanceChangedSignal>({this, &S::OnCoinBalanceChanged});
    // Three ways for a video to end share one handler. It acts only in WaitRewardAds, so a close
    // that follows a successful revive is ignored.
    for (const auto end :
         {MessageBusType::ShowRewardTimeOut, MessageBusType::ShowRewardFail, MessageBusType::RewardClose})
        app::MessageBus::Subscribe(end, {this, &S::OnVideoFailed});
}

void ReviveScreenUI::PlaceAtLine(const Ref<SceneObject>& object) {
    if (object) object->SetPosition(_gameplayCore->perfectLine->Position().XY());
}

void ReviveScreenUI::UpdateReviveTileSprite(const Asset<Sprite>& sprite) { _adsReviveTile->UpdateTileVisuals(sprite); }

// The tile looks like the one that begins the song.
void ReviveScreenUI::OnTilesetApplied(const app::TilesetAppliedSignal& signal) {
    if (IsUsingReviveWithCoins() || !signal.TileStart || !signal.TileStart->sprite) return;
    UpdateReviveTileSprite(signal.TileStart->sprite->sprite);
    RunRoutine(FitTileTo(signal.TileStart));
}

// Gives the revive tile the size that the start tile has on the screen: two opposite corners go
// from world to screen to canvas, and their distance on each axis is the size. Corners at -40, 10
// and 60, 260 give 100 by 250. The tile is held by value because the routine goes on after its
// caller has returned.
Routine ReviveScreenUI::FitTileTo(Ref<TileStart> tileStart) {
    co_await NextFrame();
    if (!tileStart || !tileStart->sprite) co_return;
    const auto bounds = tileStart->sprite->Bounds();
    const auto seenBy = _reviveSreenCanvas->SeenBy();
    const auto onCanvas = [&](Vector2 corner) {
        return _canvasRect->ScreenToLocal(_mainCamera->WorldToScreen(WithZ(corner, 0)).XY(), seenBy);
    };
    const auto low = onCanvas(bounds.Min()), high = onCanvas(bounds.Max());
    if (low && high) _adsReviveTile->UpdateTileSize({std::abs(high->x - low->x), std::abs(high->y - low->y)});
}

// --- the loss

void ReviveScreenUI::OnPlayerFail(const app::PlayerFailSignal& signal) {
    if (!_onLoseParticle) return;
    const auto& object = _onLoseParticle->Object();
    object->SetPosition(Vector2{signal.TileLosePosition.x, object->Position().y});
    _onLoseParticle->Play();
}

// The tile is placed when the offer opens and once more here, when the camera has finished its
// move, so either order of the two signals works.
void ReviveScreenUI::OnCameraLoseProgressComplete(const app::CameraLoseProgressCompleteSignal&) { PlaceReviveTile(); }

void ReviveScreenUI::PlaceReviveTile() {
    if (IsUsingReviveWithCoins() || !_cacheLowestTile) return;
    _adsReviveTile->SetPosition({MiddleOf(_cacheLowestTile, *_gameplayCore), _gameplayCore->perfectLine->Position().y});
}

// --- the offer

void ReviveScreenUI::OnShowReviveAdsPopup(const app::ShowReviveAdsPopupSignal& signal) {
    SetLocation(navigation::SceneLocationForAnalytics::revive);
    // Without a next tile the failed one gives the place; both can be missing, hence the null
    // checks further on.
    _cacheLowestTile = signal.LowestTile ? signal.LowestTile : signal.TileFail;
    _screenState = CountDown;
    ShowReviveContent(true);
    _adsReviveTile->ToggleActiveState(true);
    _adsReviveTile->SetTimerFillAmount(1);
    if (_coinReviveTile) _coinReviveTile->UpdateVisuals();
    if (_ring) _ring->Show(config::ConfigManager::Instance()->configsFrb->countdownTimeContinue, 1);
    PlaceReviveTile();
    PlaceAtLine(_mascotObject);
    PlaceAtLine(_lightObject);
    if (_mascotObject) _mascotObject->SetActive(true);
    // With the video offer the lane number is the index of the mascot's state, so those states
    // have to stand in lane order.
    if (_mascotAreaVS && _cacheLowestTile)
        _mascotAreaVS->SetState(IsUsingReviveWithCoins() ? MASCOT_CENTER_VISUAL_STATE_INDEX : _cacheLowestTile->lane);
    // An earlier payment with coins may have switched it off.
    _animator->SetEnabled(true);
    _animator->Play(introTrigger);
    OnClickReviveAdsTrigger = signal.OnReviveAdsTrigger;
    OnReviveTimeOutTrigger = signal.OnTimeOutRevive;
}

void ReviveScreenUI::OnIntroAnimationFinished() {
    // The button may have been pressed during the intro; then no countdown may start while the
    // video is awaited.
    if (_screenState == CountDown) _adsReviveTile->StartReviveCountdown();
}

void ReviveScreenUI::OnReviveTimeCountdown(const app::ReviveTimeCountdownSignal& signal) {
    if (_ring) _ring->Show(signal.CountdownTime, signal.CountdownTimeNormalized);
}

void ReviveScreenUI::EventTrigger_OnBackgroundClick() {
    // A tap shortens the wait: with reduceTimeContinue at 1 it passes -1.
    if (_screenState == CountDown)
        _adsReviveTile->UpdateReviveTime(-config::ConfigManager::Instance()->configsFrb->reduceTimeContinue);
    else if (_screenState == WaitRewardAds)
        _adsReviveTile->StartReviveCountdown();  // back without a reward
}

void ReviveScreenUI::OnVideoFailed(const app::Message&) {
    if (_screenState == WaitRewardAds) _adsReviveTile->StartReviveCountdown();
}

void ReviveScreenUI::OnButtonReviveAdsClicked() {
    if (_screenState == Idle) return;
    _screenState = WaitRewardAds;
    // Stopped first, or the time could run out while the video plays.
    _adsReviveTile->StopCountdown();
    OnClickReviveAdsTrigger();
    LogChoice("revive");
}

void ReviveScreenUI::OnClickEnd() {
    if (_screenState != Idle) _adsReviveTile->ReviveTimeOut();
}

// --- its end

void ReviveScreenUI::OnReviveTimeOut(const app::ReviveTimeOutSignal&) {
    // The first time-out takes the state to Idle, so a second one ends here.
    if (std::exchange(_screenState, Idle) == Idle) return;
    // Copied, because ShowReviveContent(false) clears the callback before it is called.
    const auto endRun = OnReviveTimeOutTrigger;
    ShowReviveContent(false);
    if (_reviveBackground) _reviveBackground->SetActive(true);  // or the board would flash up before the result
    endRun();
    LogChoice("result_screen");
}

void ReviveScreenUI::OnRevive(const app::ReviveSignal&) {
    // The free revive fires the same signal without any offer; the screen is then just reset and
    // no particle plays.
    const bool wasOffered = std::exchange(_screenState, Idle) != Idle;
    PlayIdle();
    _adsReviveTile->StopCountdown();
    ShowReviveContent(false);
    if (!wasOffered || !_onReviveParticle || !_cacheLowestTile) return;
    const auto& object = _onReviveParticle->Object();
    object->SetPosition(Vector2{MiddleOf(_cacheLowestTile, *_gameplayCore), object->Position().y});
    _onReviveParticle->Play();
}

void ReviveScreenUI::OnReviveContinue(const app::ReviveContinueSignal&) {
    SetLocation(navigation::SceneLocationForAnalytics::gameplay);
}

// Paid: now the coins fly, and then the run goes on.
void ReviveScreenUI::OnCoinBalanceChanged(const player::CurrencyBalanceChangedSignal& signal) {
    // Lets only spending for a revive through: -100 with that reason goes on, while a gain or a
    // payment for something else returns.
    if (signal.ChangedAmount >= 0 || signal.ModifyContext.ModifyReason != CoinReviveTile::CURRENCY_MODIFY_REASON)
        return;
    // Idle from here on, so a tap or a time-out while the coins fly can't end the run. The content
    // isn't hidden here, unlike in the other endings; the next ReviveSignal does that.
    _screenState = Idle;
    _animator->SetEnabled(false);
    _adsReviveTile->StopCountdown();
    _adsReviveTile->ToggleActiveState(false);
    if (_mascotObject) _mascotObject->SetActive(false);
    if (_buttonReplay) _buttonReplay->Object()->SetActive(false);
}

// Opening may bring up the replay button; closing hides it and drops both callbacks, so whoever
// still needs one has to copy it before.
void ReviveScreenUI::ShowReviveContent(bool show) {
    _reviveContentVisualState->Object()->SetActive(show);
    if (_reviveBackground) _reviveBackground->SetActive(show);
    if (show) return SetupButtonReplay();
    if (_buttonReplay) _buttonReplay->Object()->SetActive(false);
    OnReviveTimeOutTrigger = OnClickReviveAdsTrigger = nullptr;
}

void ReviveScreenUI::ResetReviveUIState() {
    _screenState = Idle;
    _adsReviveTile->StopCountdown();
    _adsReviveTile->SetTimerFillAmount(1);
    PlayIdle();
    ShowReviveContent(false);
}

void ReviveScreenUI::PlayIdle() {
    // After a payment with coins the animator is off and is left alone until the next offer.
    if (_animator->IsEnabled()) _animator->Play(IdleTrigger);
}

void ReviveScreenUI::LogChoice(const std::string& option) const {
    analytics::AnalyticsHelper::LogSongFailOptionClick(player::GlobalService::Instance()->CurrentSongPlay(), option,
                                                       "normal");
}

// --- once more from the start

void ReviveScreenUI::SetupButtonReplay() {
    const auto& feature = app::Singleton::FeatureConfig()->Replay;
    if (!_buttonReplay || !feature.IsEnabled()) return;
    const auto limits = feature.Config();
    // With a maximum of 2 the button comes up after 0 or 1 replays, not after 2; a completion
    // equal to the limit still allows it.
    if (static_cast<float>(_countReplay) < limits.MaximumReplayPerSession &&
        _gameplayCore->GetSongCompletionPercentage() <= limits.MaxCompletionPercentageForReplay)
        ShowReplayButtonWithDelay(1.2f);
}

void ReviveScreenUI::ShowReplayButtonWithDelay(float seconds) {
    After(this, seconds, [this] {
        // The offer can be over before the delay is, and then the button stays hidden.
        if (_buttonReplay && _screenState != Idle) _buttonReplay->Object()->SetActive(true);
    });
}

void ReviveScreenUI::OnclickButtonReplay() {
    ++_countReplay;
    // Drops the callbacks and goes to Idle, so the old offer can't end the run afterwards.
    ResetReviveUIState();
}

void ReviveScreenUI::Describe(TypeBuilder<ReviveScreenUI>& t) {
    using S = ReviveScreenUI;
    t.Base<Component>();
    t.Fields<&S::reviveIntroType, &S::_reviveSreenCanvas, &S::_animator, &S::_reviveContentVisualState,
             &S::_reviveBackground, &S::_buttonReplay, &S::_onLoseParticle, &S::_onReviveParticle, &S::_mascotAreaVS,
             &S::_mascotObject, &S::_lightObject, &S::_ring>();
    // OnIntroAnimationFinished has to be registered: it starts the countdown, and nothing in the
    // class calls it.
    t.Operations<&S::OnIntroAnimationFinished, &S::EventTrigger_OnBackgroundClick, &S::OnClickEnd>();
    t.Inject<&S::_signalBus>();
    t.Inject<&S::_gameplayCore>();
}
REGISTER_COMPONENT(ReviveScreenUI);

}  // namespace gameplay
