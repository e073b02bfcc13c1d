// Whether long tiles dissolve at the finger, as a theme wants it.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

enum class DissolveOverrideMode : int { UseFeatureConfig = 0, Always = 1, Never = 2 };
void Describe(EnumBuilder<DissolveOverrideMode>& e);
enum class DissolveEffectType : int { SizeBasedDissolve = 0 };
void Describe(EnumBuilder<DissolveEffectType>& e);

struct TileLongDissolveConfig {
    DissolveOverrideMode dissolveOverrideMode = DissolveOverrideMode::UseFeatureConfig;
    DissolveEffectType dissolveEffectType = DissolveEffectType::SizeBasedDissolve;
    static void Describe(TypeBuilder<TileLongDissolveConfig>& t);
};

}  // namespace gameplay
