/*
 * Fills a message box from the MessageBoxDataModel it was opened with and reports how the player
 * left it. OnSet stores the data and sets the labels, OnAfterShow starts the closing timer if a
 * time is given, and both buttons end in Answer.
 */
#include "ui/navigation/viewstack/MessageBoxPopupNew.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

REGISTER_COMPONENT(MessageBoxPopupNew);

void MessageBoxPopupNew::Describe(TypeBuilder<MessageBoxPopupNew>& t) {
    using M = MessageBoxPopupNew;
    t.Base<SVView>();
    t.Fields<&M::lblTitle, &M::lblMessage, &M::lblYes, &M::lblNo, &M::exitObj, &M::look>();
    t.Operations<&M::OnYesButtonClicked, &M::OnNoButtonClicked>();
}

// A value that holds no model gives a default one, so labels and buttons never keep the texts of
// an earlier box.
void MessageBoxPopupNew::OnSet(const Value& opened) {
    messageData = opened.Get<MessageBoxDataModel>();
    const auto box = messageData.value_or(MessageBoxDataModel());
    if (exitObj) exitObj->SetActive(!box.keyBack);
    if (look) look->SetState(box.yesLeaves ? "Stay" : "Go");
    for (const auto& [label, text] : {std::pair(lblTitle, box.title), std::pair(lblMessage, box.message),
                                      std::pair(lblYes, box.messageYes), std::pair(lblNo, box.messageNo)}) {
        if (!label) continue;
        label->SetText(text);
        // A label inside a button takes the whole button with it when its text is empty; otherwise
        // only the label is hidden.
        const auto button = label->Object()->GetInParents<Button>();
        (button ? button->Object() : label->Object())->SetActive(!text.empty());
    }
}

void MessageBoxPopupNew::OnAfterShow() {
    SVView::OnAfterShow();
    if (messageData && messageData->timeAutoClose > 0) RunRoutine(CloseLater(messageData->timeAutoClose));
}

// Closes without calling an answer's callbacks.
Routine MessageBoxPopupNew::CloseLater(float seconds) {
    co_await Seconds(seconds);
    OnClose();
}

void MessageBoxPopupNew::OnYesButtonClicked() {
    // A copy, so the callbacks passed on by reference outlive whatever closing does to
    // messageData.
    const auto box = messageData.value_or(MessageBoxDataModel());
    Answer(box.OnYesButtonClicked, box.OnYesButtonComplete);
}

void MessageBoxPopupNew::OnNoButtonClicked() {
    const auto box = messageData.value_or(MessageBoxDataModel());
    Answer(box.OnNoButtonClicked, box.OnNoButtonComplete);
}

void MessageBoxPopupNew::Answer(const Callback<>& clicked, const Callback<>& complete) {
    Guarded([&] { clicked(); });
    OnClose();
    complete();
}

// Without a keyBack this counts as "no", but only OnNoButtonComplete is called, not
// OnNoButtonClicked. With one, the box stays open unless the callback closes it.
void MessageBoxPopupNew::OnKeyBack() {
    const auto box = messageData.value_or(MessageBoxDataModel());
    if (!box.keyBack) return Answer({}, box.OnNoButtonComplete);
    if (exitObj) exitObj->SetActive(false);
    box.keyBack();
}

}  // namespace navigation
