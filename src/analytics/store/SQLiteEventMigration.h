// For players of versions without the local database: fills its tables from their song records and counters, so that
// conditions such as "has started five songs" hold for them too. The start calls MigrateEvents; each migration runs at
// most once on a device, at the first start of a newer version with the tutorial done.
#pragma once
#include "analytics/Room.h"
#include "app/Singletons.h"

namespace analytics {

// Adds one row without parameters, when the event has been counted and has none.
class MigratedEvent {
public:
    MigratedEvent(std::string className, std::string eventName)
        : className(std::move(className)), eventName(std::move(eventName)) {}
    virtual ~MigratedEvent() = default;

    virtual void Migrate();
    virtual bool CheckMigratable() const { return IsEventStoredInPlayerPref() && !IsEventExistInDB(); }

    const std::string className;  // by which the settings know that it is done
    const std::string eventName;

protected:
    int GetAccumulatedCount() const;
    bool IsEventStoredInPlayerPref() const { return GetAccumulatedCount() > 0; }
    bool IsEventExistInDB() const;
    bool IsOrganizedEvent() const;
};

// Adds a row for each song record with so many stars that has none.
class MigratedSongEvent : public MigratedEvent {
public:
    MigratedSongEvent(std::string className, std::string eventName, int minStars = INT32_MIN)
        : MigratedEvent(std::move(className), std::move(eventName)), minStars(minStars) {}

    void Migrate() override;

private:
    std::set<std::string> GetAllInDB() const;  // the song of each row: its id, else its content id

    const int minStars;
};

class SQLiteEventMigration : public app::MonoSingleton<SQLiteEventMigration> {
public:
    static constexpr const char* PREF_DONE_MIGRATION = "PREF_DONE_MIGRATION";
    static constexpr const char* PREF_LAST_APP_VERSION = "PREF_LAST_APP_VERSION";

    // Goes on over the next frames, one migration in each; the object ends by itself.
    void MigrateEvents();

    static void Describe(TypeBuilder<SQLiteEventMigration>& t);

private:
    void Init();
    Routine MigrateOneByOne();
    static bool ShouldMigrate();
    static bool AppIsNewerVersionThan(const std::string& version);
    static bool IsTutorialDone();
    static void CheckUpdateLastVersion();
    static bool IsDoneMigration(const MigratedEvent& migration);
    static void SaveDoneMigration(const MigratedEvent& migration);

    std::vector<std::shared_ptr<MigratedEvent>> migratedEvents;
};

}  // namespace analytics
