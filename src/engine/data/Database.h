// One connection to an SQLite file. Values are bound to the "?" of a statement and never become part of its text.
//
//     Database db(path);
//     db.Run("INSERT INTO scores VALUES (?, ?)", {name, 1200});
//     const int best = db.First("SELECT max(score) AS best FROM scores WHERE name = ?", {name})["best"].Int();
//
// Whatever fails throws DatabaseError with SQLite's message. Any thread, but one at a time for each connection.
#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

struct sqlite3;

namespace engine {

struct DatabaseError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Cells are null, whole numbers, reals or texts; a blob comes as the text of its bytes.
struct DatabaseRows {
    struct Column {
        std::string name;
        std::string declaredType;  // as the table has it, "BOOLEAN"; "" for what is computed
    };

    std::vector<Column> columns;
    std::vector<std::vector<Json>> rows;

    // A list of objects, with the columns' names.
    Json ToJson() const;
};

class Database {
public:
    // Booleans are bound as 0 and 1, lists and objects as their JSON text.
    using Values = std::vector<Json>;

    struct Options {
        // For statements from outside: nothing is written, no other file is opened, and a text holds one statement.
        // The file must exist.
        bool isReadOnly = false;
        double busySeconds = 5;  // how long to wait for another connection's lock
        double timeLimit = 0;    // seconds after which a call is given up; 0 is never
    };

    // Makes the file if need be, but not its folder.
    explicit Database(const std::string& path) : Database(path, Options()) {}
    Database(const std::string& path, const Options& options);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // A text may hold several statements, which take the values in turn. Gives the number of rows changed.
    int Run(std::string_view sql, const Values& values = {});
    // The rows of the last statement that has columns.
    DatabaseRows Query(std::string_view sql, const Values& values = {});
    // The first row as an object; null when there is none.
    Json First(std::string_view sql, const Values& values = {});

    // All of it or, when it throws, nothing. May be nested.
    void Transaction(const std::function<void()>& work);
    std::int64_t LastRowId() const;

private:
    Options options;
    sqlite3* connection = nullptr;
    double deadline = 0;  // by HostTime
};

}  // namespace engine
