// What may stand between a player and the chat: its terms, once, and a ban.
#pragma once
#include "battle/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
class Toggle;
}  // namespace engine

namespace battle {

struct AcceptTermsChatPopupData {
    std::string title, content;
    bool showClose = true;
    Callback<> OnConfirm;
};

class AcceptTermsChatPopUp : public navigation::SVView {
public:
    Ref<Label> title, content;
    Ref<SceneObject> closeBtn;  // optional
    Ref<Toggle> toggle;
    Ref<Image> btnAccept;
    Ref<Label> txt_btnAccept;
    Ref<ClipPlayer> effectCheckBox;  // points to the box that has not been ticked

    void OnConfirmClicked();
    void TermsAndConditions();

    void OnEnable() override;
    void OnSet(const Value& data) override;
    void OnClose() override;
    static void Describe(TypeBuilder<AcceptTermsChatPopUp>& t);

private:
    void CheckButtonConfirmStatus(bool isTicked);

    std::optional<AcceptTermsChatPopupData> messageData;
};

// It is opened with the seconds that the ban still lasts, and does not count them down.
class WarningChatFeaturePopup : public navigation::SVView {
public:
    Ref<Label> lblMidTime;

    void RefreshUI(int sec);
    void OnOkayButtonClicked() { OnClose(); }

    void OnSet(const Value& data) override { RefreshUI(data.Get<int>(0)); }
    static void Describe(TypeBuilder<WarningChatFeaturePopup>& t);
};

}  // namespace battle
