// The sign-in buttons of a screen. They follow what the bus tells of logins, and tell the screen when one has ended.
#pragma once
#include "app/MessageBus.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "social/Room.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace social {

class SignInButtonGroup : public Component {
public:
    // The states of `visualState`.
    static constexpr const char *NORMAL = "Normal", *FACEBOOK = "Facebook", *LINKED_FACEBOOK = "LinkedFacebook",
                                *LINKED_APPLE = "LinkedApple", *DEACTIVE = "Deactive", *APPLE = "Apple";

    Event<> OnStatusChanged;
    bool isLoggingIn = false;

    void OnSignInAppleClick();
    void OnLinkAppleClick();
    void GetCredentialState();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<SignInButtonGroup>& t);

private:
    app::MessageBus::Listeners Listeners();
    void Refresh();
    void OnNews(const app::Message&) { Refresh(); }
    void OnAttemptEnded(const app::Message&);
    void OnLoggedIn(bool status);
    Routine GiveUpSoon();

    Ref<navigation::VisualState> visualState;  // optional
    Ref<Label> loginText;
    Ref<SceneObject> target;     // optional: its button's first binding is not to run
    bool showingLinked = false;  // the button shows an account that is linked already, and does nothing
    // What screens may say of their buttons; no sign-in acts on it.
    std::vector<Binding> OnLoginFBClicked;
    bool showLinkBtn = false, deactiveAfterLogin = false;
    RoutineHandle timeoutCoroutine;
};

}  // namespace social
