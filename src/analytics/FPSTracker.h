// Measures how smoothly the game runs, and reports it.
// Stub: nothing is measured.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class FPSTracker {
public:
    static void Init() {}
};

}  // namespace analytics
