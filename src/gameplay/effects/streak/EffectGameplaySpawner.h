// Keeps exactly one display of the streak active: the one that the applied theme brings, else one of the scene's two.
// A theme's is copied once, and kept for when that theme comes back.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Container;
}  // namespace engine
namespace themes {
class CosmeticController;
}  // namespace themes

namespace gameplay {

class EffectGameplaySpawner : public Component {
public:
    void OnThemeApplied();
    void EnableEffectController(const Ref<SceneObject>& effectController);  // none: all are hidden

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EffectGameplaySpawner>& t);

private:
    Ref<SceneObject> ControllerFor(const Ref<SceneObject>& original);

    Ref<SceneObject> _defaultEffectGameplayController;  // those of themes take its place
    Ref<SceneObject> _effectGameplayControllerV2;       // with the feature flag ComboVFXConfig
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<Container> _resolver;
    std::map<std::uint64_t, Ref<SceneObject>> _themeEffectControllersDict;  // by the number of the template
};

}  // namespace gameplay
