// The notifications that the game has scheduled, in the local database, until their tracker has reported them.
#pragma once
#include "analytics/store/SQLiteDBActionCoroutine.h"

namespace analytics {

struct LocalNotificationEntity {
    std::string notificationId;
    int clonedId = 0;  // by which the platform knows it
    // Unix milliseconds.
    std::int64_t expectedShowTimeUnix = 0;
    std::int64_t scheduleTimeUnix = 0;
    std::int64_t receiveTimeUnix = 0;  // 0: not received
    bool eventLogged = false;

    friend bool operator==(const LocalNotificationEntity&, const LocalNotificationEntity&) = default;
};

class SQLiteTableLocalNotification {
public:
    static constexpr const char* TABLE_NAME = "LocalNotification";
    static constexpr const char* COLUMN_ID = "id";
    static constexpr const char* COLUMN_NOTIFICATION_ID = "notificationId";
    static constexpr const char* COLUMN_CLONED_ID = "clonedId";
    static constexpr const char* COLUMN_EXPECTED_SHOW_TIME_UNIX = "expectedShowTimeUnix";
    static constexpr const char* COLUMN_SCHEDULE_TIME_UNIX = "scheduleTimeUnix";
    static constexpr const char* COLUMN_RECEIVE_TIME_UNIX = "receiveTimeUnix";
    static constexpr const char* COLUMN_EVENT_LOGGED = "eventLogged";

    // Queued. Replaces the row with the same notificationId and expectedShowTimeUnix.
    static void InsertOrUpdateIfExist(const LocalNotificationEntity& entity);
    // What has been written by now.
    static std::vector<LocalNotificationEntity> GetAllUnloggedNotification();

private:
    struct LocalNotificationDBAction;
    static void InsertOrReplace(const LocalNotificationEntity& entity);
};

}  // namespace analytics
