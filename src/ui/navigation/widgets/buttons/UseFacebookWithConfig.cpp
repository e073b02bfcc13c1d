/*
 * Each time it is enabled, switches its own object off unless the remote settings are there and
 * allow the login.
 */
#include "ui/navigation/widgets/buttons/UseFacebookWithConfig.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"

namespace navigation {

REGISTER_COMPONENT(UseFacebookWithConfig);

void UseFacebookWithConfig::OnEnable() {
    const auto settings = config::ConfigManager::Instance()->configsFrb;
    Object()->SetActive(settings && settings->useFacebookLogin());
}

}  // namespace navigation
