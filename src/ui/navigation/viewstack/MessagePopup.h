// A message with a fixed set of answers, chosen by its type:
//
//     MessagePopup::MessagePopupData data{.type = MessagePopupType::Ok, .title = ..., .content = ...};
//     SV_Root::Instance()->LoadPopup(PopupID::MessagePopup, data);
#pragma once
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace navigation {

class VisualState;

enum class MessagePopupType : int { YesNo = 0, Confirm = 1, Ok = 2, Import = 3, Later = 4 };
void Describe(EnumBuilder<MessagePopupType>& e);

class MessagePopup : public SVView {
public:
    struct MessagePopupData {
        MessagePopupType type = MessagePopupType::YesNo;
        std::string title;
        std::string content;
        Callback<> OnYes;
        Callback<> OnNo;
        Callback<> OnConfirm;
        Callback<> OnOK;
        Callback<> OnClose;               // whichever way it closes
        bool clearCloseCallback = false;  // but not by confirming
        bool showClose = true;
        bool isPlainText = false;  // for content that comes from outside: no tags are read in it
        Callback<> OnShowComplete;
        Callback<> OnHideComplete;
    };

    Ref<Label> title;
    Ref<Label> content;
    Ref<VisualState> vs;  // a state for each type
    Ref<SceneObject> closeBtn;
    std::optional<MessagePopupData> messageData;

    void OnYesBtnClicked();
    void OnNoBtnClicked();
    void OnConfirmClicked();
    void OnOkClicked();

    void OnSet(const Value& data) override;
    void OnClose() override;
    void OnAfterShow() override;
    void OnAfterHide() override;
    static void Describe(TypeBuilder<MessagePopup>& t);

private:
    void Answer(Callback<> MessagePopupData::* callback);
    Callback<> onHidden;
};

}  // namespace navigation
