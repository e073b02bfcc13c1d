// Invites the player to sign in, so that his profile is kept in the cloud. Only the developers' panel opens it.
#pragma once
#include "social/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace social {

class LoginMessagePopup : public navigation::SVView {
public:
    void OnLoginClick();
    // Signs in at the platform and then at the cloud; a failure ends in a message. It outlasts the popup.
    void SignIn();
    void OnCloseClick() { OnClose(); }
    void CloseScene() { OnClose(); }

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<LoginMessagePopup>& t);

private:
    bool hasSignedIn = false;  // since it was opened
};

}  // namespace social
