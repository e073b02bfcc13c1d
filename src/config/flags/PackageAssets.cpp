/*
 * Describes and registers the settings that name a build's ad package and the versions of its
 * services. The ad packages add no fields of their own, so one description on their common base
 * serves all three.
 */
#include "config/flags/PackageAssets.h"

namespace config {

void PackagedAdSdk::Describe(TypeBuilder<PackagedAdSdk>& t) {
    t.Base<app::kit::BaseAdSdk>();
    t.Fields<&PackagedAdSdk::_prefabName, &PackagedAdSdk::_scriptingDefineSymbols>();
}
// Only the concrete packages are registered, each as a type of its own; their shared base is not.
REGISTER_TYPE(IronSourceAdSdk);
REGISTER_TYPE(MaxAdSdk);
REGISTER_TYPE(NoOpAdSdk);

void GameCustomFeatureConfig::Describe(TypeBuilder<GameCustomFeatureConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&GameCustomFeatureConfig::CustomFeatures>();
}
REGISTER_TYPE(GameCustomFeatureConfig);

void SDKInfoSO::Describe(TypeBuilder<SDKInfoSO>& t) {
    using S = SDKInfoSO;
    t.Base<SettingsAsset>();
    t.Fields<&S::AndroidAPI, &S::FirebaseSDKVersion, &S::MaxSDKVersion, &S::IronSourceSDKVersion,
             &S::AdQualitySDKVersion>();
}
REGISTER_TYPE(SDKInfoSO);

}  // namespace config
