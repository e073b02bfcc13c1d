/*
 * Registers the dissolve enums and both fields of the config with the type builders, so that they
 * can be described like other data of the game.
 */
#include "gameplay/tiles/TileLongDissolveConfig.h"

namespace gameplay {

void Describe(EnumBuilder<DissolveOverrideMode>& e) {
    using enum DissolveOverrideMode;
    e.Values<UseFeatureConfig, Always, Never>();
}

void Describe(EnumBuilder<DissolveEffectType>& e) { e.Values<DissolveEffectType::SizeBasedDissolve>(); }

void TileLongDissolveConfig::Describe(TypeBuilder<TileLongDissolveConfig>& t) {
    t.Fields<&TileLongDissolveConfig::dissolveOverrideMode, &TileLongDissolveConfig::dissolveEffectType>();
}

}  // namespace gameplay
