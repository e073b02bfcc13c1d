#include "analytics/AnalyticsHelper.h"
#include "engine/data/Settings.h"

namespace analytics {
namespace {

TEST(AnalyticsHelper, CountsOutlastTheEvent) {
    Settings::DeleteAll();
    LogLines lines;
    AnalyticsHelper::LogNormal("tab");
    AnalyticsHelper::LogNormal("tab");
    AnalyticsHelper::LogEventWithAccummulatedUpdate("tab", {{"accumulated_count", 9}, {"from", "home"}});
    EXPECT_EQ(lines.Count("tab: accumulated_count = 1"), 1);
    EXPECT_EQ(lines.Count("tab: accumulated_count = 2"), 1);
    EXPECT_EQ(lines.Count("tab: accumulated_count = 9, from = home"), 1);
    EXPECT_EQ(AnalyticsHelper::GetAccumulatedCount("tab", 1), 3);

    for (int call = 1; call <= 12; ++call) {
        AnalyticsHelper::LogEventPer2Times("twice");
        AnalyticsHelper::LogEventWithNumber("revive", "revives", AnalyticsHelper::LOG_CONTINUE_CLICK_LIST, {});
    }
    EXPECT_EQ(lines.Count("twice"), 6);
    EXPECT_EQ(lines.Count("revive_9") + lines.Count("revive_12"), 2);
    EXPECT_EQ(lines.Count("revive"), 2);
}

}  // namespace
}  // namespace analytics
