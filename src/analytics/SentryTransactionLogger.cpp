#include "analytics/SentryTransactionLogger.h"

#include "analytics/SentrySDKHelper.h"
#include "engine/data/Settings.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Device.h"

namespace analytics {

void SentryTransactionLogger::LogFunnelStep(const std::string& funnelName, const std::string& stepName) {
    const auto key = funnelName + ":" + stepName;
    if (!SentrySDKHelper::IsEnabled() || !Emitted->insert(key).second) return;
    Guarded([&] {
        auto& service = CrashReports::Current();
        if (service.User().empty()) service.SetUser(Device().id);
        CrashTrace trace;
        trace.name = "funnel:" + key;
        trace.operation = "funnel.step";
        trace.tags = {{"funnel.name", funnelName}, {"funnel.step", stepName}};
        service.SendTrace(trace);
    });
}

void SentryTransactionLogger::TryLogTutorialFirstOpened() {
    if (IsGameFirstOpened()) LogFunnelStep("tutorial", "first_open");
}

bool SentryTransactionLogger::IsGameFirstOpened() {
    if (Settings::Has(FIRST_OPEN_SENT_PLAYER_PREFS_KEY)) return false;
    Settings::SetInt(FIRST_OPEN_SENT_PLAYER_PREFS_KEY, 1);
    Settings::Flush();
    return true;
}

}  // namespace analytics
