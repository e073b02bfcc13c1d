// Which of the optional effects this build contains and has switched on. Until they exist, none.
#pragma once
#include "app/OffloadFeatureType.h"
#include "engine/scene/Component.h"

namespace app {

class OffloadFeaturesManager : public Component {
public:
    void FetchFeaturesEnableStatus() {}
    bool IsIncludedAndEnabled(OffloadFeatureType) const { return false; }
    static void Describe(TypeBuilder<OffloadFeaturesManager>& t);
};

}  // namespace app
