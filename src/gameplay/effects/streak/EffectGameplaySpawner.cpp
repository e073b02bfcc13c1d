/*
 * Chooses which streak display is active whenever a theme has been applied. A display that the
 * theme brings goes through ControllerFor, which copies it or finds the earlier copy; without one,
 * the feature flag decides between the two of the scene. Either way the choice ends in
 * EnableEffectController, which does the switching.
 */
#include "gameplay/effects/streak/EffectGameplaySpawner.h"

#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/scene/Container.h"
#include "themes/core/CosmeticController.h"

namespace gameplay {

void EffectGameplaySpawner::OnEnable() {
    if (_cosmeticController) _cosmeticController->OnThemeApplied.AddOnce(this, &EffectGameplaySpawner::OnThemeApplied);
}

void EffectGameplaySpawner::OnDisable() {
    if (_cosmeticController) _cosmeticController->OnThemeApplied.Remove(this, &EffectGameplaySpawner::OnThemeApplied);
}

// Needs _cosmeticController, which is an optional injection; OnEnable subscribes this only when it
// is there.
void EffectGameplaySpawner::OnThemeApplied() {
    if (const auto original = _cosmeticController->GetEffectGameplayController())
        return EnableEffectController(ControllerFor(original));
    const bool hasStages = app::Singleton::FeatureConfig()->ComboVFXConfig.IsEnabled();
    EnableEffectController(hasStages ? _effectGameplayControllerV2 : _defaultEffectGameplayController);
}

Ref<SceneObject> EffectGameplaySpawner::ControllerFor(const Ref<SceneObject>& original) {
    // A template seen for the first time gets an empty entry here, and the reference lets the copy
    // made below fill that same entry.
    auto& copy = _themeEffectControllersDict[original->Number()];
    if (copy) return copy;
    copy = _resolver->Instantiate(original, Object()->Parent());
    if (_defaultEffectGameplayController) {
        copy->SetPosition(_defaultEffectGameplayController->Position());
        copy->SetRotation(_defaultEffectGameplayController->Rotation());
    }
    return copy;
}

void EffectGameplaySpawner::EnableEffectController(const Ref<SceneObject>& effectController) {
    // Everything is hidden before the chosen one is shown, since that one is usually among those
    // hidden here.
    Show(_defaultEffectGameplayController, false);
    Show(_effectGameplayControllerV2, false);
    for (const auto& [original, copy] : _themeEffectControllersDict) Show(copy, false);
    Show(effectController, true);
}

void EffectGameplaySpawner::Describe(TypeBuilder<EffectGameplaySpawner>& t) {
    using E = EffectGameplaySpawner;
    t.Base<Component>();
    t.Fields<&E::_defaultEffectGameplayController, &E::_effectGameplayControllerV2>();
    t.InjectOptional<&E::_cosmeticController>();
    t.InjectOptional<&E::_resolver>();
}
REGISTER_COMPONENT(EffectGameplaySpawner);

}  // namespace gameplay
