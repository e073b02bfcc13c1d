/*
 * Tests the local database from setting its path to reading rows back: damaged files, text cells,
 * the limits on queries, which failures are logged, and how events and notifications are stored.
 * The path cases create a TestApp themselves, as they need the state before the path is set; the
 * others share the StoreTest fixture. Events pass through the action queue, so a case steps the
 * app where a row must exist before it goes on. Logged failures are posted to the main thread and
 * may need a step as well.
 */
#include "analytics/store/SQLiteService.h"

#include "analytics/store/SQLiteTableEvent.h"
#include "analytics/store/SQLiteTableLocalNotification.h"
#include "analytics/testing/StoreTest.h"
#include "engine/data/Database.h"
#include "engine/data/Files.h"

namespace analytics {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LocalDatabase : public StoreTest {};

TEST(LocalDatabasePath, StatementsBeforeItFailAndStillAnswer) {
    TestApp app;
    LogLines log;
    SQLiteService::SetDatabasePathNative();
    int answers = 0;
    // The path is set by a posted action, so it is still empty here. Each callback adds one to the
    // answers if it got the value of a failure: no rows here, 0 changed rows below.
    SQLiteService::ExecuteQuery("SELECT 1", {app.Owner(), [&](SQLiteResult found) { answers += found.rows.empty(); }});
    SQLiteService::ExecuteNonQuery("CREATE TABLE t (a)", {app.Owner(), [&](int changed) { answers += changed == 0; }});
    EXPECT_EQ(answers, 2);
    // Runs what was posted: the setting of the path and the two log lines.
    app.Step();
    EXPECT_EQ(log.Count("SQLiteService ExecuteQuery2 error: "), 1);
    EXPECT_EQ(log.Count("SQLiteService ExecuteNonQuery2 error: "), 1);
    EXPECT_EQ(SQLiteService::DBConnectionString(), Files::Persistent("KX_DB"));
}

// A loss of power may leave it so.
TEST(LocalDatabasePath, ADamagedFileGivesWayToANewOne) {
    const auto made = Files::Temporary("made");
    Files::MakeFolder(Files::Temporary());
    // The blob spreads over several pages, so that half of the file is clearly less than its
    // header promises.
    Database(made).Run("CREATE TABLE t (a); INSERT INTO t VALUES (randomblob(20000))");
    const auto whole = Files::Read(made).bytes;
    ASSERT_GT(whole.size(), 20'000u);
    // The flag says whether the file must be put aside. An empty file is not damaged: SQLite takes
    // it for a new database.
    const std::pair<std::string, bool> files[] = {{whole, false},
                                                  {whole.substr(0, whole.size() / 2), true},
                                                  {std::string(5000, 'x'), true},
                                                  {std::string(5000, '\0'), true},
                                                  {"", false}};
    for (const auto& [bytes, isDamaged] : files) {
        TestApp app;
        const auto path = Files::Persistent("KX_DB");
        Files::Write(path, bytes);
        LogLines log;
        SQLiteService::SetDatabasePathNative();
        app.Step();
        SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
        app.Step();
        // A failed query would give the least int, so this also proves that the table can be read.
        EXPECT_GT(SQLiteService::ExecuteQuery("SELECT count(*) FROM song_start").GetIntValueInRow(0, 0), 0);
        // The one line allowed is the report that the file begins anew.
        EXPECT_EQ(log.Texts().size(), std::size_t(isDamaged)) << testing::PrintToString(log.Texts());
        EXPECT_EQ(Files::Exists(path + ".damaged"), isDamaged);
    }
}

TEST_F(LocalDatabase, CellsAreTextsWithTypedGetters) {
    SQLiteService::ExecuteNonQuery("CREATE TABLE t (word TEXT, number INTEGER, flag BOOLEAN)");
    // The bound text keeps its SQL as mere characters, and only its curly apostrophe becomes
    // plain. The quotes around TRUE belong to the statement and have to become plain for it to
    // parse at all.
    EXPECT_EQ(SQLiteService::ExecuteNonQuery("INSERT INTO t VALUES (?, 5000000000, 1), (\u2018TRUE\u2019, NULL, 0)",
                                             SQLiteService::Values{"it\u2019s'); DROP TABLE t; --"}),
              2);
    const auto found = SQLiteService::ExecuteQuery("SELECT * FROM t");
    // The NULL in the second row shows as nothing between two tabs.
    EXPECT_EQ(found.ToStringFull(), "it's'); DROP TABLE t; --\t5000000000\tTrue\n\nTRUE\t\tFalse\n\n");
    EXPECT_EQ(found.GetLongValueInRow(0, 1), 5'000'000'000);
    // The cell is there but holds words, so the answer is 0 and not the least int, which stands
    // for a missing cell.
    EXPECT_EQ(found.GetIntValueInRow(0, 0), 0);
    // The column is TEXT, so the cell keeps its capitals, and the getter has to ignore case.
    EXPECT_TRUE(found.GetBoolValueInRow(1, 0));
    EXPECT_FALSE(found.GetBoolValueInRow(1, 2));
    EXPECT_THAT(found.GetRow(-1), IsEmpty());
    EXPECT_EQ(found.GetIntValueInRow(2, 0), INT32_MIN);
    EXPECT_EQ(found.GetLongValueInRow(0, 3), INT64_MIN);
}

TEST_F(LocalDatabase, AQueryCanNeitherWriteNorOpenFilesNorRunForEver) {
    SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
    const auto other = Files::Persistent("other");
    // Two plain SELECTs are refused although they only read, as a query is a single statement. The
    // recursive one would count without end and is stopped by the time limit.
    const std::string attacks[] = {
        "DELETE FROM song_start",
        "DELETE FROM song_start RETURNING id",
        "SELECT 1; DROP TABLE song_start",
        "SELECT 1; SELECT 2",
        "ATTACH '" + other + "' AS other",
        "VACUUM INTO '" + other + "'",
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n) SELECT count(*) FROM n",
    };
    for (const auto& attack : attacks) {
        log.Clear();
        EXPECT_THAT(Rows(attack), IsEmpty()) << attack;
        EXPECT_THAT(Rows("SELECT count(*) FROM song_start"), ElementsAre("1")) << attack;
        EXPECT_EQ(log.Count("SQLiteService ExecuteQuery1 error: "), 1) << attack;
    }
    EXPECT_FALSE(Files::Exists(other));
    // These are the id, the time and the eight columns of an event, so the table has kept its
    // form.
    EXPECT_THAT(Rows("SELECT count(*) FROM pragma_table_info('song_start')"), ElementsAre("10"));

    // Here both statements run, and the rows are those of the last one.
    EXPECT_EQ(SQLiteService::ExecuteWritableQuery("DELETE FROM song_start; SELECT count(*) FROM song_start")
                  .GetValueInRow(0, 0),
              "0");
}

TEST_F(LocalDatabase, AskingBeforeTheFirstRowIsNoError) {
    // Makes the file, so that the queries below fail for their missing table alone and not for a
    // missing file.
    SQLiteTableEvent::Insert("me_start", {{"song_id", 1}});
    app.Step();
    for (const char* table : {"song_start", "OtherEvents", "LocalNotification"}) {
        const auto found = SQLiteService::ExecuteQuery(std::string("SELECT count(*) FROM ") + table);
        EXPECT_FALSE(found.hasRun) << "a condition on it is not met";
        EXPECT_EQ(found.GetIntValueInRow(0, 0), INT32_MIN);
    }
    // Lets posted log lines arrive; without it the count of 0 would prove nothing.
    app.Step();
    EXPECT_EQ(log.Count("SQLiteService ExecuteQuery1 error: "), 0);
    SQLiteService::ExecuteQuery("SELECT count(*) FROM song_strat");
    app.Step();
    EXPECT_EQ(log.Count("SQLiteService ExecuteQuery1 error: no such table: song_strat"), 1);
}

TEST_F(LocalDatabase, SongEventsHaveColumnsOfTheirOwn) {
    SQLiteTableEvent::Insert("song_start", {{"song_id", 42}, {"song_name", "Hello"}, {"extra", "x"}});
    SQLiteTableEvent::Insert("song_start", {{"song_name", "Air, slow"}, {"detailed_location", "a"}, {"part", 0.1f}});
    // Without parameters the JSON is an empty text, and the action for an organised event fails.
    // It is logged once and uses up no id, so the next event becomes row 3.
    SQLiteTableEvent::Insert("song_start");
    SQLiteTableEvent::Insert("song_start", {{"location", "home"}});
    // The typeof shows that a field without a value is stored as an empty text and not as NULL.
    EXPECT_THAT(Rows("SELECT id, song_id, song_name, typeof(song_mode), location, otherParamsJson FROM song_start"),
                ElementsAre(R"(1|42|Hello|text||{"extra":"x"})", R"(2||Air, slow|text||{ slow","part":0.1})",
                            "3|||text|home|{}"));
    EXPECT_EQ(log.Count("[SQLiteDBActionCoroutine] DBAction execution failed: "), 1);
}

