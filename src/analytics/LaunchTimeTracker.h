// Tells once how long it took from the start of the program to the home screen.
// Stub: it tells nothing.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class LaunchTimeTracker {
public:
    static void LogLaunchTime() {}
};

}  // namespace analytics
