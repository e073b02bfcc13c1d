/*
 * Shows a message whose answers depend on its type and passes the player's choice to the callbacks
 * in MessagePopupData. An answer runs its own callback, then OnClose, which reports the closing;
 * OnAfterHide reports last, once the view has gone.
 */
#include "ui/navigation/viewstack/MessagePopup.h"

#include "app/LogV2.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

REGISTER_COMPONENT(MessagePopup);

void Describe(EnumBuilder<MessagePopupType>& e) {
    using enum MessagePopupType;
    e.Values<YesNo, Confirm, Ok, Import, Later>();
}

void MessagePopup::Describe(TypeBuilder<MessagePopup>& t) {
    using M = MessagePopup;
    t.Base<SVView>();
    t.Fields<&M::title, &M::content, &M::vs, &M::closeBtn>();
    t.Operations<&M::OnYesBtnClicked, &M::OnNoBtnClicked, &M::OnConfirmClicked, &M::OnOkClicked>();
}

void MessagePopup::OnSet(const Value& opened) {
    messageData = opened.Get<MessagePopupData>();
    if (!messageData) app::LogV2::LogWarning("Data is null!");
    const auto shown = messageData.value_or(MessagePopupData());
    // Kept apart from messageData, which OnClose empties before the view has finished hiding.
    onHidden = shown.OnHideComplete;
    if (title) title->SetText(shown.title);
    if (content) content->richText = !shown.isPlainText;
    if (content) content->SetText(shown.content);
    if (vs) vs->SetState(static_cast<int>(shown.type));
    if (closeBtn) closeBtn->SetActive(shown.showClose);
}

void MessagePopup::Answer(Callback<> MessagePopupData::* callback) {
    if (!messageData) return;
    // Copied first, because the callback may close the popup and so empty messageData while it is
    // still running.
    const auto answered = (*messageData).*callback;
    Guarded([&] { answered(); });
    OnClose();
}

void MessagePopup::OnYesBtnClicked() { Answer(&MessagePopupData::OnYes); }
void MessagePopup::OnNoBtnClicked() { Answer(&MessagePopupData::OnNo); }

void MessagePopup::OnConfirmClicked() {
    // Has to come before Answer, whose OnClose would otherwise call this callback.
    if (messageData && messageData->clearCloseCallback) messageData->OnClose = {};
    Answer(&MessagePopupData::OnConfirm);
}

void MessagePopup::OnOkClicked() {
    // Without data Answer would return and leave the popup open, so this button closes it
    // directly.
    if (messageData) return Answer(&MessagePopupData::OnOK);
    OnClose();
}

void MessagePopup::OnClose() {
    SVView::OnClose();
    // The data is taken out before the callback runs, so a second close, even one from inside the
    // callback, reports nothing.
    const auto closed = std::exchange(messageData, {});
    if (closed) closed->OnClose();
}

void MessagePopup::OnAfterShow() {
    SVView::OnAfterShow();
    if (messageData) messageData->OnShowComplete();
}

void MessagePopup::OnAfterHide() {
    SVView::OnAfterHide();
    std::exchange(onHidden, {})();
}

}  // namespace navigation
