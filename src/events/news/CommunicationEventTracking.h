// What analytics learn of news and notifications.
// Stub: only that a notification has opened the game.
#pragma once
#include "analytics/AnalyticsHelper.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "events/Room.h"

namespace events {

class CommunicationEventTracking {
public:
    static void LogNotificationOpen(const std::string& notificationId, const std::string& action) {
        using analytics::AnalyticsHelper;
        if (IsBlank(notificationId)) return;
        const int count = AnalyticsHelper::GetAccumulatedCount("ln_open", 1);
        Settings::SetInt("accumulated_count_ln_open", count + 1);
        AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
            "ln_open", AnalyticsHelper::List{"id", notificationId, "action", action, "accumulated_count", count});
    }
};

}  // namespace events
