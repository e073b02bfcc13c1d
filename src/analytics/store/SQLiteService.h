// The local database, "KX_DB" in the save folder: the events of this device, which popups and parties ask about in SQL.
//
//     const int starts = SQLiteService::ExecuteQuery("SELECT count(*) FROM song_start").GetIntValueInRow(0, 0);
//
// A statement has a connection of its own and runs on the calling thread, whichever that is. Nothing throws: a
// failure is logged and gives no rows, or 0. A table is missing until its first row: a query on one of the game's own
// then fails too, but without a word. Writes of the running game belong in the queue, SQLiteDBActionCoroutine.
#pragma once
#include "analytics/store/SQLiteResult.h"
#include "engine/base/Event.h"
#include "engine/data/Json.h"

namespace analytics {

class SQLiteService {
public:
    static constexpr const char* DATABASE_NAME = "KX_DB";
    using Values = std::vector<Json>;  // for the "?" of a statement, in order

    // Called once by the start. The path holds from the next posted actions on; statements before that fail.
    static void SetDatabasePathNative();
    static std::string DBConnectionString();

    // The text may come from remote config: it is one statement, only reads, opens no other file, and is given up
    // after half a second. Callbacks are called before the call returns, also after a failure.
    static SQLiteResult ExecuteQuery(const std::string& query, const Values& values = {});
    static void ExecuteQuery(const std::string& query, const Callback<SQLiteResult>& callback,
                             const Values& values = {});
    // Without any of these limits: only for what a developer has typed.
    static SQLiteResult ExecuteWritableQuery(const std::string& query);

    // Gives the number of rows changed.
    static int ExecuteNonQuery(const std::string& cmd, const Values& values = {});
    static void ExecuteNonQuery(const std::string& cmd, const Callback<int>& callback, const Values& values = {});
    static std::optional<int> TryNonQuery(const std::string& cmd);  // none after a failure
    static void Vacuum();

    // Makes typographic quotes plain, as phones and editors put them in. Statements and bound texts pass through it.
    static std::string CleanUpQueryString(std::string_view query);
    static void LogError(std::string text);

    // The writes that this thread makes meanwhile are one transaction: a slow disk takes its time for each.
    static void WriteTogether(const std::function<void()>& writes);
    // For whoever writes again and again: returns when no query is running, so that none waits for all of them.
    static void LetQueriesPass();
};

}  // namespace analytics
