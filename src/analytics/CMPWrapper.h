// Asks the player for consent where the law wants it.
// Stub: consent is settled from the start.
#pragma once
#include "analytics/Room.h"
#include "engine/base/Event.h"

namespace analytics {

class CMPWrapper {
public:
    static bool ConsentCheckPassed() { return true; }
    static void TryLoadConsentForm() {}
    static bool isPrivacyOptionsRequired() { return false; }
    static void ShowPrivacyOptionsForm(const Callback<bool>& callback) { callback(true); }
};

}  // namespace analytics
