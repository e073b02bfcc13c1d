#include "config/tables/RewardTables.h"

namespace config {

void ConfigLevelRewardModel::Describe(TypeBuilder<ConfigLevelRewardModel>& t) {
    using C = ConfigLevelRewardModel;
    t.Fields<&C::level, &C::diamond, &C::coin, &C::song, &C::continue_item>();
}

void ConfigDailyRewardModel::Describe(TypeBuilder<ConfigDailyRewardModel>& t) {
    using C = ConfigDailyRewardModel;
    t.Fields<&C::day, &C::coin, &C::diamond, &C::song, &C::hightlight, &C::continue_item>();
}

int ConfigLevelReward::GetTotalRByLevel(int lvl) const {
    const auto above = std::ranges::find_if(records, [lvl](const Row& row) { return row->level > lvl; });
    return static_cast<int>(above - records.begin());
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
