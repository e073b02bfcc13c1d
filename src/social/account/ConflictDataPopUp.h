// The older form of the choice between the cloud's profile and the device's, as a scene. It shows only the cloud's, and
// cannot be left without an answer.
#pragma once
#include "social/account/ConflictChoice.h"
#include "ui/navigation/SSController.h"

namespace social {

class ConflictDataPopUp : public navigation::SSController {
public:
    void OnYesBtnTap() { Choose(true); }
    void OnNoBtnTap() { choice->AskToConfirm(); }
    void OnUsingLocaldata() { Choose(false); }
    void OnReturnConflictData() { choice->StopAsking(); }
    void CloseSync();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<ConflictDataPopUp>& t);

private:
    void Choose(bool isUsingServer);

    Ref<ConflictChoice> choice;
};

}  // namespace social
