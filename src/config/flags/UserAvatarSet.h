#pragma once
#include "config/Room.h"

namespace config {

// A family of pictures that players choose themselves from.
enum class UserAvatarSet { Default = 1, DozuvEdo = 5, ZOD = 6, Roblox = 8, ZOD_CHIBI = 60 };
void Describe(EnumBuilder<UserAvatarSet>& e);

}  // namespace config
