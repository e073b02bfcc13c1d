// Measures how smoothly the game runs, and reports it.
// Stub: nothing is measured.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"

namespace analytics {

class FPSTracker {
public:
    [[clang::no_destroy]] static inline Event<const std::string&, const Dictionary<std::string, Value>&>
        logEventFunction;

    static void Init() {}
};

}  // namespace analytics
