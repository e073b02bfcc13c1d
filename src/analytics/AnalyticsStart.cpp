// The start of the services behind the facade.
// Stub: the attribution service, the collector and the second tracker are not started.
#include "analytics/AnalyticsHelper.h"

namespace analytics {

Task<> AnalyticsHelper::Initialize() { return ReadyTask(); }
Task<> AnalyticsHelper::InitAppsFlyer() { return ReadyTask(); }
void AnalyticsHelper::initCorAnalytic() {}
void AnalyticsHelper::InitializeTapStream() {}
void AnalyticsHelper::FireTapStreamEvent(Text) {}

}  // namespace analytics
