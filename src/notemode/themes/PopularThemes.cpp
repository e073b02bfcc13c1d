/*
 * Sees to the veils of the popular sceneries on enabling, and turns the camera's speed into a lift
 * for the long effects.
 */
#include "notemode/themes/PopularThemes.h"

#include "ui/navigation/visualstate/VisualState.h"

namespace notemode {

void PopularActionPhaseThemes::OnEnable() {
    // Comes before the base's own enabling, which may rely on that order.
    HideVeils();
    Decorated::OnEnable();
}

void PopularFadedActionPhaseThemes::OnChangeCameraSpeed(float speed) {
    // Upper bounds belong to their step: 2600 gives 100, 2700 gives 150, and anything above 2800
    // gives 200.
    LiftLongEffects(speed <= 2500 ? 0 : speed <= 2600 ? 100 : speed <= 2800 ? 150 : 200);
}

void PopularFadedActionPhaseThemes::Describe(TypeBuilder<PopularFadedActionPhaseThemes>& t) {
    t.Base<PopularActionPhaseThemes>();
}

void PopularActionPhaseThemes::Describe(TypeBuilder<PopularActionPhaseThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(PopularActionPhaseThemes);
REGISTER_COMPONENT(PopularFadedActionPhaseThemes);

}  // namespace notemode