TEST_F(LocalDatabase, OtherEventsShareATableAndTheirJsonStaysReadable) {
    // This spelling is on the blacklist and is dropped. The comparison is exact, so the one in
    // small letters below is stored.
    SQLiteTableEvent::Insert("Wifi_User");
    SQLiteTableEvent::Insert("wifi_user");
    SQLiteTableEvent::Insert("search", {{"word", "\u201Cmoon\u201D"}, {"found", 2}});
    EXPECT_THAT(Rows("SELECT name, paramsJson FROM OtherEvents"),
                ElementsAre("wifi_user|", R"(search|{"word":"\"moon\"","found":2})"));
    EXPECT_THAT(Rows("SELECT json_extract(paramsJson, '$.word') FROM OtherEvents WHERE name = 'search'"),
                ElementsAre("\"moon\""));
}

TEST_F(LocalDatabase, RowsKeepTheirOrderAndQueriesAreAnsweredMeanwhile) {
    SQLiteTableEvent::Insert("me_start", {{"song_id", 1}});
    app.Step();
    for (int number = 2; number <= 100; ++number) {
        SQLiteTableEvent::Insert("me_start", {{"song_id", number}});
        // The queue may be anywhere in its work at this point, but the query must get an answer
        // that includes at least the first row.
        if (number % 20 == 0)
            EXPECT_GE(SQLiteService::ExecuteQuery("SELECT count(*) FROM me_start").GetIntValueInRow(0, 0), 1);
    }
    std::vector<Json> batch;
    // These 4900 rows take 41 statements of at most 120 rows, the last one with 100.
    for (int number = 101; number <= 5000; ++number) batch.push_back(Json::Object({{"song_id", number}}));
    using Batch = SQLiteTableEvent::EventMultiParamsDBAction;
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<Batch>("me_start", batch));
    // Neither this batch nor the empty one below may create a table, so me_start stays the only
    // one.
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<Batch>("not_organised", batch));
    SQLiteDBActionCoroutine::Enqueue(std::make_shared<Batch>("song_end", std::vector<Json>()));
    // The sum counts the rows whose id equals their song's number. It reaches 5000 only if every
    // row was written in the order of its insert.
    EXPECT_THAT(Rows("SELECT count(*), sum(id = song_id) FROM me_start"), ElementsAre("5000|5000"));
    EXPECT_THAT(Rows("SELECT name FROM sqlite_master"), ElementsAre("me_start"));
}

