/*
 * Describes and registers both World Cup themes, and shifts the reskin's touch particles to suit
 * the camera's speed.
 */
#include "notemode/themes/WorldCupThemes.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"

namespace notemode {

void WorldCupReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    // Bounds are exclusive here: 4500 already gives -0.15, and 5000 gives -0.13.
    const float pivot = speed < 4500 ? -0.19f : speed < 5000 ? -0.15f : -0.13f;
    // Stores the new pivot and compares the old one, so the effects are walked only when the step
    // changes.
    if (std::exchange(curPivot, pivot) == pivot) return;
    for (const auto& effect : effectTouch->getListMulti())
        if (const auto particles = effect->GetComponent<ParticleSystem>()) particles->pivot = {0, pivot};
}

void WorldCupThemesActionThemes::Describe(TypeBuilder<WorldCupThemesActionThemes>& t) { DescribeBoth(t); }

void WorldCupReskinThemesActionThemes::Describe(TypeBuilder<WorldCupReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(WorldCupThemesActionThemes);
REGISTER_COMPONENT(WorldCupReskinThemesActionThemes);

}  // namespace notemode
