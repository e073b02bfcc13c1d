// Starts the crash-reporting service while the game loads, when the feature flag Sentry is on. From then on each
// exception in the log is a fault, and each scene that loads a trace; the flag's record says which of them are sent.
#pragma once
#include "analytics/Room.h"

namespace config {
struct SentryConfig;
}
namespace engine {
struct CrashReportOptions;
}

namespace analytics {

class SentrySDKHelper {
public:
    static void Initialize();
    static bool IsEnabled();  // the service has been started
    static CrashReportOptions ConfigureSentryOptions(const config::SentryConfig& config);
};

}  // namespace analytics
