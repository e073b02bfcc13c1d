/*
 * Works out the multiplier from the number stored in the profile, the cap from remote config and
 * the boosts; without the feature it stays at 1.
 */
#include "config/MultiplierSystem.h"

#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace config {

bool MultiplierSystem::IsUsingMultiplier() const {
    return ABTestManager::Instance()->ABTestNextEvolution().isUsingMultiplier;
}

int MultiplierSystem::MaxCap() const {
    const int most = ConfigManager::Instance()->configsFrb->maxMultiplier;
    // A cap of 0 counts as not set and gives 20.
    return most == 0 ? 20 : most;
}

int MultiplierSystem::CurrentMultiplier() const {
    if (!IsUsingMultiplier()) return 1;
    const auto profiles = player::PlayerDataService::Instance();
    auto& multiplier = profiles->GetPlayerData()->multiplier;
    // A stored 0 means that no multiplier has been set yet; the reference writes the 1 into the
    // profile itself.
    if (multiplier == 0) {
        multiplier = 1;
        profiles->ForceSave(true);
    }
    return std::min(multiplier, MaxCap());
}

int MultiplierSystem::TotalMultiplier() const {
    if (!IsUsingMultiplier() || player::GlobalService::Instance()->CurrentSongPlayType == "battle_mode") return 1;
    const bool isBoosted = player::PlayerDataService::Instance()->GetPlayerData()->Inventory()->infMultiplier > 0;
    // Boosts come on top of the cap: 20 of at most 20, with infMultiplier above 0, gives 21 plus
    // BoostedMultiplier.
    return CurrentMultiplier() + BoostedMultiplier + (isBoosted ? 1 : 0);
}

void MultiplierSystem::IncreaseMultiplier() {
    auto& multiplier = player::PlayerDataService::Instance()->GetPlayerData()->multiplier;
    multiplier = std::min(multiplier + 1, MaxCap());
}

void MultiplierSystem::Describe(TypeBuilder<MultiplierSystem>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(MultiplierSystem);

}  // namespace config
