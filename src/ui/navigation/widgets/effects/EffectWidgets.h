// Small effects that need no code around them: a spin, a scale that suits the display, the splash screen's decoration.
#pragma once
#include "engine/scene/Scenes.h"
#include "ui/navigation/Room.h"

namespace navigation {

// Turns about its upright axis, like a coin. In a namespace of its own, or it would hide the engine's Rotate.
namespace effects {
class Rotate : public Component {
public:
    Vector3 angle;  // degrees

    void OnStart() override { angle = Object()->LocalRotation(); }
    void OnFrame() override;
};
}  // namespace effects

// The light behind a button, which is drawn for the whole screen: its scale goes by the display's shape.
class EffectButton : public Component {
public:
    static Vector3 ScaleFor(int width, int height);  // pixels
    void OnEnable() override;
};

// Each template is copied once, while the feature flag SplashScreenConfig is on.
class FeatureSplashController : public Component {
public:
    void SetIdleObjectTemplate(const Asset<Template>& idleObject);
    void SetBackgroundEffectTemplate(const Asset<Template>& effect);  // only with the flag's EnableEffect

    void OnStart() override;
    static void Describe(TypeBuilder<FeatureSplashController>& t);

private:
    Ref<SceneObject> _idleObjectContainer;
    Ref<SceneObject> _bgEffectContainer;
    Asset<Template> _idleObjectTemplate;  // where the file names them
    Asset<Template> _bgEffectTemplate;
    Ref<SceneObject> idleObjectCopy;
    Ref<SceneObject> effectCopy;
};

}  // namespace navigation
