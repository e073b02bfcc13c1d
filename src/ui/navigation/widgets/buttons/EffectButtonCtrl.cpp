/*
 * Shrinks the object to 95 percent while it is pressed and brings it back on release or at once
 * when disabled.
 */
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"

#include "engine/motion/ObjectTweens.h"

namespace navigation {

void EffectButtonCtrl::OnPointerDown(const PointerEvent&) {
    // A press during the way back keeps the stored scale; reading it anew would take a half-shrunk
    // size for the resting one.
    if (!restScale) restScale = Object()->LocalScale();
    motion.Kill();
    motion = ScaleTo(Object(), *restScale * PressedScale, Duration);
}

void EffectButtonCtrl::OnPointerUp(const PointerEvent&) {
    if (!restScale) return;
    motion.Kill();
    motion = ScaleTo(Object(), *restScale, Duration);
    motion.OnComplete(this, [this] { restScale.reset(); });
}

void EffectButtonCtrl::OnDisable() {
    motion.Kill();
    if (restScale) Object()->SetLocalScale(*restScale);
    restScale.reset();
}

void EffectButtonCtrl::Describe(TypeBuilder<EffectButtonCtrl>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(EffectButtonCtrl);

}  // namespace navigation