// A slow disk needs a tenth of a second for each transaction, and the start alone counts some sixty events.
TEST_F(LocalDatabase, RowsThatWaitAreWrittenTogetherAndABadOneTakesNoOtherAlong) {
    // Fails in two ways: by a statement that is only logged, and by an exception that leaves the
    // action.
    struct Bad : DBAction {
        void DoAction() override {
            SQLiteService::ExecuteNonQuery("INSERT INTO nowhere VALUES (1)");
            throw std::runtime_error("bad");
        }
    };
    SQLiteTableEvent::Insert("song_start", {{"song_id", 0}});
    app.Step();
    const auto path = SQLiteService::DBConnectionString();
    const auto transactions = [&] { return int(uint8_t(Files::Read(path).bytes.at(27))); };  // SQLite counts them there
    const int before = transactions();
    {
        // Holds the write lock, so that the actions below pile up behind it and can be written
        // together once it is released.
        Database other(path);
        other.Run("BEGIN IMMEDIATE");
        for (int i = 0; i < 60; ++i) {
            // Odd numbers go to song_start and even ones to song_end, 30 each. With the row from
            // before the lock, song_start has 31.
            SQLiteTableEvent::Insert(i % 2 ? "song_start" : "song_end", {{"song_id", i}});
            if (i == 30) SQLiteDBActionCoroutine::Enqueue(std::make_shared<Bad>());
        }
        other.Run("ROLLBACK");
    }
    EXPECT_THAT(Rows("SELECT (SELECT count(*) FROM song_start), (SELECT count(*) FROM song_end)"),
                ElementsAre("31|30"));
    // With a transaction for each row, the counter would have risen by about sixty.
    EXPECT_LE(transactions() - before, 2);
}

TEST_F(LocalDatabase, ANotificationIsKnownByItsIdAndItsTime) {
    using Table = SQLiteTableLocalNotification;
    EXPECT_THAT(Table::GetAllUnloggedNotification(), IsEmpty());
    LocalNotificationEntity first{"evening", 7, 1'700'000'000'000, 1'600'000'000'000};
    auto second = first;
    // The same id with another time is a second notification.
    second.expectedShowTimeUnix += 1;
    Table::InsertOrUpdateIfExist(first);
    Table::InsertOrUpdateIfExist(second);
    first.eventLogged = true;
    // Finds row 1 again and updates it, so no third row appears and the second stays unlogged.
    Table::InsertOrUpdateIfExist(first);
    EXPECT_THAT(Rows("SELECT id, eventLogged FROM LocalNotification"), ElementsAre("1|True", "2|False"));
    EXPECT_THAT(Table::GetAllUnloggedNotification(), ElementsAre(second));
}

}  // namespace
}  // namespace analytics
