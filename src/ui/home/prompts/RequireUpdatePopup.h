// Asks the player to update the game. One that is forced has no way out but the store.
#pragma once
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SVView.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace home {

class RequireUpdatePopup : public navigation::MessagePopup {
public:
    struct RequireUpdatePopupData {
        MessagePopupData messageData;
        bool isForceUpdate = false;
    };

    void ButtonUpdate_OnClick();
    void ButtonNotNow_OnClick();

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<RequireUpdatePopup>& t);

private:
    Ref<navigation::VisualState> popupVS;  // forced, optional
    Ref<Label> titleForce, messForce, titleOptional, messOptional;
    bool isForceUpdate = false;
};

// The credits: all that it shows stands in its template.
class SpecialThankPopup : public navigation::SVView {
public:
    static void Describe(TypeBuilder<SpecialThankPopup>& t);
};

}  // namespace home
