// Asks for a password, which it shows as dots and forgets at once. Who gets the answer closes it.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/navigation/viewstack/SVView.h"

namespace devtools {

struct PasswordPopupData {
    std::string title;
    Callback<std::string> OnSubmit;
    Callback<> OnCancel;
};

class PasswordPopup : public navigation::SVView {
public:
    Ref<Label> title;
    Ref<InputField> inputField;

    void OnYesBtnClicked();
    void OnNoBtnClicked();

    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnKeyBack() override { OnNoBtnClicked(); }
    static void Describe(TypeBuilder<PasswordPopup>& t);

private:
    PasswordPopupData messageData;
};

}  // namespace devtools
