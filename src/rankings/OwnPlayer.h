// The player himself, as the rankings of songs, friends and tournaments ask for him.
#pragma once
#include "rankings/Room.h"

namespace player {
class PlayerDataModel;
}

namespace rankings {

player::PlayerDataModel& OwnProfile();
bool IsOwnSocialId(const std::string& id);
int OwnLevel();  // as the boards show it
std::string OwnCountry();
int OwnMultiplier();
bool IsMultiplierUsed();
bool AreLevelsShown();

}  // namespace rankings
