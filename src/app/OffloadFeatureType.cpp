/*
 * Names the enumerators for EnumBuilder; one added to the enum must be added here, too.
 */
#include "app/OffloadFeatureType.h"

namespace app {

void Describe(EnumBuilder<OffloadFeatureType>& e) {
    using enum OffloadFeatureType;
    e.Values<None, LoadingScreenVFX, ActionPhaseVFX, StartNoteExplosionVFX, OnboardingHintUIX, ProgressiveMoodVFX>();
}

}  // namespace app
