/*
 * Describes and registers both valley themes, and lifts the reskin's long effects in steps as the
 * camera gets faster.
 */
#include "notemode/themes/ValleyThemes.h"

namespace notemode {

void ValleyReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    // Bounds are inclusive: 2650 gives 340, 3000 gives 550, and above 3500 it is 740.
    LiftLongEffects(speed <= 2650 ? 340 : speed <= 3300 ? 550 : speed <= 3500 ? 640 : 740);
}

void BlueSkyActionPhaseThemes::Describe(TypeBuilder<BlueSkyActionPhaseThemes>& t) { DescribeBoth(t); }

void ValleyReskinThemesActionThemes::Describe(TypeBuilder<ValleyReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(BlueSkyActionPhaseThemes);
REGISTER_COMPONENT(ValleyReskinThemesActionThemes);

}  // namespace notemode
