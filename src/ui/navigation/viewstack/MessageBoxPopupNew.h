// The message box: a title, a message and up to two answers, as MessageBoxDataModel.h tells them.
//
//     SceneManager::Instance()->OpenPopup(Scenes::MessageBoxPopupNew, box);
//
// A touch beside the box does what the back key does. A button without a text is not shown.
#pragma once
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace navigation {

class VisualState;

class MessageBoxPopupNew : public SVView {
public:
    Ref<Label> lblTitle;
    Ref<Label> lblMessage;
    Ref<Label> lblYes;
    Ref<Label> lblNo;
    Ref<SceneObject> exitObj;
    Ref<VisualState> look;  // "Go" or "Stay": which answer is lit
    std::optional<MessageBoxDataModel> messageData;

    void OnYesButtonClicked();
    void OnNoButtonClicked();

    void OnKeyBack() override;
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    static void Describe(TypeBuilder<MessageBoxPopupNew>& t);

private:
    void Answer(const Callback<>& clicked, const Callback<>& complete);
    Routine CloseLater(float seconds);
};

}  // namespace navigation
