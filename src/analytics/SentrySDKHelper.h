// Reports of crashes, and of how far new players come in the tutorial.
// Stub: nothing is reported.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class SentrySDKHelper {
public:
    static void Initialize() {}
    static bool IsEnabled() { return false; }
};

class SentryTransactionLogger {
public:
    static void LogFunnelStep(const std::string&, const std::string&) {}
    static void TryLogTutorialFirstOpened() {}
    static bool IsGameFirstOpened() { return false; }
};

}  // namespace analytics
