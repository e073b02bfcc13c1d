// Which of the optional effects this build contains and has switched on. The start takes their feature flags once;
// until then none is on, and later changes of the flags do not count. Reached as Singleton::OffloadFeaturesManager.
#pragma once
#include "app/OffloadFeatureType.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"

namespace app {

class OffloadFeaturesInclusionSettings : public SettingsAsset {
public:
    // It needs its template here, and to be true in the inclusion table of GameInfo.
    bool IsIncluded(OffloadFeatureType type) const;

    Dictionary<OffloadFeatureType, std::string> offloadFeatureReferences;

    static void Describe(TypeBuilder<OffloadFeaturesInclusionSettings>& t);
};

class OffloadFeaturesManager : public Component {
public:
    void FetchFeaturesEnableStatus();
    bool IsIncludedAndEnabled(OffloadFeatureType featureType) const;

    Asset<OffloadFeaturesInclusionSettings> _inclusionSettings;

    static void Describe(TypeBuilder<OffloadFeaturesManager>& t);

private:
    Dictionary<OffloadFeatureType, bool> _featuresEnableStatusInConfig;
    std::set<OffloadFeatureType> _nonConfigurableFeatures;  // those without a flag; this build has none
};

}  // namespace app
