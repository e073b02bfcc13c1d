#include "ads/AdManager.h"

namespace ads {

void AdManager::Describe(TypeBuilder<AdManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AdManager);

void AppOpenAdController::Describe(TypeBuilder<AppOpenAdController>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AppOpenAdController);

}  // namespace ads
