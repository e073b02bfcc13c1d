#include "app/registry/OffloadFeaturesManager.h"

namespace app {

void OffloadFeaturesManager::Describe(TypeBuilder<OffloadFeaturesManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(OffloadFeaturesManager);

}  // namespace app
