/*
 * Shows one popup in two guises, forced or optional. OnSet receives the request and fixes the
 * guise in isForceUpdate, which the update button later reads to choose the matching log entry and
 * version. The rules and the logging come from RequireUpdatePopupHandler.
 */
#include "ui/home/prompts/RequireUpdatePopup.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/device/Device.h"
#include "ui/home/prompts/RequireUpdatePopupHandler.h"

namespace home {

using config::ConfigManager;

using Updates = RequireUpdatePopupHandler;

REGISTER_COMPONENT(RequireUpdatePopup);

void RequireUpdatePopup::Describe(TypeBuilder<RequireUpdatePopup>& t) {
    using R = RequireUpdatePopup;
    t.Base<MessagePopup>();
    t.Fields<&R::popupVS, &R::titleForce, &R::messForce, &R::titleOptional, &R::messOptional>();
    t.Operations<&R::ButtonUpdate_OnClick, &R::ButtonNotNow_OnClick>();
}

REGISTER_COMPONENT(SpecialThankPopup);

void SpecialThankPopup::Describe(TypeBuilder<SpecialThankPopup>& t) { t.Base<SVView>(); }

void RequireUpdatePopup::OnSet(const Value& opened) {
    const auto request = opened.Get<RequireUpdatePopupData>();
    // The base class gets the message part alone. If the popup was opened without a request, it
    // gets an empty value and the defaults below give the optional guise.
    MessagePopup::OnSet(request ? Value(request->messageData) : Value());
    const auto shown = request.value_or(RequireUpdatePopupData());
    isForceUpdate = shown.isForceUpdate;
    (isForceUpdate ? titleForce : titleOptional)->SetText(shown.messageData.title);
    (isForceUpdate ? messForce : messOptional)->SetText(shown.messageData.content);
    // State 0 is the forced guise and 1 the optional one, in the order set up in the template.
    popupVS->SetState(isForceUpdate ? 0 : 1, true);
}

void RequireUpdatePopup::ButtonUpdate_OnClick() {
    if (isForceUpdate)
        Updates::LogForceUpdateClicked(Updates::Rules().forceVersion, Device().appVersion);
    else
        Updates::LogOptionalUpdateClicked(Updates::Rules().optionalVersion, Device().appVersion);
    const auto store = ConfigManager::Instance()->configsFrb->forceUpdateConfig;
    // The popup is not closed here, so it is still there when the player returns from the store
    // without an update.
    OpenAddress((store ? *store : config::ForceUpdateConfig()).linkUpdateGame());
}

void RequireUpdatePopup::ButtonNotNow_OnClick() {
    Updates::LogOptionalUpdateCanceled(Updates::Rules().optionalVersion, Device().appVersion);
    OnClose();
}

}  // namespace home
