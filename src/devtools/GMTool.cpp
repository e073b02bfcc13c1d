#include "devtools/GMTool.h"

#include "devtools/panel/PanelPages.h"
#include "engine/base/Time.h"

namespace devtools {

REGISTER_COMPONENT(GMTool);

void GMTool::Describe(TypeBuilder<GMTool>& t) {
    t.Base<Component>();
    t.Fields<&GMTool::isUseGM>();
    t.Operations<&GMTool::ProcessGM, &GMTool::Open, &GMTool::Back>();
}

void GMTool::ShowGM(bool shown) {
    isShow = shown;
    if (shown && !objShowGM) objShowGM = PanelPages::Make("developer/panel", Object());
    Show(objShowGM, shown);
}

Ref<SceneObject> GMTool::ShowPage(const std::string& page) {
    Open();
    return objShowGM->GetComponent<PanelPages>()->ShowPage(page);
}

void GMTool::OnKeyBack() { objShowGM->GetComponent<PanelPages>()->OnKeyBack(); }

void GMTool::ProcessGM() {
    if (!isUseGM) return;
    const auto now = static_cast<float>(Time::Real());
    timePress = now - std::exchange(lastTimePress, now) < 0.5f ? timePress + 1 : 0;
    if (timePress < 2) return;
    lastTimePress = 0;
    Open();
}

}  // namespace devtools
