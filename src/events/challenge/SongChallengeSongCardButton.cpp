/*
 * Switches a song card's button between playing and the locked looks. SetSate takes a ButtonState
 * as a number, hands it to the visual state and, for a star lock, remembers the amount needed.
 * CardLook reads the state back from the visual state, so there is no second copy to keep in step.
 * A tap on the locked button uses the remembered amount to tell how many stars are missing.
 */
#include "events/challenge/SongChallengeSongCardButton.h"

#include "app/signals/ProjectSignals.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace events {

using ButtonState = SongChallengeController::ButtonState;

REGISTER_COMPONENT(SongChallengeSongCardButton);

void SongChallengeSongCardButton::Describe(TypeBuilder<SongChallengeSongCardButton>& t) {
    using B = SongChallengeSongCardButton;
    t.Base<SongCardButton>();
    t.Fields<&B::_visualState, &B::_lockedButton, &B::_unlockedButton, &B::_starLockAmount, &B::_starLockButtonIcon>();
    // The bus and the controller may both be absent; the locked button then does nothing.
    t.InjectOptional<&B::_signalBus>();
    t.InjectOptional<&B::_controller>(EventChallengeType::SongChallenge);
}

void SongChallengeSongCardButton::OnCreate() {
    _lockedButton->OnClick.Add(this, &SongChallengeSongCardButton::OnLockedButtonClick);
    // Only passes the tap on; whoever listens decides how the song is played.
    _unlockedButton->OnClick.Add(this, [this] { OnUnlockedButtonClick.Raise(); });
}

void SongChallengeSongCardButton::SetSate(int state, const Value& data) {
    _visualState->SetState(state);
    const auto stars = data.Get<int>();
    // Data without a number leaves the earlier amount in place.
    if (stars && ButtonState(state) == ButtonState::StarLocked) SetStarLockAmount(*stars);
}

std::string SongChallengeSongCardButton::CardLook() const {
    switch (ButtonState(_visualState->state())) {
        case ButtonState::Playable:
            return "OpenByButton";
        case ButtonState::StarLocked:
            return "Offered";
        default:
            return "Locked";
    }
}

void SongChallengeSongCardButton::SetStarLockAmount(int star) {
    _starLockCount = star;
    _starLockAmount->SetText(Format("<sprite name=star> {0}", star));
    _starLockButtonIcon->material = Assets::Load<Material>("grey");
}

void SongChallengeSongCardButton::OnLockedButtonClick() {
    if (!_signalBus || !_controller) return;
    // A lock of 30 with 22 stars collected reports 8. The floor of 0 covers stars that were won
    // after the card was last set up.
    const int missing = std::max(_starLockCount - _controller->GetPlayerCurrentStar(), 0);
    _signalBus->Fire(app::ToastSignal{.Message = Format(Localization::Get("challenge.collect_more"), missing),
                                      .Duration = 1.5f,
                                      .Position = app::ToastPosition::Bottom});
}

}  // namespace events
