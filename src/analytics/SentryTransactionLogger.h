// Tells the crash-reporting service how far new players come in the tutorial: each step of a funnel is a trace without
// length, at most once in a run of the program. While the service is off nothing is told, and nothing is made up for.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Static.h"

namespace analytics {

class SentryTransactionLogger {
public:
    static void LogFunnelStep(const std::string& funnelName, const std::string& stepName);
    static void TryLogTutorialFirstOpened();
    static bool IsGameFirstOpened();  // true once in an installation

private:
    static constexpr const char* FIRST_OPEN_SENT_PLAYER_PREFS_KEY = "SENTRY_FIRST_OPEN_SENT";
    static inline Static<std::set<std::string>> Emitted;
};

}  // namespace analytics
