/*
 * Drives a group of sign-in buttons from three sources: the player's clicks, the message bus and
 * the platform's sign-in event. A click sets isLoggingIn and puts up the loading screen; news of a
 * login resets label, state and flag through Refresh. Listening lasts from OnEnable to OnDisable.
 * Should no news come after the player returns to the app, a timer does the reset.
 */
#include "social/account/SignInButtonGroup.h"

#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "player/session/GlobalService.h"
#include "social/account/SignInWithAppleHelper.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace social {

REGISTER_COMPONENT(SignInButtonGroup);
DEVELOPER_ENTRY("Account/Sign-in buttons", From::Home, [] { devtools::ShowPage("developer/sign_in"); });

void SignInButtonGroup::Describe(TypeBuilder<SignInButtonGroup>& t) {
    using S = SignInButtonGroup;
    t.Base<Component>();
    t.Fields<&S::visualState, &S::loginText, &S::target, &S::showingLinked, &S::OnLoginFBClicked, &S::showLinkBtn,
             &S::deactiveAfterLogin>();
    t.Operations<&S::OnSignInAppleClick, &S::OnLinkAppleClick, &S::GetCredentialState>();
}

void SignInButtonGroup::OnCreate() {
    const auto button = target ? target->GetComponent<Button>() : nullptr;
    // Only the first binding goes and later ones stay; the test for empty is needed because an
    // empty list has nothing at begin() to erase.
    if (button && !button->onClick.empty()) button->onClick.erase(button->onClick.begin());
}

app::MessageBus::Listeners SignInButtonGroup::Listeners() {
    using enum app::MessageBusType;
    // The same pairs are built for each call, so OnDisable unsubscribes just what OnEnable
    // subscribed. The handler `ended` also raises OnStatusChanged, while `news` only refreshes.
    const app::MessageBus::MessageHandler news{this, &SignInButtonGroup::OnNews};
    const app::MessageBus::MessageHandler ended{this, &SignInButtonGroup::OnAttemptEnded};
    return {{FinishGetInfoFacebook, ended}, {FacebookLoginFailed, ended}, {LogedIntoServer, news},
            {LoginParseFailed, news},       {LinkAccountChanged, news},   {LanguageChanged, news}};
}

void SignInButtonGroup::OnEnable() {
    Refresh();
    app::MessageBus::Subscribe(Listeners());
    SignInWithAppleHelper::OnLoggedIn->Add(this, &SignInButtonGroup::OnLoggedIn);
}

void SignInButtonGroup::OnDisable() {
    app::MessageBus::Unsubscribe(Listeners());
    SignInWithAppleHelper::OnLoggedIn->Remove(this, &SignInButtonGroup::OnLoggedIn);
}

void SignInButtonGroup::Refresh() {
    isLoggingIn = false;
    loginText->SetText(Localization::Get("200"));
    if (visualState) visualState->SetState(FACEBOOK);
}

void SignInButtonGroup::OnAttemptEnded(const app::Message&) {
    Refresh();
    OnStatusChanged.Raise();
}

void SignInButtonGroup::OnSignInAppleClick() {
    // This test comes first, so an offline player gets the message even while a linked account is
    // shown.
    if (!Device().IsOnline()) {
        const navigation::MessagePopup::MessagePopupData offline{.type = navigation::MessagePopupType::Ok,
                                                                 .title = Localization::Get("325"),
                                                                 .content = Localization::Get("849")};
        return navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessagePopup, offline);
    }
    if (showingLinked) return;
    isLoggingIn = true;
    player::GlobalService::Instance()->LoadingScreen(true);
}

void SignInButtonGroup::OnLinkAppleClick() {
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::LinkAccountPopup);
}

void SignInButtonGroup::GetCredentialState() { SignInWithAppleHelper::CheckCredentialState(); }

void SignInButtonGroup::OnLoggedIn(bool status) {
    Refresh();
    Log::Info(Format("[Apple] SignInWithAppleButton: {0}", status));
    player::GlobalService::Instance()->LoadingScreen(false);
    OnStatusChanged.Raise();
}

void SignInButtonGroup::OnPauseApp(bool paused) {
    if (paused || !isLoggingIn) return;
    // Each return to the app during an attempt starts the wait anew: back at second 0 and again at
    // second 2, the first wait is stopped and Refresh runs at second 5.
    timeoutCoroutine.Stop();
    timeoutCoroutine = RunRoutine(GiveUpSoon());
}

Routine SignInButtonGroup::GiveUpSoon() {
    co_await Seconds(3);
    // Refresh alone, so OnStatusChanged isn't raised when the wait runs out.
    Refresh();
}

}  // namespace social
