#include "devtools/tools/KeptPage.h"

#include "devtools/GMTool.h"
#include "devtools/panel/PanelPages.h"
#include "engine/base/Text.h"

namespace devtools {

REGISTER_COMPONENT(KeptPage);

void KeptPage::Describe(TypeBuilder<KeptPage>& t) {
    t.Base<Component>();
    t.Field<&KeptPage::tool>();
}

void KeptPage::OnEnable() {
    const auto owner = GMTool::Instance()->Object();
    const auto name = Replace(tool, "/", " ");
    auto kept = owner->FindChild(name);
    if (!kept) {
        kept = PanelPages::Make(tool, owner);
        kept->SetName(name);
    }
    screen = kept->FindChild("Screen");
    screen->SetActive(true);
    newest = this;
}

// The panel makes the next page before the last one goes, and that may show the same tool.
void KeptPage::OnDisable() {
    const Ref<KeptPage> next = *newest;
    if (!next || next.Get() == this || next->screen != screen) Show(screen, false);
}

}  // namespace devtools
