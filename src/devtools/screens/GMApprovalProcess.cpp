/*
 * Flips a saved setting and shows its state on a label. The setting is the only memory of the
 * mode: a click changes it through GMTool, and the label then reads it back, as it does on start.
 */
#include "devtools/screens/GMApprovalProcess.h"

#include "content/LykHelper.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "engine/scene/Scenes.h"
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"

namespace devtools {

REGISTER_COMPONENT(GMApprovalProcess);

void GMApprovalProcess::Describe(TypeBuilder<GMApprovalProcess>& t) {
    using G = GMApprovalProcess;
    t.Base<Component>();
    t.Fields<&G::approvalProcessText>();
    t.Operations<&G::OnApprovalProcessClicked, &G::OnCloseBtnClicked>();
}

// Only on the panel that its password leads to; a downloaded template could bring a copy.
void GMApprovalProcess::OnApprovalProcessClicked() {
    const auto stack = Scenes::FindFirst<navigation::DarezUzadidedaSceneManager>();
    // The stack manager knows the one genuine panel. Without a manager, or on another object, the
    // click changes nothing.
    if (!stack || stack->approvalProcess != Object()) return;
    GMTool::ToggleSaved(GM_TOOL_APPROVAL_PROCESS);
    UpdateApprovalProcessBtn();
    // Follows the toggle, so that what is set up afterwards finds the new mode.
    content::LykHelper::ClearLykState();
}

void GMApprovalProcess::UpdateApprovalProcessBtn() {
    if (!approvalProcessText) return;
    approvalProcessText->SetText(Settings::GetInt(GM_TOOL_APPROVAL_PROCESS) != 0 ? "Approval Process ON"
                                                                                 : "Approval Process OFF");
}

}  // namespace devtools
