#include "config/device/TimeHelper.h"

namespace config {
namespace {

TEST(TimeHelper, CountsDays) {
    EXPECT_TRUE(TimeHelper::IsNextDay({2025, 6, 2, 23, 59}, {2025, 6, 3, 0, 1}));
    EXPECT_FALSE(TimeHelper::IsNextDay({2025, 6, 2, 0, 1}, {2025, 6, 2, 23, 59}));
    EXPECT_FALSE(TimeHelper::IsNextDay({2025, 6, 3}, {2025, 6, 2}));
    EXPECT_EQ(TimeHelper::ConvertStringToDate("2024-2-29", '-'), DateTime(2024, 2, 29));
    for (const auto* bad : {"2025-2-29", "2025-6", "soon", ""})
        EXPECT_EQ(TimeHelper::ConvertStringToDate(bad, '-'), DateTime(1970, 1, 1)) << bad;
    EXPECT_EQ(TimeHelper::GetDifferenceDayBetweenTimestampsWithNow("yesterday"), 0);
    EXPECT_EQ(TimeHelper::GetDifferenceDayBetweenTimestampsWithNow(DateTime::Now().AddDays(-2.5).Ticks()), 2);
}

}  // namespace
}  // namespace config
