/*
 * Gives screens their default behaviour: when OnEnableFS runs, and where the back key, closing and
 * going back lead. The last three pass through SceneManager, and a screen may override each.
 */
#include "ui/navigation/SSController.h"

#include "engine/draw/Camera.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SSController);

void Describe(EnumBuilder<Bgm>& e) {
    using enum Bgm;
    e.Values<NONE, SAME, PLAY, CUSTOM>();
}

void SSController::Describe(TypeBuilder<SSController>& t) {
    using C = SSController;
    t.Base<Component>();
    t.Fields<&C::BgmType, &C::BgmName, &C::IsCache, &C::shouldChangeCanvasOrder, &C::DefaultPosition,
             &C::OverrideCamera, &C::OverrideDepth>();
    t.Operations<&C::OnKeyBack, &C::OnClose, &C::OnBackScene>();
}

void SSController::OnStart() {
    if (!*SSSceneManager::m_Instance) OnStartWithoutSceneManager();
    OnEnableFS();
    // Set only after the first OnEnableFS. Until then OnEnable stays silent, so the first showing
    // calls the hook once, not twice; later ones call it from OnEnable.
    IsStarted = true;
}

void SSController::OnEnable() {
    if (IsStarted) OnEnableFS();
}

void SSController::OnKeyBack() { SceneManager::Instance()->KeyBackCall(); }
void SSController::OnClose() { SceneManager::Instance()->CloseScene(); }

void SSController::OnBackScene() {
    const auto scenes = SceneManager::Instance();
    auto before = scenes->BeforeScene;
    if (before == Scenes::SplashScreen) before = Scenes::MergeSceneUI_3;  // nothing leads on from there a second time
    // These two scenes are opened with the SOCIAL tab as data; others get an empty Value.
    const bool isMerged = before == Scenes::MergeSceneUI_1 || before == Scenes::MergeSceneUI_2;
    scenes->OpenScene(before, isMerged ? Value(MergeSceneType::SOCIAL) : Value());
}

}  // namespace navigation
