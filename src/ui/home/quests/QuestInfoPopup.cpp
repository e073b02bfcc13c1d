/*
 * Opens the popup that explains missions and logs each opening with a running number.
 */
#include "ui/home/quests/QuestInfoPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

REGISTER_COMPONENT(QuestInfoPopup);

void QuestInfoPopup::Show() {
    using analytics::AnalyticsHelper;
    constexpr auto Name = "mission_info_shown";
    const int times = AnalyticsHelper::GetAccumulatedCount(Name, 1);
    AnalyticsHelper::LogNormalAnalyticParamInt(Name, "accumulated_count", times);
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::QuestInfo, {}, true, 0);
    // Raised only after the event is logged, so the event carries the number read before this
    // opening.
    AnalyticsHelper::SetAccummulatedCount(Name, times + 1);
}

}  // namespace home
