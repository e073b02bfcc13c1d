// Loads the sounds of tiles at which the song's mood changes, while the game starts.
// Stub: there are none, which is ready at once.
#pragma once
#include "engine/task/Task.h"
#include "gameplay/Room.h"

namespace gameplay {

class DynamicMoodchangeLoader : public Tracked {
public:
    static constexpr const char* Id = "DynamicMoodchangeLoader";

    Task<> LoadAsync() { return ReadyTask(); }
    bool IsReadyToComplete() const { return true; }
};

}  // namespace gameplay
