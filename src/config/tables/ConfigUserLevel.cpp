/*
 * Maps the level rows and finds the highest level by scanning them all, so the rows need not be
 * sorted for it.
 */
#include "config/tables/ConfigUserLevel.h"

namespace config {

void ConfigUserLevelItem::Describe(TypeBuilder<ConfigUserLevelItem>& t) {
    using C = ConfigUserLevelItem;
    t.Fields<&C::level, &C::expTotal, &C::expNextToLevelUp, &C::rewardCoin, &C::rewardRuby, &C::rewardSong>();
}

int ConfigUserLevel::GetMaxLevelInConfig() const {
    int highest = 0;
    for (const auto& row : records) highest = std::max(highest, row->level);
    return highest;
}

}  // namespace config
