/*
 * Hides the home menu while a sandbox is shown and brings it back when the sandbox hides, provided
 * the menu was visible at the start.
 */
#include "devtools/SandboxController.h"

#include "ui/home/bars/MenuSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace devtools {

using navigation::SSSceneManager;

REGISTER_COMPONENT(SandboxController);

void SandboxController::Describe(TypeBuilder<SandboxController>& t) { t.Base<SSController>(); }

void SandboxController::OnSet(const Value&) {
    const auto menu = navigation::SceneManager::Instance()->mainMenu;
    hasHiddenMenu = menu && menu->Object()->IsActiveInScene();
    if (hasHiddenMenu) SSSceneManager::m_Instance->HideMenu();
}

void SandboxController::OnHide() {
    IsCache = false;
    // Reading the flag also clears it, so a second OnHide without a new OnSet does not show the
    // menu again.
    if (std::exchange(hasHiddenMenu, false)) SSSceneManager::m_Instance->ShowMenu();
}

void SandboxController::OnKeyBack() {
    if (const auto stack = *SSSceneManager::m_Instance) stack->Close();
}

}  // namespace devtools
