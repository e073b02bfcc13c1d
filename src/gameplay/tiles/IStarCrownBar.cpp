/*
 * Names the fields of a theme's bar look to the type builder; a new field has to be added here to
 * be known to it.
 */
#include "gameplay/tiles/IStarCrownBar.h"

namespace gameplay {

void ProgressBarAssets::Describe(TypeBuilder<ProgressBarAssets>& t) {
    using P = ProgressBarAssets;
    t.Fields<&P::backgroundSprite, &P::backgroundColor, &P::headDecor, &P::fillSprite, &P::fillColor,
             &P::fillRectHeight, &P::borderRectHeight, &P::starNormal, &P::starActive, &P::crownNormal,
             &P::crownActive>();
}

}  // namespace gameplay
