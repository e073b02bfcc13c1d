/*
 * Stands between the game's notification records and the platform. NotificationManager skips
 * records whose time has passed, passes the others to its back end and then notes them in the
 * database. The whole record travels with the notification as its data; if that notification opens
 * the game, CorvellePushAction raises the data to the listeners of OpenFromPushCallBack. The
 * channel has to be registered through InitialLocalNotification before anything is scheduled on
 * it.
 */
#include "social/notifications/NotificationManager.h"

#include "analytics/store/SQLiteTableLocalNotification.h"
#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/LocalNotifications.h"

namespace social {

REGISTER_COMPONENT(CorvellePushAction);

namespace {

void LogBackEnd(const std::string& line) {
    if (*NotificationLog::isEnabled) app::LogV2::Log(line);
}

}  // namespace

// ---- the back ends

void NotificationForAndroid::InitialLocalNotification() {
    // RegisterNotification names this same channel; newer Android versions do not show a
    // notification whose channel does not exist.
    constexpr auto name = CorNotificationData::NOTIFICATION_CHANNEL;
    LocalNotifications::Current().RegisterChannel(
        {.id = name, .name = name, .description = name, .importance = NotificationChannel::Importance::High});
}

void NotificationForAndroid::RegisterNotification(const CorNotificationData& record) {
    // A repeating notification first appears one interval from now, whatever its fireTime says:
    // with an interval of a day, one registered on Monday at 18:00 appears on Tuesday at 18:00.
    // Others use fireTime as a time on the device's clock.
    const auto time = record.repeatInterval == Span() ? record.fireTime.As(DateTime::Kind::Local)
                                                      : DateTime::Now() + record.repeatInterval;
    LocalNotifications::Current().Schedule({.id = record.id,
                                            .channel = CorNotificationData::NOTIFICATION_CHANNEL,
                                            .title = Localization::Get(record.title),
                                            .text = Localization::Get(record.content),
                                            .data = WriteRecord(record),
                                            .fireTime = time,
                                            .repeatInterval = record.repeatInterval});
    LogBackEnd("RegisterNotification " + ToText(time));
}

void NotificationForAndroid::CancelNotification(int notificationId) {
    LocalNotifications::Current().Cancel(notificationId);
    LogBackEnd("CancelNotification " + ToText(notificationId));
}

void NotificationForAndroid::ClearAllShowingNotification() {
    LocalNotifications::Current().CancelAllScheduled();
    LogBackEnd("ClearAllShowingNotification");
}

std::string NotificationForAndroid::CheckFirstTimeAppLaunch() {
    // Taken as it comes, even if empty; CheckFirstTimeAppLauchFrom decides whether it is worth
    // passing on.
    auto data = LocalNotifications::Current().OpeningData();
    LogBackEnd("CheckFirstTimeAppLaunch " + data);
    return data;
}

void NotificationForIOS::InitialLocalNotification() {
    // Set in every run, while the stored status below is written only once.
    requestedPermission = true;
    if (Settings::GetText(PUSH_PERMISSION_STATUS) == "requested") return;
    Settings::SetText(PUSH_PERMISSION_STATUS, "requested");
    Settings::Flush();
}

// ---- the manager

void NotificationManager::RegisterNotification(const CorNotificationData& record) {
    // A time equal to now counts as past. Such a record reaches neither the platform nor the
    // database.
    if (record.fireTime <= DateTime::Now()) return;
    notificationBase->RegisterNotification(record);
    StoreToDB(record);
}

void NotificationManager::StoreToDB(const CorNotificationData& record) {
    const auto expected = record.fireTime.UnixMs(), now = DateTime::UtcNow().UnixMs();
    // Analytics can't follow a record without a notification_id, so it is scheduled but not noted.
    // The times are compared here as moments in UTC, not as readings of the device's clock.
    if (IsBlank(record.notification_id) || expected < now) return;
    // The copies of one definition share its notification_id; clonedId tells them apart.
    analytics::SQLiteTableLocalNotification::InsertOrUpdateIfExist({.notificationId = record.notification_id,
                                                                    .clonedId = record.id,
                                                                    .expectedShowTimeUnix = expected,
                                                                    .scheduleTimeUnix = now});
}

void NotificationManager::CheckFirstTimeComeFrom() { CorvellePushAction::Instance()->CheckFirstTimeAppLauchFrom(); }

void CorvellePushAction::CheckFirstTimeAppLauchFrom() {
    const auto data = NotificationManager::Instance()->CheckFirstTimeAppLaunch();
    // Filters out data too short to be a record, such as an empty text or "{}": 5 characters are
    // dropped, 6 are passed on. Raise reaches only those who are listening already, so they have
    // to be added before this call.
    if (CharacterCount(data) > 5) OpenFromPushCallBack->Raise(data);
}

void CorvellePushAction::OnOpenFromNotification(const std::string& jsonData) {
    app::LogV2::Log("CorvellePushAction OnOpenFromNotification: " + jsonData);
    // No length is tested on this way; LocalPushManager's handler turns away an empty text itself.
    OpenFromPushCallBack->Raise(jsonData);
}

}  // namespace social
