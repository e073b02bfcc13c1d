/*
 * Runs SQL text on one SQLite connection and turns its results into Json. The other calls go
 * through Query, which cuts one statement after another off the text, binds the next values to its
 * places, steps it to its end and keeps the rows. Run compares the connection's change counter
 * around that, First keeps one row, and Transaction puts a callback between statements sent by
 * Run. Result codes from preparing, binding and stepping go to Check, which throws with the
 * message the connection holds at that moment.
 */
#include "engine/data/Database.h"

#include <sqlite3.h>

#include "engine/base/DeviceClock.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

void Check(sqlite3* connection, int result) {
    if (result != SQLITE_OK) throw DatabaseError(sqlite3_errmsg(connection));
}

// Takes the next statement off the text; none when only blanks and comments are left.
Statement Prepare(sqlite3* connection, std::string_view& sql) {
    sqlite3_stmt* statement = nullptr;
    while (!statement && !sql.empty()) {
        const char* rest = nullptr;
        Check(connection, sqlite3_prepare_v2(connection, sql.data(), int(sql.size()), &statement, &rest));
        // SQLite stops reading at a null character. When one stands first, nothing is taken off
        // the text, and without this the loop would never end.
        if (rest == sql.data()) throw DatabaseError("the statement holds a null character");
        sql.remove_prefix(std::size_t(rest - sql.data()));
    }
    return {statement, sqlite3_finalize};
}

int Bind(sqlite3_stmt* statement, int place, const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Null:
            return sqlite3_bind_null(statement, place);
        case Json::Kind::Bool:
            return sqlite3_bind_int(statement, place, value.Bool());
        case Json::Kind::Whole:
            return sqlite3_bind_int64(statement, place, value.Whole());
        case Json::Kind::Real:
            return sqlite3_bind_double(statement, place, value.Number());
        default:
            const auto text = value.ToText();
            // SQLITE_TRANSIENT makes SQLite take its own copy, since `text` is gone when this
            // returns, before the statement is stepped.
            return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
    }
}

Json Cell(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_NULL:
            return {};
        case SQLITE_INTEGER:
            return sqlite3_column_int64(statement, column);
        case SQLITE_FLOAT:
            return sqlite3_column_double(statement, column);
        default:
            const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
            return std::string_view(bytes, std::size_t(sqlite3_column_bytes(statement, column)));
    }
}

DatabaseRows ReadAll(sqlite3* connection, sqlite3_stmt* statement) {
    DatabaseRows found;
    const int columns = sqlite3_column_count(statement);
    for (int column = 0; column < columns; ++column) {
        // Null for an expression such as score + 0, and a std::string cannot be made from that.
        const char* type = sqlite3_column_decltype(statement, column);
        found.columns.push_back({sqlite3_column_name(statement, column), type ? type : ""});
    }
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        auto& row = found.rows.emplace_back();
        for (int column = 0; column < columns; ++column) row.push_back(Cell(statement, column));
    }
    if (result != SQLITE_DONE) Check(connection, result);
    return found;
}

// Some pragmas act on the whole process while they are only being prepared, so all but those that describe a table are
// refused beforehand.
int AuthorizeReading(void*, int action, const char* name, const char*, const char*, const char*) {
    if (action != SQLITE_PRAGMA) return SQLITE_OK;
    for (const char* allowed : {"table_info", "table_xinfo", "table_list", "index_list", "index_info"})
        if (EqualIgnoringCase(name, allowed)) return SQLITE_OK;
    return SQLITE_DENY;
}

}  // namespace

Json DatabaseRows::ToJson() const {
    auto list = Json::List();
    for (const auto& row : rows) {
        auto& object = list.Add(Json::Object());
        for (std::size_t i = 0; i < columns.size(); ++i) object.Set(columns[i].name, row[i]);
    }
    return list;
}

