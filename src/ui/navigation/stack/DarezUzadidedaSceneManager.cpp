#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/device/Device.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(DarezUzadidedaSceneManager);

void DarezUzadidedaSceneManager::Describe(TypeBuilder<DarezUzadidedaSceneManager>& t) {
    using D = DarezUzadidedaSceneManager;
    t.Base<SSSceneManager>();
    t.Fields<&D::gmTool, &D::approvalProcess>();
}

void DarezUzadidedaSceneManager::OnCreate() {
    SSSceneManager::OnCreate();
    const auto config = app::Singleton::GameConfigManager();
    const bool showsFrames = config && config->GameInfo() && config->GameInfo()->ShowFPSCounter();
    if (Device().debugBuild || showsFrames) ShowGM(true);
}

void DarezUzadidedaSceneManager::OnFirstSceneLoad() {
    SSSceneManager::OnFirstSceneLoad();
    SceneManager::Instance()->OpenScene(Scenes::SplashScreen);
}

Ref<SceneObject> DarezUzadidedaSceneManager::ShowGM(bool isShow) {
    if (gmTool) gmTool->SetActive(isShow);
    return gmTool;
}

void DarezUzadidedaSceneManager::ShowGMApprovalProcess() {
    if (approvalProcess) approvalProcess->SetActive(true);
}

}  // namespace navigation
