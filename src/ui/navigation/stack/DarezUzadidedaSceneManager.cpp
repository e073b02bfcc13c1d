/*
 * Extends the scene stack with the start of the game and a tool panel. The first scene load leads
 * to the splash screen, and while the panel is showing it takes the stack's place in each frame.
 */
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/GMTool.h"
#include "engine/device/Device.h"
#include "engine/ui/Touches.h"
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
    // Both the config and its game info may be absent, which counts as no frame counter.
    const bool showsFrames = config && config->GameInfo() && config->GameInfo()->ShowFPSCounter();
    // Switches the tool object on but keeps its panel closed.
    if (Device().debugBuild || showsFrames) ShowGM(false);
}

void DarezUzadidedaSceneManager::OnFrame() {
    const auto panel = devtools::GMTool::Instance();
    // The stack's own frame is skipped while the panel is open, so Back reaches only the panel and
    // does not also close a screen.
    if (!panel || !panel->IsShow()) return SSSceneManager::OnFrame();
    if (Touches::WasKeyPressed(Key::Back)) panel->OnKeyBack();
}

void DarezUzadidedaSceneManager::OnFirstSceneLoad() {
    SSSceneManager::OnFirstSceneLoad();
    SceneManager::Instance()->OpenScene(Scenes::SplashScreen);
}

Ref<SceneObject> DarezUzadidedaSceneManager::ShowGM(bool isShow) {
    if (!gmTool) return nullptr;
    // The object itself stays active even for a closed panel; isShow goes to the tool alone.
    gmTool->SetActive(true);
    gmTool->GetComponent<devtools::GMTool>()->ShowGM(isShow);
    return gmTool;
}

void DarezUzadidedaSceneManager::ShowGMApprovalProcess() {
    if (approvalProcess) approvalProcess->SetActive(true);
}

}  // namespace navigation
