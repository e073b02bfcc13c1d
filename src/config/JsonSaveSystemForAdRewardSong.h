// Songs that players of older versions unlocked by watching videos lie in a file of their own. Making one of these, as
// the session does when it begins, moves them into the profile. The file goes once the profile is on the disk; one that
// cannot be read stays where it is.
#pragma once
#include "config/Room.h"

namespace config {

class JsonSaveSystemForAdRewardSong {
public:
    JsonSaveSystemForAdRewardSong();
};

}  // namespace config
