#pragma once
#include "app/Room.h"

namespace app {

// Optional effects that a build may leave out.
enum class OffloadFeatureType {
    None,
    LoadingScreenVFX,
    ActionPhaseVFX,
    StartNoteExplosionVFX,
    OnboardingHintUIX,
    ProgressiveMoodVFX,
};
void Describe(EnumBuilder<OffloadFeatureType>& e);

}  // namespace app
