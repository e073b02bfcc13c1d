/*
 * Decides whether an optional effect may come. The settings asset must list a template for it, the
 * inclusion table must say true, and its flag must have been on when FetchFeaturesEnableStatus
 * last ran. That call copies the flags, so a flag changed later counts only after the next fetch,
 * while the inclusion is read afresh at each question.
 */
#include "app/registry/OffloadFeaturesManager.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"

namespace app {

bool OffloadFeaturesInclusionSettings::IsIncluded(OffloadFeatureType type) const {
    const auto info = Singleton::GameConfigManager()->GameInfo();
    return offloadFeatureReferences.Has(type) && info && info->OffloadInclusionTable().Get(type);
}

void OffloadFeaturesInclusionSettings::Describe(TypeBuilder<OffloadFeaturesInclusionSettings>& t) {
    t.Base<SettingsAsset>();
    t.Field<&OffloadFeaturesInclusionSettings::offloadFeatureReferences>();
}
REGISTER_TYPE(OffloadFeaturesInclusionSettings);

void OffloadFeaturesManager::FetchFeaturesEnableStatus() {
    using enum OffloadFeatureType;
    const auto flags = Singleton::FeatureConfig();
    // The table is replaced as a whole. A new type needs a row here or it stays off, and its flag
    // may bear another name, as StartExplode does for StartNoteExplosionVFX.
    _featuresEnableStatusInConfig = {{LoadingScreenVFX, flags->LoadingScreenVFX.IsEnabled()},
                                     {ActionPhaseVFX, flags->ActionPhaseVFX.IsEnabled()},
                                     {StartNoteExplosionVFX, flags->StartExplode.IsEnabled()},
                                     {OnboardingHintUIX, flags->OnboardingHint.IsEnabled()},
                                     {ProgressiveMoodVFX, flags->ProgressiveVFX.IsEnabled()}};
}

bool OffloadFeaturesManager::IsIncludedAndEnabled(OffloadFeatureType featureType) const {
    // A type without a row falls back to whether it stands among the features without a flag.
    // Before the first fetch this holds for every type, so ActionPhaseVFX gives false.
    return _inclusionSettings && _inclusionSettings->IsIncluded(featureType) &&
           _featuresEnableStatusInConfig.Get(featureType, _nonConfigurableFeatures.contains(featureType));
}

void OffloadFeaturesManager::Describe(TypeBuilder<OffloadFeaturesManager>& t) {
    t.Base<Component>();
    t.Field<&OffloadFeaturesManager::_inclusionSettings>();
}
REGISTER_COMPONENT(OffloadFeaturesManager);

}  // namespace app
