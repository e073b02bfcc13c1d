/*
 * Tests Database against a real file in a temporary folder. The fixture makes the folder anew with
 * table t and one row, and each test opens its own connection to it. Count uses a further
 * connection, so it sees only what has been committed.
 */
#include "engine/data/Database.h"

#include "engine/data/Files.h"

namespace engine {
namespace {

class DatabaseTest : public ::testing::Test {
protected:
    DatabaseTest() {
        // A table left from an earlier run would make CREATE TABLE fail.
        Files::Delete(folder);
        Files::MakeFolder(folder);
        Database(path).Run("CREATE TABLE t (name TEXT, won BOOLEAN, score); INSERT INTO t VALUES ('a', 0, 1)");
    }
    int Count() { return Database(path).First("SELECT count(*) AS n FROM t")["n"].Int(); }

    const std::string folder = Files::Temporary("database"), path = folder + "/test.db";
};

TEST_F(DatabaseTest, ValuesComeBackAsTheyWereBound) {
    Database db(path);
    // The length 23 takes in the null character and the two bytes of ü; without it the string
    // would end at 20.
    const std::string hostile("'); DROP TABLE t; --\0ü", 23);
    EXPECT_EQ(db.Run("INSERT INTO t VALUES (?, ?, ?); INSERT INTO t VALUES (?, ?, ?)",
                     {hostile, true, INT64_MAX, "", nullptr, 0.5}),
              2);
    // The fixture's row has rowid 1, so these two got 2 and 3, and the query below asks for those
    // above 1.
    EXPECT_EQ(db.LastRowId(), 3);

    const auto found = db.Query("SELECT name, won, score + 0 AS sum FROM t WHERE rowid > ?", {1});
    EXPECT_EQ(found.rows, (std::vector<std::vector<Json>>{{hostile, 1, INT64_MAX}, {"", nullptr, 0.5}}));
    EXPECT_EQ(found.columns[1].declaredType, "BOOLEAN");
    EXPECT_EQ(found.columns[2].declaredType, "");
    EXPECT_EQ(found.ToJson().At(1)["sum"], Json(0.5));
    EXPECT_TRUE(db.First("SELECT * FROM t WHERE name = 'nobody'").IsNull());
    EXPECT_EQ(db.Run("CREATE TABLE other (x)"), 0);
}

TEST_F(DatabaseTest, FailuresThrow) {
    Database db(path);
    EXPECT_THROW(db.Query("SELECT * FROM missing"), DatabaseError);
    EXPECT_THROW(db.Run("INSERT INTO t VALUES (?, ?, ?)", {1}), DatabaseError);
    EXPECT_THROW(Database(""), DatabaseError);
    EXPECT_THROW(Database(folder + "/none.db", {.isReadOnly = true}), DatabaseError);
    // BEGIN IMMEDIATE gives `db` the write lock, so the second connection gives up after 10
    // milliseconds.
    db.Transaction([&] { EXPECT_THROW(Database(path, {.busySeconds = 0.01}).Run("DELETE FROM t"), DatabaseError); });
    EXPECT_EQ(Count(), 1);
}

TEST_F(DatabaseTest, ATransactionThatThrowsLeavesNothing) {
    Database db(path);
    const auto failing = [&] {
        db.Run("INSERT INTO t (name) VALUES ('lost')");
        db.Run("nonsense");
    };
    EXPECT_THROW(db.Transaction(failing), DatabaseError);
    db.Transaction([&] {
        db.Run("INSERT INTO t (name) VALUES ('kept')");
        EXPECT_THROW(db.Transaction(failing), DatabaseError);
    });
    // The fixture's row and 'kept': the inner failure goes back only to its savepoint, and the
    // outer transaction commits.
    EXPECT_EQ(Count(), 2);
}

TEST_F(DatabaseTest, TheReadOnlyFormNeitherWritesNorHangs) {
    // The limit of 0.2 seconds is what ends the endless recursive query below.
    Database db(path, {.isReadOnly = true, .timeLimit = 0.2});
    for (const auto& sql : std::vector<std::string>{
             "DELETE FROM t", "SELECT 1; SELECT 2", "CREATE TEMP TABLE x (a)", "ATTACH '" + path + "' AS other",
             "VACUUM INTO '" + folder + "/copy.db'", "PRAGMA hard_heap_limit = 1", "SELECT zeroblob(900000000)",
             "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT count(*) FROM n"})
        EXPECT_THROW(db.Query(sql), DatabaseError) << sql;
    EXPECT_EQ(Files::List(folder), std::vector<std::string>{"test.db"});
    EXPECT_EQ(Count(), 1);
    EXPECT_EQ(Database(path, {.isReadOnly = true}).Query("SELECT * FROM pragma_table_info('t'); -- all").rows.size(),
              3u);
}

}  // namespace
}  // namespace engine
