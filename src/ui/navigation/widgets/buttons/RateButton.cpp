/*
 * Takes the store address from the game's configuration and opens it on a tap, once the click has
 * been logged.
 */
#include "ui/navigation/widgets/buttons/RateButton.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/device/Device.h"

namespace navigation {

REGISTER_COMPONENT(RateButton);

void RateButton::Describe(TypeBuilder<RateButton>& t) {
    t.Base<Component>();
    t.Operation<&RateButton::OpenExternalRatingUI>();
}

void RateButton::OnStart() { url = app::Singleton::GameConfigManager()->GameInfo()->AppStoreUrl(); }

void RateButton::OpenExternalRatingUI() {
    // OnStart does nothing but fill url, so it can be run early here and again by the engine
    // later.
    if (url.empty()) OnStart();  // a popup may call one that was never shown
    analytics::AnalyticsHelper::LogNormal(analytics::AnalyticsHelper::RATING_CLICK);
    OpenAddress(url);
}

}  // namespace navigation
