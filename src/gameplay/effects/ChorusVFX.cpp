#include "gameplay/effects/ChorusVFX.h"

namespace gameplay {

void Describe(EnumBuilder<ChorusVFXId>& e) { e.Values<ChorusVFXId::Default, ChorusVFXId::None>(); }

REGISTER_COMPONENT(ChorusVFX);

}  // namespace gameplay
