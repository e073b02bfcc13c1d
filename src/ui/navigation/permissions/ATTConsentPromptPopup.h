// The message that comes before the system's question whether the player may be tracked, on platforms that ask it. It
// takes a MessagePopupData, and reports that it was shown.
#pragma once
#include "ui/navigation/viewstack/MessagePopup.h"

namespace navigation {

class ATTConsentPromptPopup : public MessagePopup {
public:
    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<ATTConsentPromptPopup>& t);

private:
    static void LogShownEvent();
};

}  // namespace navigation
