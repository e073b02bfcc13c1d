// The player's level and the experience that raises it. Found in the container; absent until the level journey is on,
// when the profile's own level counts.
#pragma once
#include "player/Room.h"

namespace player {

class IPlayerLevelService {
public:
    virtual ~IPlayerLevelService() = default;
    virtual int GetPlayerLevel() = 0;
    virtual uint32_t GetCurrentExp() = 0;  // inside the level
    virtual uint32_t GetAccumulatedExp() = 0;
    virtual uint32_t GetNextLevelExpThreshhold() = 0;
    virtual uint32_t GetLevelExpThreshhold(int level) = 0;
    virtual void AddExp(uint32_t exp) = 0;
};

}  // namespace player
