/*
 * Offers the social network's sign-in and carries it through to the game's own server. SignIn
 * starts SignInEverywhere, which gets the account, links it to the player data and then logs in to
 * the server. OnCloudLoginEnded either announces the success or takes the link back. This chain
 * hangs on the session and not on the popup, so it goes on after the popup has closed.
 */
#include "social/account/LoginMessagePopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "social/identity/PlatformIdentity.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/SceneManager.h"

namespace social {

using analytics::AnalyticsHelper;
using navigation::SceneManager;
using player::GlobalService;
using player::PlayerDataService;

namespace {

void OnCloudLoginEnded(bool hasWorked) {
    const auto session = GlobalService::Instance();
    if (!hasWorked) {
        // The account was linked before the server was asked, so a refusal has to undo that.
        PlayerDataService::Instance()->UnlinkFacebook();
        return session->ShowPopupLoginParseFail(Localization::Get("402"));
    }
    session->ReadyForSync(false);
    app::MessageBus::Announce({app::MessageBusType::FinishGetInfoFacebook});
    app::MessageBus::Announce({app::MessageBusType::LogedIntoServer});
}

Task<> SignInEverywhere() {
    const auto session = GlobalService::Instance();
    // Bound to the life of the session, because OnLoginClick may close the popup while the sign-in
    // is still open.
    const auto account = co_await SocialSignIn::Current().SignIn().With(session->LifeToken());
    // An account without an id means the sign-in gave none; nothing is linked yet, so announcing
    // it is enough.
    if (account["id"].Text().empty()) co_return app::MessageBus::Announce({app::MessageBusType::FacebookLoginFailed});
    PlayerDataService::Instance()->LinkFacebook(account);
    session->LoadingScreen(true);
    session->ProcessLoginAsFacebookUser({session, [](bool hasWorked) { OnCloudLoginEnded(hasWorked); }}, true);
}

}  // namespace

REGISTER_COMPONENT(LoginMessagePopup);
DEVELOPER_ENTRY("Account/Sign in", From::Home,
                [] { SceneManager::Instance()->OpenPopup(navigation::Scenes::LoginMessagePopup); });

void LoginMessagePopup::Describe(TypeBuilder<LoginMessagePopup>& t) {
    using L = LoginMessagePopup;
    t.Base<SVView>();
    t.Operations<&L::OnLoginClick, &L::SignIn, &L::OnCloseClick, &L::CloseScene>();
}

void LoginMessagePopup::OnSet(const Value& data) {
    SVView::OnSet(data);
    hasSignedIn = false;
}

void LoginMessagePopup::SignIn() {
    // One attempt for each opening. The network is tested first, so a tap made offline does not
    // use it up.
    if (Device().IsOnline() && !std::exchange(hasSignedIn, true)) SignInEverywhere();
}

// Does not sign in by itself: that is SignIn, an operation of its own. This one logs the click,
// closes the popup and, when offline, explains why nothing will follow.
void LoginMessagePopup::OnLoginClick() {
    AnalyticsHelper::LogFBLoginClick("message_popup");
    if (const auto result = results::ResultSceneController::Instance()) result->CheckAndSentEvent("log_in_facebook");
    OnClose();  // it would cover the message
    if (Device().IsOnline()) return;
    SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageInviteFriends,
                                        navigation::MessageBoxDataModel{.message = Localization::Get("402")});
    AnalyticsHelper::LogNormal(AnalyticsHelper::LOGIN_FAIL_POPUP_SHOW);
}

}  // namespace social
