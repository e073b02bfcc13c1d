#include "devtools/screens/GMApprovalProcess.h"

#include "content/LykHelper.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"

namespace devtools {

REGISTER_COMPONENT(GMApprovalProcess);

void GMApprovalProcess::Describe(TypeBuilder<GMApprovalProcess>& t) {
    using G = GMApprovalProcess;
    t.Base<Component>();
    t.Fields<&G::approvalProcessText>();
    t.Operations<&G::OnApprovalProcessClicked, &G::OnCloseBtnClicked>();
}

void GMApprovalProcess::OnApprovalProcessClicked() {
    GMTool::ToggleSaved(GM_TOOL_APPROVAL_PROCESS);
    UpdateApprovalProcessBtn();
    content::LykHelper::ClearLykState();
}

void GMApprovalProcess::UpdateApprovalProcessBtn() {
    if (!approvalProcessText) return;
    approvalProcessText->SetText(Settings::GetInt(GM_TOOL_APPROVAL_PROCESS) != 0 ? "Approval Process ON"
                                                                                 : "Approval Process OFF");
}

}  // namespace devtools
