// Rewards who keeps playing: after a number of song starts the result offers a song or a theme that the player lacks,
// for good or for one run, and who accepts plays it at once. An offer that is declined comes back with the next result,
// up to a limit for the day; after some such days it never comes again.
//
// The feature flag GiveAwayRewards has the numbers, the profile the counts. It is a step of OpenResultScreenProgress.
#pragma once
#include "app/KeshGDKServiceLoader.h"
#include "config/flags/EventFlags.h"
#include "engine/task/Routine.h"
#include "events/EventTools.h"
#include "events/giveaway/GiveAwayRewardsPopup.h"
#include "ui/navigation/RuntimeData.h"

namespace events {

struct GiveAwayRewardsType {
    static constexpr const char* Song = "song";
    static constexpr const char* Theme = "theme";
};

struct GiveAwayRewardsUIProgressOrder {
    static constexpr int ShowRewardPopup = 1000;
};

class GiveAwayRewardsAnalytic {
public:
    using Data = GiveAwayRewardsPopupModel::AnalyticData;
    static constexpr const char* EVENT_REWARD_POPUP = "ss_progression_pop_up";
    static constexpr const char* EVENT_REWARD_CLICK = "ss_progression_click";
    // What the run is called in the events of songs.
    static constexpr const char* EVENT_SONG_PLAY_FREE = "ss_progression_free";
    static constexpr const char* EVENT_SONG_PLAY_TRIAL = "ss_progression_trial";

    // Ends when the mobile sink is ready and takes these events.
    static Routine InitAnalytic();
    static void LogEventPopupOpen(const Data& data);
    static void LogEventPopupClick(const std::string& action, const Data& data);
};

class ShowGiveAwayPopupUIProgress : public Tracked, public navigation::IUIProgress {
public:
    int Order() const override { return GiveAwayRewardsUIProgressOrder::ShowRewardPopup; }
    std::string Name() const override { return "ShowGiveAwayPopupUIProgress"; }
    void OnProgress(Callback<bool> continueCallback) override;
};

class GiveAwayRewardsService : public Tracked, public app::IKeshGDKService {
public:
    void Initialize() override { runner.RunRoutine(InitializeAsync()); }
    bool IsInitialized() const override { return isInitialized; }  // never while the flag is off
    void Dispose() override;

    bool IsEnable() const;
    static config::GiveAwayRewardsConfig GetConfig();
    bool CanShowGiveAwayPopup() const;
    void TakeBackStart();  // of a run in which no lamp was hit
    // Chooses the reward; its ResultAction grants it, or counts the decline.
    Shared<GiveAwayRewardsPopupModel> GetGiveAwayRewardsPopupModel();

    // Where rewards take turns, each call moves on by one.
    static SongRow NextSongWillUnlock();
    static std::optional<std::string> NextThemeWillUnlock();

private:
    Routine InitializeAsync();
    void OnResult(bool wantsToPlay);
    void GiveAwayRewards();
    static void OnGiveAwayRewardsPopupHide();

    ShowGiveAwayPopupUIProgress step;
    RoutineHost runner;
    SongRow offeredSong;
    std::optional<std::string> offeredTheme;
    int declines = 0;  // in this run of the game
    bool isStopped = false;
    bool isInitialized = false;
};

class GiveAwayRewardServiceSO : public app::KeshGDKServiceSOOf<GiveAwayRewardsService> {
public:
    void Initialize() override;
    static void Describe(TypeBuilder<GiveAwayRewardServiceSO>& t) { t.Base<app::KeshGDKServiceSO>(); }
};

}  // namespace events
