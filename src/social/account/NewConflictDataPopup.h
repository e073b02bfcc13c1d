// Lets the player choose between the cloud's profile and the device's; opened with a ConflictDataHandle. Who leaves
// without choosing is signed out again.
#pragma once
#include "social/account/ConflictChoice.h"
#include "ui/navigation/viewstack/SVView.h"

namespace social {

class NewConflictDataPopup : public navigation::SVView {
public:
    void OnYesBtnTap() { Choose(true); }
    void OnNoBtnTap() { choice->AskToConfirm(); }
    void OnUsingLocaldata() { Choose(false); }
    void OnReturnConflictData() { choice->StopAsking(); }
    void CloseSync() { OnClose(); }

    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnKeyBack() override;
    void OnClose() override;
    static void Describe(TypeBuilder<NewConflictDataPopup>& t);

private:
    void Choose(bool isUsingServer);

    Ref<ConflictChoice> choice;
    bool isOpen = false;
};

}  // namespace social
