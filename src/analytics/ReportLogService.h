// Sends a line of text to analytics, for what developers must learn from the field.
#pragma once
#include "analytics/AnalyticsHelper.h"

namespace analytics {

class ReportLogService {
public:
    static constexpr const char* LOGNORMAL = "LogNormal";
    static constexpr const char* LOGWARNING = "LogWarning";
    static constexpr const char* LOGERROR = "LogError";
    static constexpr const char* LOGEXCEPTION = "LogException";
    static constexpr const char* MESSAGE = "Message";

    static void LogDebug(const std::string& message) {
        AnalyticsHelper::LogNormalAnalytic(LOGNORMAL, MESSAGE, message);
    }
    static void LogWarning(const std::string& message) {
        AnalyticsHelper::LogNormalAnalytic(LOGWARNING, MESSAGE, message);
    }
    static void LogError(const std::string& message) { AnalyticsHelper::LogNormalAnalytic(LOGERROR, MESSAGE, message); }
    static void LogException(const std::string& message) {
        AnalyticsHelper::LogNormalAnalytic(LOGEXCEPTION, MESSAGE, message);
    }
};

}  // namespace analytics
