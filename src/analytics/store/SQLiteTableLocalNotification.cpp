/*
 * Puts notification rows into the local database and reads back those not yet reported. A write
 * becomes an action on the shared queue, which makes the table if needed and then writes the row.
 * Reading bypasses the queue, so a row that still waits there is missing from the result.
 */
#include "analytics/store/SQLiteTableLocalNotification.h"

#include "analytics/store/SQLiteService.h"

namespace analytics {

struct SQLiteTableLocalNotification::LocalNotificationDBAction : DBAction {
    explicit LocalNotificationDBAction(LocalNotificationEntity entity) : localNotifEntity(std::move(entity)) {}
    void DoAction() override { InsertOrReplace(localNotifEntity); }

    // A copy of its own, so the caller's entity may change or go before the queue gets to it.
    LocalNotificationEntity localNotifEntity;
};

void SQLiteTableLocalNotification::InsertOrUpdateIfExist(const LocalNotificationEntity& entity) {
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<LocalNotificationDBAction>(entity));
}

void SQLiteTableLocalNotification::InsertOrReplace(const LocalNotificationEntity& entity) {
    SQLiteService::ExecuteNonQuery(
        "CREATE TABLE IF NOT EXISTS LocalNotification ( id INTEGER PRIMARY KEY, notificationId TEXT, clonedId INTEGER, "
        "expectedShowTimeUnix INTEGER, scheduleTimeUnix INTEGER, receiveTimeUnix INTEGER, eventLogged BOOLEAN )");
    // The inner SELECT yields the id of the row with this notificationId and expected time, so
    // REPLACE overwrites that row. Without a match it yields NULL, and SQLite assigns a new id.
    // Both keys are therefore bound twice: eight values for eight marks, in this order.
    SQLiteService::ExecuteNonQuery(
        "INSERT OR REPLACE INTO LocalNotification ( id, notificationId, clonedId, expectedShowTimeUnix, "
        "scheduleTimeUnix, receiveTimeUnix, eventLogged ) VALUES ( "
        "(SELECT id FROM LocalNotification WHERE notificationId = ? AND expectedShowTimeUnix = ? ), ?, ?, ?, ?, ?, ? )",
        SQLiteService::Values{entity.notificationId, entity.expectedShowTimeUnix, entity.notificationId,
                              entity.clonedId, entity.expectedShowTimeUnix, entity.scheduleTimeUnix,
                              entity.receiveTimeUnix, entity.eventLogged});
}

std::vector<LocalNotificationEntity> SQLiteTableLocalNotification::GetAllUnloggedNotification() {
    const auto found = SQLiteService::ExecuteQuery("SELECT * FROM LocalNotification WHERE eventLogged = FALSE");
    std::vector<LocalNotificationEntity> entities;
    // Columns are read by their position in CREATE TABLE; 0 is the id, which the entity does not
    // carry.
    for (int row = 0; row < std::ssize(found.rows); ++row)
        entities.push_back({found.GetValueInRow(row, 1), found.GetIntValueInRow(row, 2),
                            found.GetLongValueInRow(row, 3), found.GetLongValueInRow(row, 4),
                            found.GetLongValueInRow(row, 5), found.GetBoolValueInRow(row, 6)});
    return entities;
}

}  // namespace analytics
