/*
 * Switches one place between still pictures for its three states and two further pictures that are
 * animated on arrival. UpdateState settles the place at once, while Appear only builds a paused
 * tween for the caller to play. Both share one tween handle, so either call first kills an
 * appearance begun earlier.
 */
#include "gameplay/effects/hud/StarSongCard.h"

#include "engine/motion/Ease.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

void StarSongCard::UpdateState(StarStatus status, const std::string& difficulty) {
    shown = status;
    appearing.Kill();
    if (_difficultyState) _difficultyState->SetState(Lower(difficulty));
    _active->SetActive(status == StarStatus::Active);
    _inactive->SetActive(status == StarStatus::Inactive);
    _crown->SetActive(status == StarStatus::Crown);
    _starAnimation->SetActive(false);
    _crownAnimation->SetActive(false);
}

// Does not touch shown, the active star or the crown, so Status() still answers with the state
// last given to UpdateState.
void StarSongCard::SetupStateForAnimation() {
    _inactive->SetActive(true);
    _starAnimation->SetActive(false);
    _crownAnimation->SetActive(false);
}

Tween StarSongCard::Appear(const Ref<SceneObject>& picture, Callback<> onComplete) {
    appearing.Kill();
    // Set while the sequence is built, so the picture has no size yet when the first step
    // activates it.
    picture->SetLocalScale(0);
    appearing = Sequence(this)
                    .Call(picture, [picture] { picture->SetActive(true); })
                    .Append(ScaleTo(picture, 1.5f, 0.15f).With(Ease::OutCubic))
                    .Append(ScaleTo(picture, 1, 0.18f))
                    .OnComplete(this, [onComplete] { onComplete(); })
                    .Pause();
    return appearing;
}

void StarSongCard::Describe(TypeBuilder<StarSongCard>& t) {
    using S = StarSongCard;
    t.Base<Component>();
    t.Fields<&S::_difficultyState, &S::_active, &S::_inactive, &S::_crown, &S::_starAnimation, &S::_crownAnimation>();
}
REGISTER_COMPONENT(StarSongCard);

}  // namespace gameplay
