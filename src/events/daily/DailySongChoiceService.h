// Suggests three locked songs each day, none again before all have had their turn, and keeps the player's choice in a
// file until midnight. From the second song on it opens its popup by itself, at home or on a result: once a run, and
// not when today's song has been chosen.
#pragma once
#include "app/Message.h"
#include "app/scopes/Installers.h"
#include "engine/scene/Container.h"
#include "engine/task/Routine.h"
#include "events/EventTools.h"
#include "events/IDailySongChoiceService.h"

namespace events {

struct DailySongChoiceModel {
    std::optional<int> SelectedSongID;
    std::string SelectedSongLykID;
    DateTime EndOfDay;  // to which suggestions and choice belong
    std::vector<int> SuggestedSongIDs;
    int BannerPosition = 2;
    int SkipCount = 0;
    std::vector<int> ShownSongHistory;
    static void Describe(TypeBuilder<DailySongChoiceModel>& t);
};

class DailySongChoiceService : public Tracked, public Disposable, public IDailySongChoiceService {
public:
    static constexpr const char* DATA_KEY = "DailySongChoice";
    static constexpr size_t SUGGESTED_COUNT = 3;

    void Start() { runner.RunRoutine(StartAsync()); }
    void Dispose() override { runner.StopRoutines(); }  // one that waits keeps this object, and with it its runner
    bool IsInitialized() const override { return isInitialized; }
    bool HasSelectedSongToday() override;
    std::optional<player::PlayerDataModel::SongPair> GetSelectedSong() override;
    bool IsSongOfTheDay(int id) override;
    Cells GetSuggestedSongs() override;
    void SelectSong(int songId) override;
    void SkipSong() override;

    static void Describe(TypeBuilder<DailySongChoiceService>&) {}

private:
    Routine StartAsync();
    void Load();
    void Save() const;
    bool IsExpired() const;
    void EnsureValidDailyState();
    void ResetChoiceInternal();
    void RefreshSuggestedSongs();
    void OnNewDay(DateTime);

    void OnChangeScene(const app::Message& message);
    void OnLeaveScene(const app::Message&);
    void ShowSOTDPopup();
    Routine ShowSOTDPopupAsync();

    std::optional<DailySongChoiceModel> _model;
    RoutineHost runner;
    RoutineHandle comingPopup;
    bool isInitialized = false;
};

class DailySongInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<DailySongInstaller>& t) { t.Base<ScriptableObjectInstaller>(); }
};

}  // namespace events
