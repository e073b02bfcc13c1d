/*
 * Describes and registers both rock themes as components; what they do at run time sits in the
 * RockTheme template of the header.
 */
#include "notemode/themes/RockThemes.h"

#include "themes/decor/SpectrumController.h"

namespace notemode {

void RockThemesActionThemes::Describe(TypeBuilder<RockThemesActionThemes>& t) { DescribeBoth(t); }

void RockReskinThemesActionThemes::Describe(TypeBuilder<RockReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(RockThemesActionThemes);
REGISTER_COMPONENT(RockReskinThemesActionThemes);

}  // namespace notemode
