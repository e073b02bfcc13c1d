/*
 * Runs SQL on the local database file and turns failures into log lines and empty answers. Queries
 * and commands both go through WithConnection, which opens a connection for the statement, or
 * takes the shared one if the thread is inside WriteTogether and the statement may write. The path
 * is shared by all threads under pathLock and has to be set before a statement can work. A count
 * of running queries lets a writer wait for the readers.
 */
#include "analytics/store/SQLiteService.h"

#include <atomic>
#include <mutex>

#include "analytics/store/EventEntities.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "analytics/store/SQLiteTableLocalNotification.h"
#include "app/MainThread.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/data/Database.h"
#include "engine/data/Files.h"

namespace analytics {

namespace {

std::mutex pathLock;
Static<std::string> databasePath;
std::atomic<int> runningQueries;
// While a thread writes together: the connection, from the first write on.
thread_local std::unique_ptr<Database>* together = nullptr;

constexpr Database::Options Guarding{.isReadOnly = true, .busySeconds = 0.5, .timeLimit = 0.5};

// The game makes the file and each table with the first row, and asks about them before.
bool IsBeforeFirstRow(std::string_view failure) {
    // What follows this prefix in SQLite's message is the table's name. "no such table:
    // song_start" is passed over in silence, while the misspelt "song_strat" is logged. An empty
    // path is no excuse either, so a query made too early is logged as well.
    constexpr std::string_view missing = "no such table: ";
    const auto path = SQLiteService::DBConnectionString();
    if (!path.empty() && !Files::Exists(path)) return true;
    if (!failure.starts_with(missing)) return false;
    const auto table = failure.substr(missing.size());
    return BaseEventEntity::IsOrganizedEvent(table) || table == SQLiteTableEvent::TABLE_OTHER_EVENTS ||
           table == SQLiteTableLocalNotification::TABLE_NAME;
}

Database& Together() {
    if (!*together) {
        auto connection = std::make_unique<Database>(SQLiteService::DBConnectionString());
        // Takes the write lock at once. The connection is kept only after this has worked, so
        // after a failure the next write tries again from the start.
        connection->Run("BEGIN IMMEDIATE");
        *together = std::move(connection);
    }
    return **together;
}

template <class Work>
void WithConnection(std::string_view operation, const Database::Options& options, Work work) {
    try {
        // A read-only query gets its own connection even inside WriteTogether, so it does not see
        // rows that are not yet committed.
        if (together && !options.isReadOnly) return work(Together());
        Database connection(SQLiteService::DBConnectionString(), options);
        work(connection);
    } catch (const std::exception& failure) {
        if (options.isReadOnly && IsBeforeFirstRow(failure.what())) return;
        SQLiteService::LogError(std::string("SQLiteService ").append(operation).append(" error: ") + failure.what());
    }
}

SQLiteService::Values CleanValues(SQLiteService::Values values) {
    for (auto& value : values)
        if (value.IsText()) value = SQLiteService::CleanUpQueryString(value.TextView());
    return values;
}

SQLiteResult RunQuery(std::string_view operation, const Database::Options& options, const std::string& query,
                      const SQLiteService::Values& values) {
    SQLiteResult result;
    ++runningQueries;
    WithConnection(operation, options, [&](Database& connection) {
        result.ConvertFrom(connection.Query(SQLiteService::CleanUpQueryString(query), CleanValues(values)));
    });
    --runningQueries;
    runningQueries.notify_all();
    return result;
}

// The result stays without a value if the statement throws, which tells a failure from a command
// that changed 0 rows.
std::optional<int> RunCommand(std::string_view operation, const std::string& cmd, const SQLiteService::Values& values) {
    std::optional<int> changed;
    WithConnection(operation, {}, [&](Database& connection) {
        changed = connection.Run(SQLiteService::CleanUpQueryString(cmd), CleanValues(values));
    });
    return changed;
}

// With what a loss of power has left of the file, all statements of this run and the next ones would fail. Connected
// for writing, as what a killed game has begun is taken back first.
void PutAsideIfDamaged(const std::string& path) {
    if (!Files::Exists(path)) return;
    try {
        // Opening alone does not read the file, so damage shows only with a query.
        Database(path, {.busySeconds = 0.5}).Query("SELECT count(*) FROM sqlite_master");
    } catch (const DatabaseError& failure) {
        const std::string_view problem = failure.what();
        // Other failures, such as a file that is locked for longer than the wait, must not cost
        // the player the data.
        if (problem.find("not a database") == problem.npos && problem.find("malformed") == problem.npos) return;
        Log::Error(Format("SQLiteService: {0} begins anew: {1}", path, problem));
        Files::Move(path, path + ".damaged", true);
        Files::Delete(path + "-journal");  // it would be played into the new file
    }
}

}  // namespace

void SQLiteService::SetDatabasePathNative() {
    if (!DBConnectionString().empty()) return;
    app::MainThread::Do([] {
        Files::MakeFolder(Files::Persistent());
        const auto path = Files::Persistent(DATABASE_NAME);
        PutAsideIfDamaged(path);
        const std::lock_guard guard(pathLock);
        // The path is set last: until then no statement can open the file that may have to be
        // moved away.
        databasePath = path;
    });
}

std::string SQLiteService::DBConnectionString() {
    const std::lock_guard guard(pathLock);
    return *databasePath;
}

SQLiteResult SQLiteService::ExecuteQuery(const std::string& query, const Values& values) {
    return RunQuery("ExecuteQuery1", Guarding, query, values);
}

void SQLiteService::ExecuteQuery(const std::string& query, const Callback<SQLiteResult>& callback,
                                 const Values& values) {
    callback(RunQuery("ExecuteQuery2", Guarding, query, values));
}

SQLiteResult SQLiteService::ExecuteWritableQuery(const std::string& query) {
    return RunQuery("ExecuteQuery2", {}, query, {});
}

int SQLiteService::ExecuteNonQuery(const std::string& cmd, const Values& values) {
    return RunCommand("ExecuteNonQuery1", cmd, values).value_or(0);
}

void SQLiteService::ExecuteNonQuery(const std::string& cmd, const Callback<int>& callback, const Values& values) {
    callback(RunCommand("ExecuteNonQuery2", cmd, values).value_or(0));
}

std::optional<int> SQLiteService::TryNonQuery(const std::string& cmd) {
    return RunCommand("ExecuteNonQuery1", cmd, {});
}

// SQLite refuses VACUUM inside a transaction, so this must not be called within WriteTogether.
void SQLiteService::Vacuum() { ExecuteNonQuery("VACUUM;"); }

std::string SQLiteService::CleanUpQueryString(std::string_view query) {
    // Quotes inside a literal change too and may end it early, so a text with an apostrophe is
    // better bound to a "?".
    const auto single = Replace(Replace(query, "\u2018", "'"), "\u2019", "'");
    return Replace(Replace(single, "\u201C", "\""), "\u201D", "\"");
}

void SQLiteService::LogError(std::string text) {
    app::MainThread::Do([text = std::move(text)] { Log::Error(text); });
}

// The connection lives on this stack frame, and together points to it only until the end of the
// call. Calls must not be nested, as the inner one would clear the pointer for the outer one.
void SQLiteService::WriteTogether(const std::function<void()>& writes) {
    std::unique_ptr<Database> connection;
    together = &connection;
    Guarded(writes);
    // Without a write there is no connection and nothing to commit. The pointer must still be set
    // here, as WithConnection finds the open transaction through it.
    if (connection) WithConnection("WriteTogether", {}, [](Database& open) { open.Run("COMMIT"); });
    together = nullptr;
}

void SQLiteService::LetQueriesPass() {
    // Each wait ends when the count differs from the value just read. With two queries running it
    // wakes at 1, waits again, and returns at 0.
    for (int running; (running = runningQueries) != 0;) runningQueries.wait(running);
}

}  // namespace analytics
