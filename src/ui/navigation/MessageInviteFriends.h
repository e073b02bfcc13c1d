// A plain message box with one answer, as a scene of its own, so that it can lie above other popups.
//
//     SceneManager::Instance()->OpenPopup(Scenes::MessageInviteFriends, MessageBoxDataModel{.message = text});
//
// With an OnYesButtonClicked it is up to that to close the box; without one the answer closes it. The back key gives
// the same answer, unless the data has a keyBack.
#pragma once
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Label;
}

namespace navigation {

class MessageInviteFriends : public SSController {
public:
    Ref<Label> lblTitle;
    Ref<Label> lblMessage;
    Ref<Label> lblYes;

    void OnYesButtonClicked();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<MessageInviteFriends>& t);

private:
    MessageBoxDataModel messageData;
};

}  // namespace navigation
