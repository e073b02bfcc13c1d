/*
 * Three independent components: one advances a stored angle in each frame, one picks a scale from
 * the screen's size when enabled, and one copies templates into containers at start. Both setters
 * of the last end in one helper, which keeps the copy in a field.
 */
#include "ui/navigation/widgets/effects/EffectWidgets.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"

namespace navigation {

REGISTER_COMPONENT(effects::Rotate);
REGISTER_COMPONENT(EffectButton);
REGISTER_COMPONENT(FeatureSplashController);

void effects::Rotate::OnFrame() {
    // Wrapped so that the angle stays small over a long run: 350 plus 100 * 0.2 s gives 370, which
    // becomes 10.
    angle.y = Repeat(angle.y + 100 * Time::Delta(), 360);
    Object()->SetLocalRotation(angle);
}

Vector3 EffectButton::ScaleFor(int width, int height) {
    const float aspect = static_cast<float>(width) / static_cast<float>(height);
    // 1536 x 2048 has an aspect of 0.75 and ends here; 828 x 1792 has about 0.46 and takes the
    // next line; 1080 x 1920 has 0.5625 and falls through to the last.
    if (aspect > 0.74f || (width > 1500 && height > 2000)) return {0.51f, 0.48f, 1};
    if (width >= 828 && aspect <= 0.55f && height >= 1792) return {0.33f, 0.40f, 1};
    return {0.39f, 0.43f, 1};
}

void EffectButton::OnEnable() { Object()->SetLocalScale(ScaleFor(Device().screenWidth, Device().screenHeight)); }

void FeatureSplashController::Describe(TypeBuilder<FeatureSplashController>& t) {
    using F = FeatureSplashController;
    t.Base<Component>();
    t.Fields<&F::_idleObjectContainer, &F::_bgEffectContainer, &F::_idleObjectTemplate, &F::_bgEffectTemplate>();
}

namespace {

void SpawnOnce(Ref<SceneObject>& copy, const Asset<Template>& original, const Ref<SceneObject>& container) {
    // The first template to get through wins: while its copy exists, later calls return here
    // whatever they bring.
    if (copy || !original || !app::Singleton::FeatureConfig()->SplashScreenConfig.IsEnabled()) return;
    copy = Instantiate(original->Root(), container);
    copy->SetActive(true);
}

}  // namespace

void FeatureSplashController::SetIdleObjectTemplate(const Asset<Template>& idleObject) {
    SpawnOnce(idleObjectCopy, idleObject, _idleObjectContainer);
}

void FeatureSplashController::SetBackgroundEffectTemplate(const Asset<Template>& effect) {
    if (app::Singleton::FeatureConfig()->SplashScreenConfig.Config().EnableEffect)
        SpawnOnce(effectCopy, effect, _bgEffectContainer);
}

void FeatureSplashController::OnStart() {
    SetIdleObjectTemplate(_idleObjectTemplate);
    SetBackgroundEffectTemplate(_bgEffectTemplate);
}

}  // namespace navigation
