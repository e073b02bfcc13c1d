// Answers each new touch on the menu with a click and a small ring, but for those on what is tagged "NavigationIcon".
// It lies right below the canvas of that menu.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace home {

class MenuTapController : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<MenuTapController>& t);

private:
    void HandleTap(Vector2 pixels);

    Ref<SceneObject> _tapEffectPref;
    Ref<Camera> _touchCamera;
    Vector3 _effectScale = Vector3::One;
    std::vector<Ref<SceneObject>> _tapEffectPool;  // idle
};

}  // namespace home
