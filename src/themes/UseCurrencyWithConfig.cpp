/*
 * Switches its targets off, at start or on Refresh, when the player's test option is 0 or more or
 * the default config removes currency for all.
 */
#include "themes/UseCurrencyWithConfig.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"

namespace themes {

REGISTER_COMPONENT(UseCurrencyWithConfig);

namespace {

int TestOption() { return config::AbtestController::Instance()->GetOptionAb(config::ABName::AB_REMOVE_ALL_CURRENCY); }

bool IsRemovedForAll() {
    // Settings or a default config that aren't there yet count as not removed.
    const auto& settings = config::ConfigManager::Instance()->configsFrb;
    return settings && settings->defaultConfig && settings->defaultConfig->removeAllCurrency;
}

}  // namespace

void UseCurrencyWithConfig::Describe(TypeBuilder<UseCurrencyWithConfig>& t) {
    t.Base<Component>();
    t.Fields<&UseCurrencyWithConfig::refreshOnStart, &UseCurrencyWithConfig::targets>();
}

bool UseCurrencyWithConfig::IsRemoveCurrency() {
    // The first option read is kept even if negative; the config's flag is asked anew each time.
    if (!*option) *option = TestOption();
    return **option >= 0 || IsRemovedForAll();
}

// Reads the option afresh, unlike IsRemoveCurrency.
void UseCurrencyWithConfig::Refresh() {
    if (TestOption() >= 0 || IsRemovedForAll()) SetActiveAllTargets(false);
}

void UseCurrencyWithConfig::SetActiveAllTargets(bool active) {
    for (const auto& target : targets)
        if (target) target->SetActive(active);
}

void UseCurrencyWithConfig::OnStart() {
    if (refreshOnStart) Refresh();
}

}  // namespace themes
