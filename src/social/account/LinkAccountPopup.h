// Offers to link the platform's own account to the profile.
#pragma once
#include "social/Room.h"
#include "ui/navigation/viewstack/SVView.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace social {

class LinkAccountPopup : public navigation::SVView {
public:
    void OnAppleClick();
    void OnSignInAppleClick();

    void OnSet(const Value& data) override;
    void OnClose() override;
    static void Describe(TypeBuilder<LinkAccountPopup>& t);

private:
    void Refresh();
    void OnLoggedIn(bool) { Refresh(); }

    Ref<navigation::VisualState> buttonVS;  // state 2: linked
    bool isLoggingIn = false;
};

}  // namespace social
