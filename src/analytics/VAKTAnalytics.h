// Counts what a player does, for the model that chooses the buttons of his result screen.
// Stub: nothing is counted.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Value.h"

namespace analytics {

class VAKTAnalytics {
public:
    static void CountEvent(const std::string&, const Dictionary<std::string, Value>&) {}
    static void SetBattleModePlay() {}
    static void SetLeadboardSong_click() {}
};

}  // namespace analytics
