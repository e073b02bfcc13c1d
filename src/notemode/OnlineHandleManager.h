// Runs a song inside a battle room.
// Stub: there are no battles.
#pragma once
#include "engine/base/Static.h"
#include "notemode/Room.h"

namespace notemode {

class OnlineHandleManager {
public:
    static inline Static<bool> isWinning{false};
};

}  // namespace notemode
