/*
 * Describes and registers both summer themes; the extra includes bring in full types for what
 * PhaseDecor.h only declares ahead.
 */
#include "notemode/themes/SummerThemes.h"

#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"

namespace notemode {

void SummerActionPhaseThemes::Describe(TypeBuilder<SummerActionPhaseThemes>& t) { DescribeBoth(t); }

void SummerReskinThemesActionThemes::Describe(TypeBuilder<SummerReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(SummerActionPhaseThemes);
REGISTER_COMPONENT(SummerReskinThemesActionThemes);

}  // namespace notemode
