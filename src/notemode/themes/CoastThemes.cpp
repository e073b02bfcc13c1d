/*
 * Gives two themes the coast decor's phases; the reskin also raises its hold effects in steps as
 * the speed grows, from 315 up to 2500 to 615 above 2800.
 */
#include "notemode/themes/CoastThemes.h"

namespace notemode {

void BlueSkyReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    LiftLongEffects(speed <= 2500 ? 315 : speed <= 2600 ? 415 : speed <= 2800 ? 515 : 615);
}

void PianoActionPhaseThemes::Describe(TypeBuilder<PianoActionPhaseThemes>& t) { DescribeBoth(t); }

void BlueSkyReskinThemesActionThemes::Describe(TypeBuilder<BlueSkyReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(PianoActionPhaseThemes);
REGISTER_COMPONENT(BlueSkyReskinThemesActionThemes);

}  // namespace notemode
