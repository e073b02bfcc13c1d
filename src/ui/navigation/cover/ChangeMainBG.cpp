/*
 * Scales the background at its start unless Init has done so before, and from then on switches the
 * loading sign on or off to follow the config loader.
 */
#include "ui/navigation/cover/ChangeMainBG.h"

#include "config/LazyConfigLoader.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace navigation {

REGISTER_COMPONENT(ChangeMainBG);

void ChangeMainBG::Describe(TypeBuilder<ChangeMainBG>& t) {
    using C = ChangeMainBG;
    t.Base<Component>();
    t.Fields<&C::bg, &C::lazyBgLoading>();
}

void ChangeMainBG::Init() {
    if (bg) {
        bg->SetupDefaultSize();
        bg->Scale();
    }
    inited = true;
}

void ChangeMainBG::OnStart() {
    if (!inited) Init();
}

void ChangeMainBG::OnFrame() {
    if (!lazyBgLoading) return;
    using config::LazyConfigLoader;
    // The loader may be absent; the sign is then off, as there is nothing to wait for.
    const auto loader = LazyConfigLoader::GetInstance(false);
    lazyBgLoading->SetActive(loader && loader->IsUsingLazyConfigLoader && LazyConfigLoader::IsStartLazyLoading);
}

}  // namespace navigation
