// Sends the player's scores to the leaderboards.
// Stub: there are no leaderboards, and nothing is sent.
#pragma once
#include "rankings/Room.h"

namespace rankings {

class LeaderboardServices {
public:
    static void StartLeaderboardSync() {}
    static void RetryFailedLeaderboardSync() {}
};

}  // namespace rankings
