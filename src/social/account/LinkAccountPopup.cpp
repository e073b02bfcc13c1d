/*
 * Leads a tap on the button to the Apple sign-in and shows whether the account is linked. Refresh
 * sets the button from the helper's own state, both when the popup opens and when a login is
 * reported. Either click handler raises the loading screen and closes the popup.
 */
#include "social/account/LinkAccountPopup.h"

#include "devtools/DeveloperEntry.h"
#include "player/session/GlobalService.h"
#include "social/account/SignInWithAppleHelper.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace social {

REGISTER_COMPONENT(LinkAccountPopup);
DEVELOPER_ENTRY("Account/Link", From::Home,
                [] { navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::LinkAccountPopup); });

void LinkAccountPopup::Describe(TypeBuilder<LinkAccountPopup>& t) {
    t.Base<SVView>();
    t.Field<&LinkAccountPopup::buttonVS>();
    t.Operations<&LinkAccountPopup::OnAppleClick, &LinkAccountPopup::OnSignInAppleClick>();
}

void LinkAccountPopup::OnSet(const Value& data) {
    SVView::OnSet(data);
    Refresh();
}

void LinkAccountPopup::Refresh() {
    isLoggingIn = false;
    buttonVS->Object()->SetActive(true);
    // State 2 is set only when logged in; otherwise the button keeps the state it has.
    if (SignInWithAppleHelper::IsLoggedIn()) buttonVS->SetState(2);
}

void LinkAccountPopup::OnAppleClick() {
    if (SignInWithAppleHelper::IsLoggedIn()) {
        player::GlobalService::Instance()->LoadingScreen(true);
        return OnClose();
    }
    isLoggingIn = false;
    OnSignInAppleClick();
}

void LinkAccountPopup::OnSignInAppleClick() {
    // The flag is raised by the same test that reads it, so a second call cannot start another
    // login before Refresh or OnAppleClick lowers it.
    if (SignInWithAppleHelper::IsLoggedIn() || std::exchange(isLoggingIn, true)) return;
    // Added before Login, so that a result reported within that call is heard.
    SignInWithAppleHelper::OnLoggedIn->Add(this, &LinkAccountPopup::OnLoggedIn);
    player::GlobalService::Instance()->LoadingScreen(true);
    SignInWithAppleHelper::Login();
    OnClose();
}

void LinkAccountPopup::OnClose() {
    SVView::OnClose();
    // Also reached when no login was begun and nothing was added.
    SignInWithAppleHelper::OnLoggedIn->Remove(this, &LinkAccountPopup::OnLoggedIn);
}

}  // namespace social