Database::Database(const std::string& path, const Options& options) : options(options) {
    // To SQLite an empty path is a temporary file, where everything seems to work and is lost.
    if (path.empty()) throw DatabaseError("the database has no path");
    const int flags = options.isReadOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    // SQLite usually hands out a connection even when opening fails. It carries the message, which
    // has to be copied before the close, and must be closed here because no destructor runs for a
    // constructor that throws.
    if (sqlite3_open_v2(path.c_str(), &connection, flags, nullptr) != SQLITE_OK) {
        const DatabaseError error(path + ": " + sqlite3_errmsg(connection));
        sqlite3_close(connection);
        throw error;
    }
    sqlite3_busy_timeout(connection, int(options.busySeconds * 1000));
    if (options.isReadOnly) {
        // sqlite3_stmt_readonly lets ATTACH pass, as it changes no content of a database, so this
        // limit is what keeps other files out.
        sqlite3_limit(connection, SQLITE_LIMIT_ATTACHED, 0);
        sqlite3_limit(connection, SQLITE_LIMIT_LENGTH, 16 << 20);  // making one huge value cannot be interrupted
        sqlite3_set_authorizer(connection, AuthorizeReading, nullptr);
    }
    if (options.timeLimit > 0) {
        const auto isLate = [](void* deadline) { return int(HostTime() > *static_cast<double*>(deadline)); };
        // SQLite asks isLate about every 100 steps of its virtual machine and breaks the statement
        // off when it gives 1. It reads the member through its address, so Query can set a new
        // deadline for each call; the class cannot be copied, which keeps that address good.
        sqlite3_progress_handler(connection, 100, isLate, &deadline);
    }
}

Database::~Database() { sqlite3_close(connection); }

int Database::Run(std::string_view sql, const Values& values) {
    const auto before = sqlite3_total_changes64(connection);
    Query(sql, values);
    return int(sqlite3_total_changes64(connection) - before);
}

DatabaseRows Database::Query(std::string_view sql, const Values& values) {
    deadline = HostTime() + options.timeLimit;
    DatabaseRows found;
    auto value = values.begin();
    while (const auto statement = Prepare(connection, sql)) {
        if (options.isReadOnly && !sqlite3_stmt_readonly(statement.get()))
            throw DatabaseError("attempt to write a readonly database");
        // Looks for a second statement before the first is stepped; a closing comment yields none
        // and passes.
        if (options.isReadOnly && Prepare(connection, sql)) throw DatabaseError("only one statement is allowed");
        const int places = sqlite3_bind_parameter_count(statement.get());
        if (places > values.end() - value) throw DatabaseError("the statement has more places than values");
        for (int place = 1; place <= places; ++place) Check(connection, Bind(statement.get(), place, *value++));
        // Columns count, not rows: a SELECT that finds nothing still replaces an earlier result, a
        // plain INSERT does not.
        if (auto read = ReadAll(connection, statement.get()); !read.columns.empty()) found = std::move(read);
    }
    return found;
}

Json Database::First(std::string_view sql, const Values& values) {
    auto found = Query(sql, values);
    if (found.rows.size() > 1) found.rows.resize(1);
    return found.ToJson().At(0);
}

void Database::Transaction(const std::function<void()>& work) {
    const bool isInner = !sqlite3_get_autocommit(connection);
    // IMMEDIATE takes the write lock at once, so a busy database fails here, before `work` has
    // done anything.
    Run(isInner ? "SAVEPOINT inner_work" : "BEGIN IMMEDIATE");
    try {
        work();
        Run(isInner ? "RELEASE inner_work" : "COMMIT");
    } catch (...) {
        // ROLLBACK TO undoes the work but leaves the savepoint open, hence the RELEASE.
        // sqlite3_exec does not throw, so the first error is the one passed on.
        sqlite3_exec(connection, isInner ? "ROLLBACK TO inner_work; RELEASE inner_work" : "ROLLBACK", nullptr, nullptr,
                     nullptr);
        throw;
    }
}

std::int64_t Database::LastRowId() const { return sqlite3_last_insert_rowid(connection); }

}  // namespace engine
