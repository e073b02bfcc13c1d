/*
 * Maps the reward tables and answers questions about level rewards by joining the rows with the
 * claim state in the player's profile. The counts treat the rows up to a level as the front part
 * of the records, so the file has to list levels in ascending order.
 */
#include "config/tables/RewardTables.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "player/profile/PlayerDataService.h"

namespace config {

using player::RewardLevelState;

namespace {
RewardLevelState StateOf(const ConfigLevelRewardModel& reward) {
    return player::PlayerDataService::Instance()->GetStateLevelReward(reward.level);
}
}  // namespace

void ConfigLevelRewardModel::Describe(TypeBuilder<ConfigLevelRewardModel>& t) {
    using C = ConfigLevelRewardModel;
    t.Fields<&C::level, &C::diamond, &C::coin, &C::song, &C::continue_item>();
}

void ConfigDailyRewardModel::Describe(TypeBuilder<ConfigDailyRewardModel>& t) {
    using C = ConfigDailyRewardModel;
    t.Fields<&C::day, &C::coin, &C::diamond, &C::song, &C::hightlight, &C::continue_item>();
}

int ConfigLevelReward::GetTotalRByLevel(int lvl) const {
    // Stops at the first row above lvl. For levels 2, 2 and 4, lvl 3 gives 2, and lvl 4 finds no
    // such row and gives 3.
    const auto above = std::ranges::find_if(records, [lvl](const Row& row) { return row->level > lvl; });
    return static_cast<int>(above - records.begin());
}

int ConfigLevelReward::GetTotalRewardUnlocked(int lvl) const {
    return static_cast<int>(std::count_if(records.begin(), records.begin() + GetTotalRByLevel(lvl),
                                          [](const Row& row) { return StateOf(*row) == RewardLevelState::Unlock; }));
}

int ConfigLevelReward::GetIndexBycacheLevelItemRewardShow(int lvl) const {
    const int shown = ConfigManager::Instance()->configsFrb->cacheLevelItemRewardShow;
    if (shown == 0) return INT_MAX;
    int claimed = 0;
    // Walks back from the last row reached. With five rows reached, all claimed, and a setting of
    // 2, rows 4 and 3 are counted and 3 is returned.
    for (int i = GetTotalRByLevel(lvl) - 1; i >= 0; --i)
        if (StateOf(*records[i]) == RewardLevelState::Claimed && ++claimed == shown) return i;
    // Fewer claimed rows than the setting asks for: the list opens at its first row.
    return 0;
}

std::vector<int> ConfigLevelReward::GetDataLevel() const {
    std::vector<int> levels;
    for (const auto& row : records) levels.push_back(row->level);
    return levels;
}

int ConfigLevelReward::GetDistanBetweenLevel(int targetLevel, int otherLevel) const {
    int count = 0;
    if (otherLevel >= targetLevel) return count;
    for (const auto& row : records) {
        count += row->level == targetLevel;
        if (row->level == otherLevel) break;
    }
    return count;
}

}  // namespace config
