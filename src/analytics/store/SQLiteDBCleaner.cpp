/*
 * Shrinks the local database file once it has reached the size set by remote config. CheckCleanDB
 * measures the file, runs the chosen clean-up, compacts the file if rows went, and logs the sizes
 * before and after. When the check says no, nothing is deleted or logged.
 */
#include "analytics/store/SQLiteDBCleaner.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/store/SQLiteService.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ServiceConfig.h"
#include "engine/data/Files.h"

namespace analytics {

namespace {

// Null for a name that is not known.
const char* CleanUpStatement(std::string_view name) {
    if (name == "old_other_events") return "DELETE FROM OtherEvents WHERE utcDateTime < datetime('now', '-90 days')";
    if (name == "all_other_events") return "DELETE FROM OtherEvents";
    return nullptr;
}

}  // namespace

void SQLiteDBCleaner::CheckCleanDB() {
    const auto config = InitializeConfig();
    const auto sizeBefore = GetDBFileSizeInKB();
    if (!CheckIfCleanable(sizeBefore, config)) return;
    // CheckIfCleanable has already ruled out a null statement. A clean-up that finds no row to
    // delete is logged as "fail".
    const bool hasDeleted = SQLiteService::ExecuteNonQuery(CleanUpStatement(config.handleQuery)) > 0;
    // SQLite normally keeps the pages of deleted rows in the file for reuse. VACUUM gives them
    // back, so the second size has to be taken after it.
    if (hasDeleted) SQLiteService::Vacuum();
    LogCheckCleanDBDone(hasDeleted ? "success" : "fail", sizeBefore, GetDBFileSizeInKB());
}

config::SQLiteDBCleanConfig SQLiteDBCleaner::InitializeConfig() {
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    return remote && remote->sqliteDBCleanConfig ? *remote->sqliteDBCleanConfig : config::SQLiteDBCleanConfig();
}

std::int64_t SQLiteDBCleaner::GetDBFileSizeInKB() {
    const auto file = Files::Info(Files::Persistent(SQLiteService::DATABASE_NAME));
    return file.exists ? file.size / 1024 : -1;
}

bool SQLiteDBCleaner::CheckIfCleanable(std::int64_t size, const config::SQLiteDBCleanConfig& config) {
    // A limit below 1 switches cleaning off, and the -1 of a missing file reaches no limit. With
    // 20480, a file of 20479 KB is left alone and one of 20480 KB is cleaned.
    return config.sizeExceedKB >= 1 && size >= config.sizeExceedKB && CleanUpStatement(config.handleQuery);
}

void SQLiteDBCleaner::LogCheckCleanDBDone(const std::string& result, std::int64_t sizeBefore, std::int64_t sizeAfter) {
    // The stored count is the number for the next event: the first one sends 1 and stores 2.
    const int count = AnalyticsHelper::GetAccumulatedCount(EVENT_CHECK_CLEAN_SQLITE_DONE, 1);
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        EVENT_CHECK_CLEAN_SQLITE_DONE,
        AnalyticsHelper::List{PARAM_RESULT, result, PARAM_SIZE_KB_BEFORE, sizeBefore, PARAM_SIZE_KB_AFTER, sizeAfter,
                              "accumulated_count", count});
    AnalyticsHelper::SetAccummulatedCount(EVENT_CHECK_CLEAN_SQLITE_DONE, count + 1);
}

}  // namespace analytics
