// What analytics learn of the setting of the perfect line.
#pragma once
#include "ui/home/Room.h"

namespace home {

class PerfectAreaEventTracking {
public:
    enum class Mode { adaptive = 0, fix = 1 };
    enum class Status { setting = 0, close = 1 };

    static void LogPerfectZoneMode(Mode mode);
    static void LogChangePerfectPosClick();
    static void LogChangePerfectPosDone();
    static void LogPerfectZonePopupShown();
    static void LogPerfectZonePopupClick(Status status);
};

}  // namespace home
