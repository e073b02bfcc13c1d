/*
 * Turns what happens to in-game popups and local notifications into analytics events, each built
 * as a list of alternating names and values. The public log methods pass their list to LogCounted,
 * which adds the running number of that event name and sends it. CheckLogNotificationReady starts
 * from the stored notifications instead, reports those that expired unseen and marks in the table
 * what it has dealt with, so that a later check passes over them.
 */
#include "events/news/CommunicationEventTracking.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/store/SQLiteTableLocalNotification.h"
#include "app/LogV2.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "social/notifications/NotificationsSettingHandler.h"

namespace events {

namespace {

void LogCounted(const std::string& name, analytics::AnalyticsHelper::List pairs) {
    using analytics::AnalyticsHelper;
    // The stored number belongs to the coming event and is 1 when nothing is stored. The first
    // event thus carries 1 and leaves 2 behind; two events leave 3.
    const int count = AnalyticsHelper::GetAccumulatedCount(name, 1);
    AnalyticsHelper::SetAccummulatedCount(name, count + 1);
    pairs.insert(pairs.end(), {Value(std::string("accumulated_count")), Value(count)});
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(name, pairs);
}

std::string ShowTimeOf(const analytics::LocalNotificationEntity& notification) {
    return ToText(DateTime::FromUnixMs(notification.expectedShowTimeUnix));
}

}  // namespace

void CommunicationEventTracking::LogIngamePopupReady(Text popupId) { LogCounted("igpopup_ready", {"id", popupId}); }

void CommunicationEventTracking::LogIngamePopupImpression(Text popupId, Text location) {
    LogCounted("igpopup_imp", {"id", popupId, "location", location});
}

void CommunicationEventTracking::LogIngamePopupClick(Text popupId, Text action) {
    LogCounted("igpopup_click", {"id", popupId, "action", action});
}

void CommunicationEventTracking::LogIngamePopupClose(Text popupId) { LogCounted("igpopup_close", {"id", popupId}); }

void CommunicationEventTracking::LogNotificationReceive(Text notificationId) {
    LogCounted("ln_receive", {"id", notificationId});
}

void CommunicationEventTracking::LogNotificationClick(Text notificationId) {
    LogCounted("ln_click", {"id", notificationId});
}

void CommunicationEventTracking::LogNotificationOpen(Text notificationId, Text action) {
    // A blank id leaves the count untouched as well.
    if (!IsBlank(notificationId)) LogCounted("ln_open", {"id", notificationId, "action", action});
}

void CommunicationEventTracking::LogNotificationReady(Notification notification) {
    LogCounted("ln_ready", {"id", notification.notificationId, "time", ShowTimeOf(notification)});
}

void CommunicationEventTracking::LogNotificationNotShow(Notification notification, Text reason) {
    LogCounted("ln_not_show", {"id", notification.notificationId, "time", ShowTimeOf(notification), "reason", reason});
}

void CommunicationEventTracking::CheckLogNotificationReady() {
    using Table = analytics::SQLiteTableLocalNotification;
    const bool isAllowed = social::NotificationsSettingHandler::IsNotificationOn();
    const auto now = DateTime::UtcNow().UnixMs();
    for (auto& notification : Table::GetAllUnloggedNotification()) {
        // A time still to come, or exactly now, stays unmarked for a later check.
        if (notification.expectedShowTimeUnix >= now) continue;
        const auto named = "Notification " + notification.notificationId + " - " + ShowTimeOf(notification);
        if (!isAllowed)
            app::LogV2::Log(named + ". Not logging ln_not_show. Notification is not allowed");
        else if (notification.receiveTimeUnix > 0)
            app::LogV2::Log(named + " has shown. Not logging ln_not_show");
        else
            LogNotificationNotShow(notification, "expire");
        // Set in all three cases, also when notifications are off, so turning them on later does
        // not bring up old ones as expired.
        notification.eventLogged = true;
        Table::InsertOrUpdateIfExist(notification);
    }
}

}  // namespace events
