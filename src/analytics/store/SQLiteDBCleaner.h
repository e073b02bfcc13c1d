// Keeps the local database from growing for ever. Remote config names a size, and one of the clean-ups that are built
// in:
//
//     "sqliteDBCleanConfig": { "sizeExceedKB": 20480, "handleQuery": "old_other_events" }
//
// "old_other_events" deletes the rows of "OtherEvents" that are older than 90 days, "all_other_events" all of them.
#pragma once
#include "analytics/Room.h"

namespace config {
struct SQLiteDBCleanConfig;
}

namespace analytics {

class SQLiteDBCleaner {
public:
    static constexpr const char* EVENT_CHECK_CLEAN_SQLITE_DONE = "check_clean_sqlite_done";
    static constexpr const char* PARAM_RESULT = "result";
    static constexpr const char* PARAM_SIZE_KB_BEFORE = "size_kb_before";
    static constexpr const char* PARAM_SIZE_KB_AFTER = "size_kb_after";

    // Called by the start; done when it returns.
    static void CheckCleanDB();
    static std::int64_t GetDBFileSizeInKB();  // -1 without a file

private:
    static config::SQLiteDBCleanConfig InitializeConfig();
    static bool CheckIfCleanable(std::int64_t size, const config::SQLiteDBCleanConfig& config);
    static void LogCheckCleanDBDone(const std::string& result, std::int64_t sizeBefore, std::int64_t sizeAfter);
};

}  // namespace analytics
