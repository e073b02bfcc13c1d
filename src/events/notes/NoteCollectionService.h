// The note collection: some lamps of each run carry a note, the notes of all runs add up, and each milestone wins a
// song, a theme or a time without ads. The service counts, saves and gives, and puts the counters on the board, the
// result and the home.
//
//     if (const auto notes = app::KeshGDKServiceLoader::GetService<NoteCollectionService>()) ...
//
// While its flag is off, and until the tutorial is done, it is there but uninitialised, and does nothing.
#pragma once
#include "app/KeshGDKServiceLoader.h"
#include "app/MessageBus.h"
#include "engine/motion/After.h"
#include "events/ChallengeSongs.h"
#include "events/notes/NoteCollectionAnalytic.h"
#include "events/notes/NoteCollectionAssetConfig.h"
#include "events/notes/NoteCollectionModel.h"
#include "ui/navigation/RuntimeData.h"
#include "ui/navigation/Scenes.h"

namespace gameplay {
struct OnTileHit_PointerDownArgs;
}
namespace results {
struct RewardModel;
}

namespace events {

class NoteCollectionTopUI;

struct RewardType {
    static constexpr const char *SONG = "song", *THEME = "theme", *FREE_FS = "free_fs";
};

// One run. It stays after its end, for the result and the home to show.
struct NoteCollectionGameplaySession {
    std::string SessionId;
    int NoteCount = 0;
    bool EndlessMode = false;
    Callback<> ResultSceneAction;  // runs once, when the result begins to list its suggestions

    void ResetSession() { NoteCount = 0, ResultSceneAction = {}; }
};

// The collection's place in RuntimeData::OpenResultScreenProgress. Its prizes come with the counter, sooner than that,
// so it lets the others pass; no build has it in the chain.
class NoteCollectionResultUIProgress : public Tracked, public navigation::IUIProgress {
public:
    int Order() const override { return 100; }
    std::string Name() const override { return "NoteCollectionResultUIProgress"; }
    void OnProgress(Callback<bool> continueCallback) override { continueCallback(true); }
};

class NoteCollectionService : public Tracked, public app::IKeshGDKService {
public:
    explicit NoteCollectionService(NoteCollectionAssetConfig assetConfig) : _assetConfigs(std::move(assetConfig)) {}
    void Initialize() override { InitializeAsync(); }
    bool IsInitialized() const override { return isInitialized; }
    void Dispose() override;

    Event<int> OnNoteCountChanged;  // with the run's count
    Event<> OnReward;               // milestones have been given
    Event<> OnRewardClose;          // not raised by anybody yet
    std::optional<NoteCollectionAnalytic> Analytic;

    static config::NoteCollectionConfig Config();
    bool IsEnabledTileOverlay() const;  // whether the board marks notes
    std::optional<NoteCollectionGameplaySession>& GameplaySession() { return _gameplaySession; }
    int GetGameplaySessionNoteCount() const { return _gameplaySession ? _gameplaySession->NoteCount : -1; }

    // ---- only once it is initialised
    const MileStoneData& GetCurrentMileStone() const { return _model.GetCurrentMileStone(); }
    int GetCurrentProgressCount() const { return _model.GetCurrentProgressCount(); }
    int GetTotalNoteCount() const { return _model.Data.NoteCount; }
    int GetPreviousProgressCount() const { return _model.CachePreviousProgressCount; }
    void UpdatePreviousProgressCount() { _model.CachePreviousProgressCount = GetCurrentProgressCount(); }
    std::string ProgressText(int progress) const;  // "32/50"
    float ProgressShare(int progress) const;       // may be above 1

    // Gives what has been reached and shows it; the callback runs when that popup closes, and not at all without one.
    void ProcessMileStone(Callback<bool> continueCallBack = {});
    static ChallengeSongs::Song GetSongReward(const std::string& id);  // none when nothing is left to win
    static std::string GetThemeReward(const std::string& id);

private:
    Task<> InitializeAsync();
    app::MessageBus::Listeners Listeners();

    void OnGameplaySetupCompleted(const app::Message&);
    void OnGameplayEndlessStart(const app::Message&);
    void OnResultSuggestSongStartInit(const app::Message&);
    void OnTileHit(const gameplay::OnTileHit_PointerDownArgs& hit);
    void OnChangeScene(const app::Message& message);
    void CommitRun();
    void SaveRun();

    void OnSceneLoaded(const app::Message& message);
    void InitResultSceneAssets();
    Task<> InitHomeSceneAssets();
    Ref<NoteCollectionTopUI> PlaceCounter(const Ref<SceneObject>& slot);
    Ref<SceneObject> PlaceInfo(const Ref<SceneObject>& parent);

    results::RewardModel GiveRewardMileStone(const MileStoneData& mileStone);
    void GiveSong(const std::string& id, results::RewardModel& shown);
    void GiveCoins(results::RewardModel& shown);  // in a song's place
    void GiveTheme(const std::string& id, results::RewardModel& shown);
    void GiveTimeWithoutAds(int minutes, results::RewardModel& shown);
    void UpdatePropertiesFSAds(double duration);

    bool isInitialized = false;
    CancelSource life;
    NoteCollectionModel _model;
    NoteCollectionAssetConfig _assetConfigs;
    std::optional<NoteCollectionGameplaySession> _gameplaySession;
    bool isCounting = false;  // the session has not been added to the total yet
    bool countsEveryTile = false;
    navigation::Scenes lastScene{};  // as announced; the scene manager's own follows later
    Ref<SceneObject> gameplayCounter;
    DelayedCall _expiryTween;
};

class NoteCollectionServiceSO : public app::KeshGDKServiceSOOf<NoteCollectionService> {
public:
    void Initialize() override;
    static void Describe(TypeBuilder<NoteCollectionServiceSO>& t);

private:
    NoteCollectionAssetConfig _assetConfigs;
};

}  // namespace events
