// How many of the challenges are open: the song challenge and the weekly one.
// Stub: none.
#pragma once
#include "events/Room.h"

namespace events {

enum class EventChallengeType : int { WeeklyChallenge = 0, SongChallenge = 1 };

class EventChallengeHelper {
public:
    static int AvailableChallenge() { return 0; }
};

}  // namespace events
