/*
 * Forwards touches to the effect pool and keeps the last lift, so that repeated speed reports with
 * the same result do not write to it. Derived themes choose the height; this class only passes it
 * on.
 */
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

void IndipendentEffectActionThemes::NoteTouched(Vector3 wPos, int tileIndex, bool isLongNote) {
    effectTouch->ShowEffectTouch(wPos, tileIndex, isLongNote);
}

void IndipendentEffectActionThemes::LiftLongEffects(float height) {
    if (std::exchange(curY, height) != height) effectTouch->AddYNoMulti = height;
}

void IndipendentEffectActionThemes::Describe(TypeBuilder<IndipendentEffectActionThemes>& t) {
    t.Base<ActionPhaseBGMainGameController>();
    t.Field<&IndipendentEffectActionThemes::effectTouch>();
}
REGISTER_COMPONENT(IndipendentEffectActionThemes);

}  // namespace notemode
