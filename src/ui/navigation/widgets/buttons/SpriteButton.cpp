/*
 * Shrinks an object while a pointer is down on it and tweens it back on click or exit, after
 * killing whatever tween still runs there.
 */
#include "ui/navigation/widgets/buttons/SpriteButton.h"

#include "engine/motion/ObjectTweens.h"

namespace navigation {

REGISTER_COMPONENT(SpriteButton);

void SpriteButton::Describe(TypeBuilder<SpriteButton>& t) {
    t.Base<Component>();
    t.Fields<&SpriteButton::objBtnScale, &SpriteButton::scaleAdd, &SpriteButton::duration>();
}

void SpriteButton::Init() {
    if (!objBtnScale) objBtnScale = Object();
    // Taken here and not at each press, or a press during a tween would make a half-way scale the
    // one at rest.
    originScale = objBtnScale->LocalScale();
}

void SpriteButton::Scale(Vector3 scale) {
    if (!objBtnScale) return;  // a listener may have destroyed it
    KillTweens(objBtnScale);
    ScaleTo(objBtnScale, scale, duration);
}

void SpriteButton::OnPointerDown(const PointerEvent&) { Scale(originScale + scaleAdd); }
void SpriteButton::OnPointerExit(const PointerEvent&) { Scale(originScale); }

void SpriteButton::OnPointerClick(const PointerEvent&) {
    OnButtonClicked.Raise();
    Scale(originScale);
}

}  // namespace navigation
