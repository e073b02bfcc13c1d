// Brings players back by the entries under the game's icon: whoever comes by one gets a locked song, once, either as a
// gift or after a mission of a few songs. This service learns of the launch, keeps the record in the profile and gives
// the song; the steps of ReturnSteps.h ask it what to show. While the feature flag is off nothing is ever due.
// A build contains it by listing its asset in "data/settings/KeshGDKServiceLoader.json".
#pragma once
#include "app/KeshGDKServiceLoader.h"
#include "app/Message.h"
#include "engine/task/Routine.h"
#include "player/profile/FeatureRecords.h"
#include "player/profile/SongRecords.h"
#include "social/Room.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/RuntimeData.h"

namespace social {

class AppShortcutsReturnService : public navigation::IApplicationFocusListener,
                                  public app::IKeshGDKService,
                                  public Tracked {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    struct PopupType {
        static constexpr const char *REWARD = "reward", *MISSION = "mission";
    };

    void Initialize() override;
    bool IsInitialized() const override { return _started; }
    void Dispose() override;
    void OnAppFocus(bool hasFocus) override;
    void FetchMissed();  // nobody listens for the focus during a song

    // The first of these after a launch begins the flow.
    bool IsNeedShowGiftRewardPopup();
    bool IsNeedShowMissionPopup();
    bool IsNeedShowMissionRewardPopup();

    static Song NextSongWillUnlock();      // none when all are open
    static Song GetSuggestedSongToPlay();  // the open one that was played least
    static player::AppShortcutReturnData& Record();
    static int TotalSongNeedToPlay() { return Record().targetSongToReward; }
    static int CurrentSongPlayed() { return Record().currentSongCount; }

    // Each saves the profile.
    static void UpdateLastSongCountShowInPopup();
    static void CompleteGiftReward() { Reward(player::UNLOCK_METHOD::APP_SHORTCUT_RETURN_GIFT); }
    static void CompleteMissionReward() { Reward(player::UNLOCK_METHOD::APP_SHORTCUT_RETURN_MISSION_REWARD); }
    static void CompleteMission();
    static void ResetData();  // for developers: the next launch begins a flow again

    bool IsProcessing = false;  // the steps of one screen are running

private:
    Routine Start();
    void FetchAndHandler();
    void StoreShortcutData(std::string shortcutId);
    void LogShortcutAnalyticEvent() const;
    bool IsRunning(player::LaunchedType flow);
    void CheckStartLaunch() const;
    void OnStartSong(const app::Message&);
    static void Reward(player::UNLOCK_METHOD method);

    std::vector<Shared<navigation::IUIProgress>> steps;
    std::string _currentShortcutID, _shortcutAnalyticValue;  // until the game next regains focus
    bool _started = false;
};

class AppShortcutReturnServiceSO : public app::KeshGDKServiceSOOf<AppShortcutsReturnService> {
public:
    void Initialize() override;
    static void Describe(TypeBuilder<AppShortcutReturnServiceSO>& t);
};

}  // namespace social
