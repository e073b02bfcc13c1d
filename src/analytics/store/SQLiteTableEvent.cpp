/*
 * Stores analytics events as rows. Insert wraps the name and parameters in an action and puts it
 * into the queue; the table is touched only when the action's DoAction runs. An organised event
 * goes to a table of its own name with one column for each field, and a single event of another
 * name goes to OtherEvents as JSON. Both ways drop blacklisted names and create the table before
 * they insert.
 */
#include "analytics/store/SQLiteTableEvent.h"

#include "analytics/store/SQLiteService.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"

namespace analytics {

namespace {

// The type is put behind each name: for a column song_id, "" gives "song_id" for the INSERT and "
// TEXT" gives "song_id TEXT" for the CREATE.
std::string EntityColumns(std::string_view type) {
    std::vector<std::string> names;
    for (const auto& column : BaseEventEntity::columns) names.push_back(std::string(column.name).append(type));
    return Join(names, ", ");
}

}  // namespace

void SQLiteTableEvent::Insert(const std::string& eventName) {
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<EventDBAction>(eventName, Json()));
}

void SQLiteTableEvent::Insert(const std::string& eventName, const Dictionary<std::string, Value>& param) {
    auto copy = Json::Object();
    // The values are turned into JSON on the calling thread, so the action holds its own data and
    // does not need the dictionary later. A value without content becomes a JSON null.
    for (const auto& [key, value] : param) copy.Set(key, value ? ToJson(*value.ValueKind(), value.Data()) : Json());
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<EventDBAction>(eventName, std::move(copy)));
}

bool SQLiteTableEvent::IsInBlacklist(std::string_view name) {
    static constexpr std::string_view blacklist[] = {
        "Open_scene",
        "event_device_system_info",
        "Guest_user",
        "Wifi_User",
        "get_midi_start",
        "get_midi_success_lyk",
        "parse_midi_start",
        "parse_midi_success",
        "get_midi_success_s3",
        "get_mp3_start",
        "get_mp3_success_lyk",
        "content_playback_session_start",
        "content_playback_session_end",
    };
    return std::ranges::count(blacklist, name) > 0;
}

void SQLiteTableEvent::EventDBAction::DoAction() {
    const auto paramsJson = ParamsDictToJson(param);
    if (!BaseEventEntity::IsOrganizedEvent(eventName)) return InsertIntoOtherEvents({eventName, paramsJson});
    InsertIntoEventEntityTable(eventName, {BaseEventEntity::FromJson(eventName, paramsJson)});
}

void SQLiteTableEvent::EventMultiParamsDBAction::DoAction() {
    // A batch of another name is dropped, not sent to OtherEvents as a single event would be.
    if (!BaseEventEntity::IsOrganizedEvent(eventName)) return;
    std::vector<std::shared_ptr<BaseEventEntity>> entities;
    // All entities are built before the first statement, so if one throws, nothing of the batch
    // has been written.
    for (const auto& row : param) entities.push_back(BaseEventEntity::FromJson(eventName, ParamsDictToJson(row)));
    InsertIntoEventEntityTable(eventName, entities);
}

// Typographic quotes are made plain here, where they can still be escaped: one broken text in the table would fail
// every query that uses json_extract.
std::string SQLiteTableEvent::ParamsDictToJson(const Json& param) {
    if (param.IsNull()) return "";
    // A curly-quoted moon inside a value becomes \"moon\", which is still valid JSON.
    return Replace(Replace(param.Write(), "\u201C", "\\\""), "\u201D", "\\\"");
}

void SQLiteTableEvent::InsertIntoOtherEvents(const OtherEventEntity& entity) {
    if (IsInBlacklist(entity.name)) return;
    CheckCreateTableEvents(TABLE_OTHER_EVENTS);
    // The id and the time are left out, so the table's defaults fill them in.
    SQLiteService::ExecuteNonQuery("INSERT INTO OtherEvents ( name, paramsJson ) VALUES ( ?, ? )",
                                   SQLiteService::Values{entity.name, entity.paramsJson});
}

// The name is one of the organised events, never a text from outside.
void SQLiteTableEvent::InsertIntoEventEntityTable(const std::string& eventName,
                                                  const std::vector<std::shared_ptr<BaseEventEntity>>& entities) {
    if (IsInBlacklist(eventName) || entities.empty()) return;
    CheckCreateTableEvents(eventName);
    constexpr std::size_t RowsAtOnce = 120;  // older versions of SQLite bind at most 999 values
    // Each row binds 8 values, so 120 rows make 960, below the limit. 250 entities give statements
    // of 120, 120 and 10 rows.
    for (std::size_t first = 0; first < entities.size(); first += RowsAtOnce) {
        auto statement = "INSERT INTO " + eventName + " ( " + EntityColumns("") + " ) VALUES ";
        SQLiteService::Values values;
        for (auto row = first; row < std::min(first + RowsAtOnce, entities.size()); ++row) {
            // The number of question marks must match BaseEventEntity::columns; with a new column
            // both have to change.
            statement.append(row == first ? "" : ", ").append("( ?, ?, ?, ?, ?, ?, ?, ? )");
            for (const auto& column : BaseEventEntity::columns) values.emplace_back((*entities[row]).*column.field);
        }
        SQLiteService::ExecuteNonQuery(statement, values);
    }
}

void SQLiteTableEvent::CheckCreateTableEvents(const std::string& tableName) {
    const auto columns = tableName == TABLE_OTHER_EVENTS
                             ? "name TEXT, paramsJson TEXT, utcDateTime DATETIME DEFAULT CURRENT_TIMESTAMP"
                             : "utcDateTime DATETIME DEFAULT CURRENT_TIMESTAMP, " + EntityColumns(" TEXT");
    // Runs before every insert and does nothing if the table exists. A table already on a device
    // therefore does not get columns that are added later.
    SQLiteService::ExecuteNonQuery("CREATE TABLE IF NOT EXISTS " + tableName + " ( id INTEGER PRIMARY KEY, " + columns +
                                   " )");
}

}  // namespace analytics
