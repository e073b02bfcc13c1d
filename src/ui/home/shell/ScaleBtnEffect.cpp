/*
 * Tweens a button between its scale at start and one slightly larger.
 */
#include "ui/home/shell/ScaleBtnEffect.h"

#include "engine/motion/ObjectTweens.h"

namespace home {

REGISTER_COMPONENT(ScaleBtnEffect);

void ScaleBtnEffect::Describe(TypeBuilder<ScaleBtnEffect>& t) {
    t.Base<Component>();
    t.Field<&ScaleBtnEffect::objBtnScale>();
}

void ScaleBtnEffect::OnStart() {
    if (!objBtnScale) objBtnScale = Object();
    currentScale = objBtnScale->LocalScale();
}

void ScaleBtnEffect::Swell(float by) {
    if (!objBtnScale) return;
    swelling.Kill();
    // Counted from the resting scale, not the present one: enter and then press gives 1.05 from 1,
    // not 1.10.
    swelling = ScaleTo(objBtnScale, currentScale + Vector3{by, by, 0}, 0.2f);
}

}  // namespace home
