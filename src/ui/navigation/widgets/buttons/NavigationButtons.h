// Let a button open a screen or a popup without code of its own: its onClick calls one of these.
//
//     { "is": "GotoScene", "sceneName": "MergeSceneUI_3" },
//     { "is": "Button", "onClick": [{ "target": "@home:GotoScene", "call": "GoScene" }] }
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Scenes.h"

namespace engine {
class ClipPlayer;
class Toggle;
}  // namespace engine

namespace navigation {

// A tab of a menu, which calls attention to itself now and then while it is chosen.
class SceneNavigationButton : public Component {
public:
    Scenes navigateTo = Scenes::Empty;
    Ref<ClipPlayer> effectClickMenu;
    Ref<Toggle> toggleMenu;
    double timeStart = 0;       // of the last click or effect, in game time
    float timeShowEffect = 10;  // seconds

    void OnClick();  // not from a song or its result
    void NavigateToSpecifiedScene();
    void EffectChangeMenu();

    void OnFrame() override;
    static void Describe(TypeBuilder<SceneNavigationButton>& t);
};

class PopupButton : public Component {
public:
    Scenes popupScene{};

    void OpenSpecifiedPopup();  // not in a battle's room
    static void Describe(TypeBuilder<PopupButton>& t);
};

// Beside the button that closes a sheet within a screen: the back key taps it before it leaves the screen.
class BackKeyButton : public Component {
public:
    static void Describe(TypeBuilder<BackKeyButton>& t);
};

class GotoScene : public Component {
public:
    Scenes sceneName{};

    void GoScene();
    void GoPopUp();
    static void Describe(TypeBuilder<GotoScene>& t);
};

}  // namespace navigation
