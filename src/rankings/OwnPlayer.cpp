/*
 * Answers the rankings' questions about the player by asking the profile, location, multiplier and
 * config singletons anew at each call, so nothing is cached here.
 */
#include "rankings/OwnPlayer.h"

#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/device/GeoLocationManager.h"
#include "config/remote/AbTestRecords.h"
#include "player/profile/PlayerDataService.h"

namespace rankings {

// The profile must be there before this is called, as the result is dereferenced at once; OwnLevel
// and IsOwnSocialId rest on it too.
player::PlayerDataModel& OwnProfile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }
bool IsOwnSocialId(const std::string& id) { return id == OwnProfile().facebook_id; }
int OwnLevel() { return OwnProfile().Level(); }
std::string OwnCountry() { return config::GeoLocationManager::Instance()->GetCountryCode(); }
int OwnMultiplier() { return config::MultiplierSystem::Instance()->CurrentMultiplier(); }
bool IsMultiplierUsed() { return config::MultiplierSystem::Instance()->IsUsingMultiplier(); }
bool AreLevelsShown() { return !config::ConfigManager::Instance()->SongSuggestionOption().isRemoveLevel(); }

}  // namespace rankings
