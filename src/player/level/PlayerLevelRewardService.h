// The gifts of the level journey. A level that has some is a milestone: once it is reached its gifts wait, until the
// player claims all that wait with one tap on the journey screen.
#pragma once
#include "player/level/LevelSignals.h"
#include "player/level/PlayerLevelModel.h"
#include "player/level/RewardItems.h"

namespace player {

// The milestones of the level flag, in its order. Of two for the same level the first counts.
class LevelRewardMilestone {
public:
    using Rewards = std::vector<config::PlayerLevelReward>;

    void ApplyRemoteConfig(const config::PlayerLevelConfig& config);
    bool IsMilestoneLevel(int level) const { return RewardMap.Has(level); }
    std::vector<int> GetMilestoneLevels() const;

    Dictionary<int, Rewards> RewardMap;
};

class PlayerLevelRewardService : public Tracked {
public:
    PlayerLevelRewardService(Ref<app::SignalBus> signalBus, Ref<PlayerLevelModel> model);

    // Until then nothing waits and nothing is granted.
    void ApplyLevelRewardConfigs(LevelRewardMilestone milestone) { table = std::move(milestone); }
    bool IsValid() const { return table.has_value(); }

    void GrantAllCachedReward();
    // Milestones that came below the player's level with a new table begin to wait.
    void ValidateMilestoneReward();
    std::vector<Shared<IRewardItem>> GetRewardItems(int level) const;

    static void Describe(TypeBuilder<PlayerLevelRewardService>& t);

private:
    Shared<IRewardItem> PayCoinsInstead(int level);  // none without a wallet
    void OnPlayerLevelChanged(const PlayerLevelChangedSignal&);
    int CacheReached();  // gives how many

    Ref<app::SignalBus> _signalBus;
    Ref<PlayerLevelModel> _model;
    Ref<JourneyRewardAssetConfig> _assetConfig;
    std::optional<LevelRewardMilestone> table;
};

}  // namespace player
