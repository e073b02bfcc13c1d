/*
 * Names the public settings of the gateway's asset for the type description, on top of what
 * SettingsAsset describes; a setting added to the class needs its entry in this list to be
 * described too.
 */
#include "analytics/gateway/CountlyConfiguration.h"

namespace analytics {

void CountlyConfiguration::Describe(TypeBuilder<CountlyConfiguration>& t) {
    using C = CountlyConfiguration;
    t.Base<SettingsAsset>();
    t.Fields<&C::ServerUrl, &C::AppKey, &C::Salt, &C::EnablePost, &C::EnableTestMode, &C::EnableConsoleErrorLogging,
             &C::IgnoreSessionCooldown, &C::NotificationMode, &C::SessionDuration, &C::EnableManualSessionHandling,
             &C::EventQueueThreshold, &C::StoredRequestLimit, &C::TotalBreadcrumbsAllowed,
             &C::EnableAutomaticCrashReporting, &C::EnableSendEvent, &C::EnableFirebaseEvent>();
}
REGISTER_TYPE(CountlyConfiguration);

}  // namespace analytics
