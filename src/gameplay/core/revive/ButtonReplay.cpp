/*
 * Turns a tap on the button into a new start of the song, in two steps. OnClick logs the choice
 * and announces the tap at once; Replay follows after _delayBeforeSignal, fires ReplaySignal and
 * restarts the core.
 */
#include "gameplay/core/revive/ButtonReplay.h"

#include "analytics/AnalyticsHelper.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/GameConst.h"
#include "engine/motion/After.h"
#include "engine/ui/Button.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/session/GlobalService.h"

namespace gameplay {

void ButtonReplay::OnCreate() { _button->OnClick.Add(this, &ButtonReplay::OnClick); }

void ButtonReplay::OnClick() {
    analytics::AnalyticsHelper::LogSongFailOptionClick(player::GlobalService::Instance()->CurrentSongPlay(),
                                                       config::GameConst::FAIL_REPLAY, "normal");
    // Hidden before the delay begins, so that no second tap can queue another Replay.
    Object()->SetActive(false);
    _signalBus->Fire(app::ReplayButtonClickedSignal());
    After(this, _delayBeforeSignal, &ButtonReplay::Replay);
}

void ButtonReplay::Replay() {
    // Set before the signal and the restart, so that both already find the play marked as a
    // replay.
    player::GlobalService::Instance()->CurrentSongPlayType = config::GameConst::FAIL_REPLAY;
    _signalBus->Fire(app::ReplaySignal());
    _gameplayCore->ReplayGame();
}

void ButtonReplay::Describe(TypeBuilder<ButtonReplay>& t) {
    t.Base<Component>();
    t.Fields<&ButtonReplay::_delayBeforeSignal, &ButtonReplay::_button>();
    t.Inject<&ButtonReplay::_signalBus>();
    t.Inject<&ButtonReplay::_gameplayCore>();
}
REGISTER_COMPONENT(ButtonReplay);

}  // namespace gameplay
