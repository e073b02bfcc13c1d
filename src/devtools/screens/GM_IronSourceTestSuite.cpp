/*
 * Shows a switch that GMTool keeps and flips it on a press. The member status is a copy, read
 * again at each OnEnable.
 */
#include "devtools/screens/GM_IronSourceTestSuite.h"

#include "devtools/GMTool.h"

namespace devtools {

void GM_IronSourceTestSuite::Describe(TypeBuilder<GM_IronSourceTestSuite>& t) {
    t.Base<Component>();
    t.Fields<&GM_IronSourceTestSuite::text>();
    t.Operations<&GM_IronSourceTestSuite::OnToggle>();
}

void GM_IronSourceTestSuite::OnEnable() {
    status = GMTool::IsShowIronSourceTest();
    UpdateText();
}

void GM_IronSourceTestSuite::OnToggle() {
    // Without a GMTool instance a press changes neither the switch nor the label.
    if (!GMTool::Instance()) return;
    status = !status;
    GMTool::SetShowIronSourceTest(status);
    UpdateText();
}

void GM_IronSourceTestSuite::UpdateText() {
    if (text) text->SetText(status ? "IronSource Test: ON" : "IronSource Test: OFF");
}
REGISTER_COMPONENT(GM_IronSourceTestSuite);

}  // namespace devtools
