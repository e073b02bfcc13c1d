/*
 * Hands the typed password to the callbacks it was set with; submitting leaves the popup open,
 * while cancelling, also by the back key, closes it.
 */
#include "devtools/panel/PasswordPopup.h"

namespace devtools {

REGISTER_COMPONENT(PasswordPopup);

void PasswordPopup::Describe(TypeBuilder<PasswordPopup>& t) {
    using P = PasswordPopup;
    t.Base<SVView>();
    t.Fields<&P::title, &P::inputField>();
    t.Operations<&P::OnYesBtnClicked, &P::OnNoBtnClicked>();
}

void PasswordPopup::OnSet(const Value& data) {
    // Data of another type leaves an empty title and default callbacks.
    messageData = data.Get<PasswordPopupData>().value_or(PasswordPopupData());
    title->SetText(messageData.title);
}

void PasswordPopup::OnAfterShow() {
    SVView::OnAfterShow();
    inputField->Focus();
}

void PasswordPopup::OnYesBtnClicked() {
    const auto typed = inputField->Text();
    // typed is a copy, so the field can be emptied before OnSubmit runs.
    inputField->Clear();
    messageData.OnSubmit(typed);
}

void PasswordPopup::OnNoBtnClicked() {
    inputField->Clear();
    messageData.OnCancel();
    OnClose();
}

}  // namespace devtools
