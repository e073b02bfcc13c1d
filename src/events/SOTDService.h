// Draws one of the first locked songs for each day, and keeps it in a file until that day ends. The lists show it in a
// cell of its own; it is not opened by that. Where the player may choose (IDailySongChoiceService), only its place in
// the list and the end of the day come from here. Ask GlobalService, which knows both.
//
// It begins once the game has loaded and the tutorial is done; until then there is no song.
#pragma once
#include "app/KeshGDKServiceLoader.h"
#include "app/kit/GenericLogger.h"
#include "engine/base/Event.h"
#include "engine/motion/After.h"
#include "engine/task/Routine.h"
#include "engine/task/Task.h"
#include "events/EventTools.h"

namespace events {

struct SongOfTheDay {
    int id = 0;
    std::string lykID;
    static void Describe(TypeBuilder<SongOfTheDay>& t);
};

struct SOTDModel {
    std::optional<SongOfTheDay> SongOfTheDayID;
    DateTime EndOfSOTD;
    int SOTDPosition = 2;  // in the song list
    static void Describe(TypeBuilder<SOTDModel>& t);
};

class SOTDService : public Tracked, public app::IKeshGDKService {
public:
    static constexpr const char* SOTD_SERVICE_DATA = "SOTDService";

    SOTDService(int poolCount, Shared<app::kit::ILogger> logger) : _poolCount(poolCount), _logger(std::move(logger)) {}
    void Initialize() override { runner.RunRoutine(InitializeAsync()); }
    bool IsInitialized() const override { return isInitialized; }
    void Dispose() override;

    // Draws anew first when the day is over or the song has left the catalogue.
    std::optional<SongOfTheDay> GetSOTD();
    bool IsSOTDExist() const;  // set, and in the catalogue
    bool IsOfToday() const;    // the record
    // Whoever is told yes lets the song be played for nothing, and a drawn one is not free.
    bool IsSOTD(int, const std::string&) const { return false; }
    int GetSOTDPosition() const { return sotdModel ? sotdModel->SOTDPosition : 2; }

    void RefreshSOTD();  // without a locked song all stays as it is
    void SetSOTD(SongOfTheDay song, DateTime endOfSOTD);
    void RefreshSOTDPool();
    const std::vector<SongRow>& SOTDPool() const { return _sotdPool; }
    void Save() const;
    Task<> SaveAsync() const;  // on a worker

    Event<> OnSOTDSet;  // another song
    std::optional<SOTDModel> sotdModel;

private:
    Routine InitializeAsync();
    void LoadSOTDData();
    void TriggerAutoRefreshSOTD();
    void OnNewDay(DateTime) { RefreshSOTD(); }

    const int _poolCount;
    const Shared<app::kit::ILogger> _logger;
    std::vector<SongRow> _sotdPool;
    DelayedCall autoRefresh;
    RoutineHost runner;
    bool isInitialized = false;
};

// Writes nothing.
class SOTDLogger : public app::kit::ILogger {
public:
    void LogInfo(std::string_view) override {}
    void LogWarning(std::string_view) override {}
    void LogError(std::string_view) override {}
};

class SOTDServiceSO : public app::KeshGDKServiceSOOf<SOTDService> {
public:
    void Initialize() override;
    static void Describe(TypeBuilder<SOTDServiceSO>& t);

private:
    int _sotdPoolCount = 30;
};

}  // namespace events
