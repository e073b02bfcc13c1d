// Where the pictures of other players come from.
#pragma once
#include "engine/draw/Sprite.h"
#include "rankings/Room.h"

namespace rankings {

// His picture at the social network. The address holds the app's token: load it by ResourceLoaderManager, which keeps
// pictures in memory only, and never log it.
std::string SocialPictureUrl(const std::string& socialId);

// By a country's code, in any letter case; none where the game has no such flag.
Asset<Sprite> PackagedFlag(const std::string& country);

}  // namespace rankings
