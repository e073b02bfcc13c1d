/*
 * Hands the typed text unchanged to the action system, provided that GMTool has an instance, the
 * field is set and the text is not empty.
 */
#include "devtools/screens/GMActionTest.h"

#include "app/actions/ActionSystem.h"
#include "devtools/GMTool.h"

namespace devtools {

void GMActionTest::Describe(TypeBuilder<GMActionTest>& t) {
    t.Base<Component>();
    t.Fields<&GMActionTest::input>();
    t.Operations<&GMActionTest::OnRun>();
}

void GMActionTest::OnRun() {
    if (GMTool::Instance() && input && !input->Text().empty()) app::ActionSystem::ExecuteAction(input->Text());
}
REGISTER_COMPONENT(GMActionTest);

}  // namespace devtools
