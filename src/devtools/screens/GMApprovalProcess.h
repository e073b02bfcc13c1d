// The panel of those who review songs, with its one switch: while that is on, the game signs in for the songs that wait
// for approval, and a song card first asks which of their files to play.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"

namespace devtools {

class GMApprovalProcess : public Component {
public:
    static constexpr const char* GM_TOOL_APPROVAL_PROCESS = "gm_tool_approval_process";
    Ref<Label> approvalProcessText;

    void OnApprovalProcessClicked();
    void UpdateApprovalProcessBtn();
    void OnCloseBtnClicked() { Object()->SetActive(false); }

    void OnStart() override { UpdateApprovalProcessBtn(); }
    static void Describe(TypeBuilder<GMApprovalProcess>& t);
};

}  // namespace devtools
