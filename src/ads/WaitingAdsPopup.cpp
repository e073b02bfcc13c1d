/*
 * Follows the wait in AdHelper: the back key only announces the cancel, and the popup closes in
 * the frame that finds the wait over.
 */
#include "ads/WaitingAdsPopup.h"

#include "ads/AdHelper.h"
#include "app/MessageBus.h"

namespace ads {

void WaitingAdsPopup::Describe(TypeBuilder<WaitingAdsPopup>& t) { t.Base<SVView>(); }
REGISTER_COMPONENT(WaitingAdsPopup);

void WaitingAdsPopup::OnKeyBack() {
    if (AdHelper::IsWaitingForVideo()) app::MessageBus::Announce(app::MessageBusType::WaitingAdsCancel);
}

void WaitingAdsPopup::OnFrame() {
    if (!AdHelper::IsWaitingForVideo()) OnClose();
}

}  // namespace ads
