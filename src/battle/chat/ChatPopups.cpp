/*
 * Runs two popups of the chat: one that asks for consent to its terms, and one that shows how long
 * a ban still lasts. The first gets its texts and callback through OnSet and holds them until
 * OnClose; in between, a confirmation counts only with the box ticked.
 */
#include "battle/chat/ChatPopups.h"

#include "app/Deployment.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace battle {

void AcceptTermsChatPopUp::OnEnable() {
    SVView::OnEnable();
    // Each showing starts unticked. The button's look is set by the direct call below and does not
    // depend on a change being reported.
    toggle->SetQuiet(false);
    toggle->OnChanged.AddOnce(this, &AcceptTermsChatPopUp::CheckButtonConfirmStatus);
    CheckButtonConfirmStatus(false);
}

void AcceptTermsChatPopUp::CheckButtonConfirmStatus(bool isTicked) {
    // Only the look changes; OnConfirmClicked checks the tick itself.
    btnAccept->color.a = txt_btnAccept->color.a = isTicked ? 1 : 0.4f;
}

void AcceptTermsChatPopUp::OnSet(const Value& data) {
    if (!data.Is<AcceptTermsChatPopupData>()) Log::Warning("Data is null!");
    // Data of another type is replaced by an empty default, so messageData is set in either case.
    messageData = data.Get(AcceptTermsChatPopupData());
    title->SetText(messageData->title);
    content->SetText(messageData->content);
    if (closeBtn) closeBtn->SetActive(messageData->showClose);
}

void AcceptTermsChatPopUp::OnConfirmClicked() {
    if (!messageData) return;
    if (toggle->IsOn()) {
        // The callback comes before OnClose, which drops the data that holds it. A further click
        // then finds no data and does nothing.
        messageData->OnConfirm();
        OnClose();
    } else if (!effectCheckBox->IsPlaying()) {
        // Without the tick the effect points to the check box; it is not restarted while it plays.
        effectCheckBox->Play();
    }
}

void AcceptTermsChatPopUp::TermsAndConditions() {
    OpenAddress(app::ServiceAddress("documents", "/terms-and-conditions/"));
}

void AcceptTermsChatPopUp::OnClose() {
    SVView::OnClose();
    messageData.reset();
}

void AcceptTermsChatPopUp::Describe(TypeBuilder<AcceptTermsChatPopUp>& t) {
    using A = AcceptTermsChatPopUp;
    t.Base<SVView>();
    t.Fields<&A::title, &A::content, &A::closeBtn, &A::toggle, &A::btnAccept, &A::txt_btnAccept, &A::effectCheckBox>();
    t.Operations<&A::OnConfirmClicked, &A::TermsAndConditions>();
}
REGISTER_COMPONENT(AcceptTermsChatPopUp);

// Hours are counted in all, also beyond a day and beyond 99.
void WarningChatFeaturePopup::RefreshUI(int sec) {
    // 90061 seconds read 25:01:01.
    lblMidTime->SetText(Format("{0:00}:{1:00}:{2:00}", sec / 3600, sec / 60 % 60, sec % 60));
}

void WarningChatFeaturePopup::Describe(TypeBuilder<WarningChatFeaturePopup>& t) {
    t.Base<SVView>();
    t.Field<&WarningChatFeaturePopup::lblMidTime>();
    t.Operation<&WarningChatFeaturePopup::OnOkayButtonClicked>();
}
REGISTER_COMPONENT(WarningChatFeaturePopup);

}  // namespace battle
