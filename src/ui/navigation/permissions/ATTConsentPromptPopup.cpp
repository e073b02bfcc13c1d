/*
 * Reports the popup with its running number and placement, then lets MessagePopup take the data.
 */
#include "ui/navigation/permissions/ATTConsentPromptPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/IDFAHelper.h"
#include "engine/data/Settings.h"

namespace navigation {

void ATTConsentPromptPopup::OnSet(const Value& data) {
    LogShownEvent();
    MessagePopup::OnSet(data);
    // Data of another kind or none leaves the message unset; an empty one stands in, so that later
    // code finds a message.
    if (!messageData) messageData = MessagePopupData();
}

void ATTConsentPromptPopup::LogShownEvent() {
    using analytics::IDFAHelper;
    // The list alternates names and values. The number is 1 where none has been stored.
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        "pre_idfa_popup_shown",
        analytics::AnalyticsHelper::List{"order_number", Settings::GetInt(IDFAHelper::IDFA_POPUP_SHOW_COUNT, 1),
                                         "placement", *IDFAHelper::currentPlacement});
}

void ATTConsentPromptPopup::Describe(TypeBuilder<ATTConsentPromptPopup>& t) { t.Base<MessagePopup>(); }
REGISTER_COMPONENT(ATTConsentPromptPopup);

}  // namespace navigation
