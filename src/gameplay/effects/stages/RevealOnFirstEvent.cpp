/*
 * Switches its target on at the first of the chosen events and raises OnRevealed. The handlers
 * stay attached afterwards, and the flag _revealed decides whether an event still has an effect.
 */
#include "gameplay/effects/stages/RevealOnFirstEvent.h"

#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/streak/NewComboEffect.h"

namespace gameplay {

void RevealOnFirstEvent::OnCreate() {
    // The events pass different arguments, so the handler takes whatever comes and ignores it. The
    // kinds are read only here, and changing them later has no effect.
    const auto reveal = [this](const auto&...) { Reveal(); };
    if (_onTileHitPointerDown) NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, reveal);
    if (_onTileHitPointerUp) NoteHitPrecisionLogic::OnTileHit_PointerUp.Add(this, reveal);
    if (_onHitPrecisionDetermined) NoteHitPrecisionLogic::OnHitPrecisionDetermined.Add(this, reveal);
    if (_onStreakMilestone) NewComboEffect::OnStreakMilestoneAchieved.Add(this, reveal);
}

void RevealOnFirstEvent::Reveal() {
    if (std::exchange(_revealed, true)) return;
    Target()->SetActive(true);
    OnRevealed.Raise();
}

void RevealOnFirstEvent::Hide() {
    // Clearing the flag lets the next chosen event reveal the target and raise OnRevealed again.
    _revealed = false;
    Target()->SetActive(false);
}

void RevealOnFirstEvent::Describe(TypeBuilder<RevealOnFirstEvent>& t) {
    using R = RevealOnFirstEvent;
    t.Base<Component>();
    t.Fields<&R::_target, &R::_onTileHitPointerDown, &R::_onTileHitPointerUp, &R::_onHitPrecisionDetermined,
             &R::_onStreakMilestone>();
    t.Operations<&R::Reveal, &R::Hide>();
}
REGISTER_COMPONENT(RevealOnFirstEvent);

}  // namespace gameplay
