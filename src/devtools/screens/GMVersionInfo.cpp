/*
 * Fills four labels once, when the component starts, from the device and the game's config;
 * nothing refreshes them later.
 */
#include "devtools/screens/GMVersionInfo.h"

#include "app/registry/Singleton.h"
#include "config/GameSettingInitial.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace devtools {

void GMVersionInfo::Describe(TypeBuilder<GMVersionInfo>& t) {
    using G = GMVersionInfo;
    t.Base<Component>();
    t.Fields<&G::_versionText, &G::_bundleIDText, &G::_productNameText, &G::_currentModeText>();
}

void GMVersionInfo::OnStart() {
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    // Version 1.2 with build number 34 shows as "1.2-34".
    _versionText->SetText(Format("{0}-{1}", Device().appVersion, info->BuildNumber()));
    _bundleIDText->SetText(Device().appId);
    _productNameText->SetText(info->ProductName());
    // The mode follows the bDevMode setting alone, so it says nothing about the device's
    // debugBuild flag.
    _currentModeText->SetText(config::GameSettingInitial::Instance()->bDevMode ? "Mode:DEV" : "Mode:RELEASE");
}
REGISTER_COMPONENT(GMVersionInfo);

}  // namespace devtools
