// What the level service and its rewards announce, on the bus of the game's root scope.
#pragma once
#include "engine/base/Vector.h"
#include "player/Room.h"

namespace player {

class IRewardItem;

struct AddExpSignal {
    uint32_t Exp = 0;
};

// Once for each level gained.
struct PlayerLevelChangedSignal {
    int NewLevel = 0;
    int OldLevel = 0;
};

// Once for the experience added, then once for each level gained.
struct PlayerExpChangedSignal {
    uint32_t NewExp = 0;
    uint32_t OldExp = 0;
    int OldLevel = 0;
    int NewLevel = 0;
};

// Sparks fly from there to the level bar.
struct PlayExpChangeEffectSignal {
    Vector3 StartPosition;  // in the world
};

struct JourneyGrantedRewardSignal {
    int Level = 0;  // the player's
    std::vector<Shared<IRewardItem>> RewardItems;
};

struct LevelRewardCachedSignal {};

}  // namespace player
