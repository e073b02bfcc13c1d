/*
 * Draws a switch from one stored bool: SetState shows or hides the background at once, and
 * MoveToggle slides the handle after it.
 */
#include "ui/home/settings/SlideToggle.h"

#include "engine/motion/Tween.h"
#include "engine/ui/ElementTweens.h"

namespace home {

REGISTER_COMPONENT(SlideToggle);

void SlideToggle::Describe(TypeBuilder<SlideToggle>& t) {
    using S = SlideToggle;
    t.Base<Component>();
    t.Fields<&S::BGOn, &S::handle>();
    t.Operation<&S::SetState>();
}

void SlideToggle::SetState(bool on) {
    isOn = on;
    BGOn->SetActive(on);
    MoveToggle();
}

void SlideToggle::MoveToggle() const {
    const Vector2 end{isOn ? 1.0f : 0.0f, 0.5f};
    // A quick second flip would otherwise leave two slides pulling the handle apart.
    KillTweens(handle);
    PivotTo(handle, end, 0.3f);
    // Pivot and anchors end at the same x, so at offset zero the handle lies flush with that end.
    AnchorsTo(handle, end, end, 0.3f);
    handle->SetAnchoredPosition({0, 0});
}

}  // namespace home
