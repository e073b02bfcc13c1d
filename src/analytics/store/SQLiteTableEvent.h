// The way from an event to its row in the local database. MyFireBaseAnalytic hands over every event that it accepts;
// the row is written beside the game, a little later. A table is made with its first row.
//
//     song_start, ...   id, utcDateTime, and the columns of BaseEventEntity
//     OtherEvents       id, name, paramsJson, utcDateTime
#pragma once
#include "analytics/store/EventEntities.h"
#include "analytics/store/SQLiteDBActionCoroutine.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Value.h"
#include "engine/data/Json.h"

namespace analytics {

class SQLiteTableEvent {
public:
    static constexpr const char* TABLE_OTHER_EVENTS = "OtherEvents";
    static constexpr const char* COLUMN_ID = "id";
    static constexpr const char* COLUMN_NAME = "name";
    static constexpr const char* COLUMN_PARAMS_JSON = "paramsJson";
    static constexpr const char* COLUMN_UTC_DATETIME = "utcDateTime";

    static void Insert(const std::string& eventName);  // without parameters
    static void Insert(const std::string& eventName, const Dictionary<std::string, Value>& param);

    static bool IsInBlacklist(std::string_view name);

    // The actions hold their parameters as JSON objects, which share nothing with the game; null is none.
    struct EventDBAction : DBAction {
        EventDBAction(std::string eventName, Json param) : eventName(std::move(eventName)), param(std::move(param)) {}
        void DoAction() override;

        std::string eventName;
        Json param;
    };

    // Many rows of one organised event.
    struct EventMultiParamsDBAction : DBAction {
        EventMultiParamsDBAction(std::string eventName, std::vector<Json> param)
            : eventName(std::move(eventName)), param(std::move(param)) {}
        void DoAction() override;

        std::string eventName;
        std::vector<Json> param;
    };

private:
    // All on the queue's worker.
    static std::string ParamsDictToJson(const Json& param);
    static void InsertIntoOtherEvents(const OtherEventEntity& entity);
    static void InsertIntoEventEntityTable(const std::string& eventName,
                                           const std::vector<std::shared_ptr<BaseEventEntity>>& entities);
    static void CheckCreateTableEvents(const std::string& tableName);
};

}  // namespace analytics
