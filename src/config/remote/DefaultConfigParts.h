// Records within DefaultConfig that only their own screens read.
#pragma once
#include "config/Room.h"
#include "config/remote/VersionedValues.h"

namespace config {

struct SessionInfo {
    std::vector<int> revive_times;
    static void Describe(TypeBuilder<SessionInfo>& t);
};

// When a lost run offers two ways to go on.
struct Continue2ButtonConfig {
    bool enable = false;
    std::vector<SessionInfo> session_each_day;
    bool all_time = false;
    static void Describe(TypeBuilder<Continue2ButtonConfig>& t);
};

// Asking for leave to track.
struct IDFAConfig {
    BoolConfigByVersion enable;
    int idfaPopupShowTimes = 0;
    int rewardSongToShowPopup = -1;
    std::string notAllowTrackingSongUrl;
    static void Describe(TypeBuilder<IDFAConfig>& t);
};

// From how many crowns on the ranking of battles is open.
struct BattleRankingConfig {
    BoolConfigByVersion enable;
    int crown = 0;

    bool IsEnable();
    int localCrown = 0;
    static void Describe(TypeBuilder<BattleRankingConfig>& t);
};

}  // namespace config
