/*
 * Fills the event tables from saved counters and song records when the app is newer than the
 * version stored in the settings. MigrateEvents builds a fixed list of migrations and works
 * through it frame by frame, noting each in the settings once it has run, so that a later run
 * leaves it out. A plain event gets at most one row; a song event gets rows for the records its
 * table lacks.
 */
#include "analytics/store/SQLiteEventMigration.h"

#include "analytics/store/SQLiteService.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"

namespace analytics {

// ---- one event

void MigratedEvent::Migrate() {
    if (CheckMigratable()) SQLiteTableEvent::Insert(eventName);
}

int MigratedEvent::GetAccumulatedCount() const { return Settings::GetInt("accumulated_count_" + eventName); }

bool MigratedEvent::IsOrganizedEvent() const { return BaseEventEntity::IsOrganizedEvent(eventName); }

bool MigratedEvent::IsEventExistInDB() const {
    // An organised event has its own table, and SQL cannot bind a table name as a parameter, so it
    // is joined into the text. Other events are looked up by name in the shared table.
    const auto found = IsOrganizedEvent()
                           ? SQLiteService::ExecuteQuery("SELECT COUNT(*) > 0 FROM " + eventName)
                           : SQLiteService::ExecuteQuery("SELECT COUNT(*) > 0 FROM 'OtherEvents' WHERE name = ?",
                                                         SQLiteService::Values{eventName});
    return found.GetIntValueInRow(0, 0) > 0;
}

void MigratedSongEvent::Migrate() {
    // Unlike the base class, this does not ask CheckMigratable: the counter plays no part, and a
    // table that already has rows still gets the songs it lacks.
    const auto known = GetAllInDB();
    std::vector<Json> rows;
    for (const auto& [key, record] : player::PlayerDataService::Instance()->GetPlayerData()->SongData()) {
        if (!record || record->star < minStars) continue;
        const auto id = ToText(record->id);
        // The set holds one identifier for each row, either the id or the content id, so a song
        // counts as missing only when neither is found.
        if (!known.contains(record->lykId) && !known.contains(id))
            rows.push_back(Json::Object({{"song_id", id}, {"song_lyk_id", record->lykId}}));
    }
    SQLiteDBActionCoroutine::Enqueue(
        std::make_shared<SQLiteTableEvent::EventMultiParamsDBAction>(eventName, std::move(rows)));
}

std::set<std::string> MigratedSongEvent::GetAllInDB() const {
    // Positions in SELECT *, counted from 0, so they must follow the table's layout. A row with id
    // "12" and content id "abc" adds "12"; one with a blank id adds "abc".
    constexpr int SongId = 2, ContentId = 3;
    std::set<std::string> songs;
    for (const auto& row : SQLiteService::ExecuteQuery("SELECT * FROM " + eventName).rows)
        songs.insert(row.at(IsBlank(row.at(SongId)) ? ContentId : SongId));
    return songs;
}

// ---- all of them

void SQLiteEventMigration::MigrateEvents() {
    Init();
    // The check must come before CheckUpdateLastVersion, which stores the current version; after
    // that the app would no longer count as newer.
    if (ShouldMigrate()) RunRoutine(MigrateOneByOne());
    CheckUpdateLastVersion();
    // Eleven migrations give a delay of 21, while the routine waits for at most one frame after
    // each.
    Destroy(Object(), float(migratedEvents.size() + 10));
}

void SQLiteEventMigration::Init() {
    const auto songs = [](auto... arguments) { return std::make_shared<MigratedSongEvent>(arguments...); };
    migratedEvents = {
        std::make_shared<MigratedEvent>("MigratedPassTutorial", "event_tutorial_discover_button_shown"),
        songs("MigratedSongUnlock", "song_unlock"),
        songs("MigratedUniqueSongStart", "unique_song_start"),
        songs("MigratedUniqueSongEnd", "unique_song_end", 3),
        songs("MigratedSongStart", "song_start"),
        songs("MigratedSongResult", "song_result"),
        songs("MigratedSongClick", "song_click"),
        songs("MigratedSongAp", "song_ap"),
        songs("MigratedMeStart", "me_start", 1),
        songs("MigratedMeResult", "me_result", 1),
        songs("MigratedSongEnd", "song_end", 3),
    };
}

Routine SQLiteEventMigration::MigrateOneByOne() {
    // The loop holds its own copy of the list across the frames it waits. Migrations already done
    // are passed over without using up a frame.
    for (const auto migrations = migratedEvents; const auto& migration : migrations) {
        if (IsDoneMigration(*migration)) continue;
        migration->Migrate();
        SaveDoneMigration(*migration);
        co_await FrameEnd();
    }
}

bool SQLiteEventMigration::ShouldMigrate() {
    // With no version stored, the default "00.000.000" comes before a text such as "1.9.0", so the
    // app counts as newer.
    return AppIsNewerVersionThan(Settings::GetText(PREF_LAST_APP_VERSION, "00.000.000")) && IsTutorialDone();
}

// As texts: "1.10.0" comes before "1.9.0".
bool SQLiteEventMigration::AppIsNewerVersionThan(const std::string& version) { return Device().appVersion > version; }

bool SQLiteEventMigration::IsTutorialDone() {
    const auto player = player::PlayerDataService::Instance();
    return player && player->isTutorialDone();
}

void SQLiteEventMigration::CheckUpdateLastVersion() {
    Settings::SetText(PREF_LAST_APP_VERSION, Device().appVersion);
    Settings::Flush();
}

bool SQLiteEventMigration::IsDoneMigration(const MigratedEvent& migration) {
    // Searches the joined text, such as ",MigratedPassTutorial,MigratedSongUnlock". No className
    // may therefore be part of another, and a renamed one would count as not done.
    return Settings::GetText(PREF_DONE_MIGRATION).find(migration.className) != std::string::npos;
}

void SQLiteEventMigration::SaveDoneMigration(const MigratedEvent& migration) {
    Settings::SetText(PREF_DONE_MIGRATION, Settings::GetText(PREF_DONE_MIGRATION) + "," + migration.className);
    Settings::Flush();
}

void SQLiteEventMigration::Describe(TypeBuilder<SQLiteEventMigration>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(SQLiteEventMigration);

}  // namespace analytics
