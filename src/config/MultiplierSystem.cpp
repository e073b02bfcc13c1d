#include "config/MultiplierSystem.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"

namespace config {

int MultiplierSystem::MaxCap() const {
    const int most = ConfigManager::Instance()->configsFrb->maxMultiplier;
    return most == 0 ? 20 : most;
}

void MultiplierSystem::Describe(TypeBuilder<MultiplierSystem>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(MultiplierSystem);

}  // namespace config
