/*
 * Passes clicks on to SceneManager with the scene or popup stored in the component.
 * SceneNavigationButton also replays an effect from OnFrame while its toggle is on; clicks and
 * effects restart the same clock. BackKeyButton has no behaviour of its own and serves as a mark.
 */
#include "ui/navigation/widgets/buttons/NavigationButtons.h"

#include "engine/base/Time.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Toggle.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SceneNavigationButton);
REGISTER_COMPONENT(PopupButton);
REGISTER_COMPONENT(BackKeyButton);
REGISTER_COMPONENT(GotoScene);

void SceneNavigationButton::Describe(TypeBuilder<SceneNavigationButton>& t) {
    using B = SceneNavigationButton;
    t.Base<Component>();
    t.Fields<&B::navigateTo, &B::effectClickMenu, &B::toggleMenu, &B::timeShowEffect>();
    t.Operations<&B::OnClick, &B::NavigateToSpecifiedScene, &B::EffectChangeMenu>();
}

void SceneNavigationButton::OnClick() {
    const auto now = SceneManager::Instance()->CurrentScene;
    // This check guards OnClick alone; a button bound directly to NavigateToSpecifiedScene skips
    // it.
    if (now == Scenes::ResultUI || IsGamePlay(now)) return;
    songs::AudioEffectManager::Instance()->PlayTabChange();
    NavigateToSpecifiedScene();
    timeStart = Time::Game();
}

void SceneNavigationButton::NavigateToSpecifiedScene() { SceneManager::Instance()->OpenScene(navigateTo, {}, true); }

void SceneNavigationButton::EffectChangeMenu() {
    if (effectClickMenu) effectClickMenu->Play();
    timeStart = Time::Game();
}

void SceneNavigationButton::OnFrame() {
    // With 10 seconds to wait, a click at 30 brings the effect just after 40 and again just after
    // 50, since EffectChangeMenu moves timeStart even when no effect is set. Without that move it
    // would be called on every following frame.
    if (toggleMenu && toggleMenu->IsOn() && Time::Game() - timeStart > timeShowEffect) EffectChangeMenu();
}

void PopupButton::Describe(TypeBuilder<PopupButton>& t) {
    t.Base<Component>();
    t.Field<&PopupButton::popupScene>();
    t.Operation<&PopupButton::OpenSpecifiedPopup>();
}

void PopupButton::OpenSpecifiedPopup() {
    const auto scenes = SceneManager::Instance();
    if (scenes->CurrentScene != Scenes::RoomPlayer) scenes->OpenPopup(popupScene);
}

void BackKeyButton::Describe(TypeBuilder<BackKeyButton>& t) { t.Base<Component>(); }

void GotoScene::Describe(TypeBuilder<GotoScene>& t) {
    t.Base<Component>();
    t.Field<&GotoScene::sceneName>();
    t.Operations<&GotoScene::GoScene, &GotoScene::GoPopUp>();
}

void GotoScene::GoScene() { SceneManager::Instance()->OpenScene(sceneName); }
void GotoScene::GoPopUp() { SceneManager::Instance()->OpenPopup(sceneName); }

}  // namespace navigation
