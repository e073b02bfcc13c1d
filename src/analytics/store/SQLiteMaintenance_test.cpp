/*
 * Tests two kinds of database upkeep: the migration that adds event rows for stored song records
 * when a new app version starts, and the cleaner that shrinks a large file. The fixture stores
 * five song records, and StartVersion plays one start of the app. The cases put events into the
 * queue, step the app so that they become rows, and then compare rows, settings or sent events.
 */
#include "analytics/store/SQLiteDBCleaner.h"
#include "analytics/store/SQLiteEventMigration.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "analytics/testing/SentEvents.h"
#include "analytics/testing/StoreTest.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ServiceConfig.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"

namespace analytics {
namespace {

using testing::ElementsAre;

class DatabaseUpkeep : public StoreTest {
protected:
    DatabaseUpkeep() {
        config::FireBaseConfigManager::Instance()->InitDefaultData();
        // The id counts up beside the stars, so songs 1 to 5 get 0, 1, 2, 3 and 3 of them. Only
        // songs 4 and 5 have three, which are the two that song_end must list.
        for (int id = 1; const int stars : {0, 1, 2, 3, 3}) {
            const auto record = MakeShared<player::PlayerSongModel>();
            record->id = id++;
            record->star = stars;
            record->lykId = Format("song-{0}", record->id);
            player::PlayerDataService::Instance()->GetPlayerData()->SetSongData(ToText(record->id), record);
        }
    }
    void StartVersion(const std::string& version) {
        Device().appVersion = version;
        SQLiteEventMigration::Instance()->MigrateEvents();
        app.RunSeconds(22, 0.1);
    }
};

TEST_F(DatabaseUpkeep, SongRecordsWithoutRowsGetThemOnce) {
    player::PlayerDataService::Instance()->SetTutorialDone(true);
    Settings::SetInt("accumulated_count_event_tutorial_discover_button_shown", 1);
    // Marks this one step as done beforehand, so the song_start table must still be missing at the
    // end.
    Settings::SetText(SQLiteEventMigration::PREF_DONE_MIGRATION, ",MigratedSongStart");
    // Song 2 is known by its song_id and song 4 by its song_lyk_id. Both must count as present,
    // which leaves 1, 3 and 5 to be added behind these two rows.
    SQLiteTableEvent::Insert("song_click", {{"song_id", 2}});
    SQLiteTableEvent::Insert("song_click", {{"song_lyk_id", "song-4"}});
    app.Step();
    StartVersion("1.0.0");
    EXPECT_FALSE(Scenes::FindFirst<SQLiteEventMigration>());
    // A second newer version must add nothing, as the counts below hold after both starts.
    StartVersion("1.1.0");

    EXPECT_THAT(Rows("SELECT song_id, song_lyk_id, otherParamsJson FROM song_end"),
                ElementsAre("4|song-4|{}", "5|song-5|{}"));
    EXPECT_THAT(Rows("SELECT song_id FROM song_click WHERE id > 2"), ElementsAre("1", "3", "5"));
    EXPECT_THAT(Rows("SELECT count(*) FROM me_start UNION ALL SELECT count(*) FROM unique_song_start"),
                ElementsAre("4", "5"));
    EXPECT_THAT(Rows("SELECT name FROM OtherEvents"), ElementsAre("event_tutorial_discover_button_shown"));
    EXPECT_THAT(Rows("SELECT name FROM sqlite_master WHERE name = 'song_start'"), testing::IsEmpty());
    EXPECT_EQ(log.Count("SQLiteService"), 0);
}

TEST_F(DatabaseUpkeep, OnlyANewerVersionBehindTheTutorialMigrates) {
    StartVersion("1.9.0");
    player::PlayerDataService::Instance()->SetTutorialDone(true);
    StartVersion("1.9.0");
    StartVersion("1.10.0");
    EXPECT_FALSE(Settings::Has(SQLiteEventMigration::PREF_DONE_MIGRATION));
    EXPECT_EQ(Settings::GetText(SQLiteEventMigration::PREF_LAST_APP_VERSION), "1.10.0");
}

TEST_F(DatabaseUpkeep, ALargeFileLosesItsOldRowsByABuiltInStatement) {
    EXPECT_EQ(SQLiteDBCleaner::GetDBFileSizeInKB(), -1);
    SQLiteTableEvent::Insert("old", {{"text", std::string(200'000, 'x')}});
    SQLiteTableEvent::Insert("new");
    app.Step();
    // Only row 1 becomes old. This write does not go through the queue, so the step before it has
    // to have made the row.
    SQLiteService::ExecuteNonQuery("UPDATE OtherEvents SET utcDateTime = datetime('now', '-91 days') WHERE id = 1");
    SentEvents sent;
    const auto clean = [&](int limit, const char* name) {
        *config::ConfigManager::Instance()->configsFrb->sqliteDBCleanConfig = {limit, name};
        SQLiteDBCleaner::CheckCleanDB();
        app.Step();
        return sent.Take();
    };
    // Nothing is sent for a limit of 0, for one above the file's size, or for SQL text in place of
    // a name.
    EXPECT_EQ(clean(0, "old_other_events") + clean(1000, "old_other_events") + clean(1, "DELETE FROM OtherEvents"), "");
    EXPECT_THAT(clean(100, "old_other_events"),
                testing::MatchesRegex(R"(check_clean_sqlite_done\(result='success' size_kb_before=2..L )"
                                      R"(size_kb_after=8L accumulated_count=1\))"));
    // With the limit at the file's own 8 KB and no old row left, the attempt still counts, but as
    // a failure.
    EXPECT_THAT(clean(8, "old_other_events"), testing::ContainsRegex("'fail'.*accumulated_count=2"));
    EXPECT_THAT(Rows("SELECT name FROM OtherEvents"), ElementsAre("new"));
}

}  // namespace
}  // namespace analytics
