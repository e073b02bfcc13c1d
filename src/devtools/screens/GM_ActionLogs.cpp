/*
 * Shows the action log in a label each time the screen is enabled and copies it on request.
 */
#include "devtools/screens/GM_ActionLogs.h"

#include "app/actions/ActionSystem.h"
#include "engine/device/Device.h"

namespace devtools {

void GM_ActionLogs::Describe(TypeBuilder<GM_ActionLogs>& t) {
    t.Base<Component>();
    t.Fields<&GM_ActionLogs::actionLogs, &GM_ActionLogs::testActionBox>();
    t.Operations<&GM_ActionLogs::CopyToClipboard, &GM_ActionLogs::ShowTestBox>();
}

void GM_ActionLogs::OnEnable() {
    if (actionLogs) actionLogs->SetText(app::ActionSystemLogs::CurrentLogs());
}

// The log is read anew, so the copy can hold more than the label. The engine prefix is needed
// because this method hides the function of the same name.
void GM_ActionLogs::CopyToClipboard() { engine::CopyToClipboard(app::ActionSystemLogs::CurrentLogs()); }
REGISTER_COMPONENT(GM_ActionLogs);

}  // namespace devtools
