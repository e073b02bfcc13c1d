/*
 * Runs the countdown of the revive offer. StartReviveCountdown starts a routine that lowers
 * _reviveTime in each frame, redraws the timer and fires the time left; at the end ReviveTimeOut
 * fires its own signal. StopCountdown, also called on disable, ends the routine and its sound
 * without reporting a time-out.
 */
#include "gameplay/core/revive/AdsReviveTile.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

using songs::AudioEffectManager;

void AdsReviveTile::UpdateTileVisuals(const Asset<Sprite>& sprite) {
    for (const auto& image : {_mainSprite, _timerSprite}) image->sprite = sprite;
}

void AdsReviveTile::UpdateTileSize(Vector2 size) { Object()->GetComponent<RectTransform>()->SetSize(size); }
void AdsReviveTile::SetPosition(Vector2 place) { Object()->SetPosition(place); }
void AdsReviveTile::SetTimerFillAmount(float fill) { _timerSprite->fillAmount = fill; }

void AdsReviveTile::SetButtonClickCallback(const Handler<void()>& callback) {
    // Removing first keeps a callback that is set again from being called twice for one tap.
    _reviveButton->OnClick.Remove(callback);
    _reviveButton->OnClick.Add(callback);
}

void AdsReviveTile::StartReviveCountdown() {
    // Two routines would both lower the same _reviveTime, so the old one ends first.
    StopCountdown();
    AudioEffectManager::Instance()->PlayReviveCountDownSound();
    counting = RunRoutine(CountDown(config::ConfigManager::Instance()->configsFrb->countdownTimeContinue));
}

Routine AdsReviveTile::CountDown(float length) {
    SetTimerFillAmount(1);
    // With a length of 0 the loop is skipped, so nothing is divided by it and the time-out comes
    // at once.
    for (_reviveTime = length; _reviveTime > 0;) {
        _reviveTime -= Time::Delta();
        // The last frame may overshoot: 0.01 left less a frame of 0.03 is -0.02, which is sent as
        // 0.
        const float left = std::max(_reviveTime, 0.0f);
        SetTimerFillAmount(left / length);
        _signalBus->Fire(app::ReviveTimeCountdownSignal{left, left / length});
        co_await NextFrame();
    }
    SetTimerFillAmount(0);
    ReviveTimeOut();
}

void AdsReviveTile::StopCountdown() {
    if (!counting.Running()) return;
    counting.Stop();
    if (const auto sounds = AudioEffectManager::Instance()) sounds->StopReviveCountDownSound();
}

void AdsReviveTile::ReviveTimeOut() {
    StopCountdown();
    _signalBus->Fire(app::ReviveTimeOutSignal());
}

void AdsReviveTile::Describe(TypeBuilder<AdsReviveTile>& t) {
    t.Base<Component>();
    t.Fields<&AdsReviveTile::_reviveButton, &AdsReviveTile::_mainSprite, &AdsReviveTile::_timerSprite>();
    t.Inject<&AdsReviveTile::_signalBus>();
}
REGISTER_COMPONENT(AdsReviveTile);

}  // namespace gameplay
