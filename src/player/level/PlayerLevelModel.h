// The player's level, experience and gifts, in a file of their own. The level service writes the first two, the reward
// service the lists. The profile keeps an older count beside it, and neither knows of the other.
#pragma once
#include "player/Room.h"

namespace player {

struct PlayerLevelSaveData {
    int PlayerLevel = 0;
    uint32_t CurrentExp = 0;  // inside the level
    uint32_t AccumulatedExp = 0;
    std::vector<uint32_t> MilestoneRewardsClaimed;  // levels, in the order of their grants
    std::vector<uint32_t> MilestoneRewardsCached;   // levels whose rewards wait

    void Reset() { *this = {}; }
    static void Describe(TypeBuilder<PlayerLevelSaveData>& t);
};

class PlayerLevelModel : public Tracked {
public:
    static constexpr const char* SAVE_FILE_NAME = "PlayerLevelServiceSave";

    PlayerLevelModel();

    int GetPlayerLevel() const { return data.PlayerLevel; }
    uint32_t GetCurrentExp() const { return data.CurrentExp; }
    uint32_t GetAccumulatedExp() const { return data.AccumulatedExp; }

    // These save.
    uint32_t AddExp(uint32_t exp);  // gives the experience inside the level
    void ModifyPlayerLevel(int newLevel) { ModifyPlayerLevel(newLevel, data.CurrentExp); }
    void ModifyPlayerLevel(int newLevel, uint32_t newExp);
    void Clear();
    void Save();

    // These do not.
    const std::vector<uint32_t>& GetMilestoneRewardsClaimed() const { return data.MilestoneRewardsClaimed; }
    const std::vector<uint32_t>& GetMilestoneRewardsCached() const { return data.MilestoneRewardsCached; }
    bool IsClaimed(int level) const { return std::ranges::count(data.MilestoneRewardsClaimed, uint32_t(level)) > 0; }
    bool IsCached(int level) const { return std::ranges::count(data.MilestoneRewardsCached, uint32_t(level)) > 0; }
    void AddMilestoneRewardClaimed(int level) { data.MilestoneRewardsClaimed.push_back(uint32_t(level)); }
    void AddMilestoneRewardCached(int level) { data.MilestoneRewardsCached.push_back(uint32_t(level)); }
    void RemoveMilestoneRewardCached(int level) { std::erase(data.MilestoneRewardsCached, uint32_t(level)); }

private:
    PlayerLevelSaveData data;
};

}  // namespace player
