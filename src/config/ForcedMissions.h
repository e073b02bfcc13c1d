// Missions are off, whatever the A/B tests say. Developers and tests switch them on here, for one run of the game.
#pragma once
#include "config/Room.h"
#include "engine/base/Static.h"

namespace config {

inline Static<bool> areMissionsForced{false};

}  // namespace config
