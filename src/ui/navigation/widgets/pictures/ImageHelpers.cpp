/*
 * Small components that set up their image once, at creation or start. One swaps in the splash
 * picture, one turns a mask's test around, and one fades a hand in and hands over to an endless
 * pulse.
 */
#include "ui/navigation/widgets/pictures/ImageHelpers.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/ui/ElementTweens.h"

namespace navigation {

void Background::OnStart() {
    const auto image = GetComponent<Image>();
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    if (image && info && info->SplashBackgroundSprite()) image->sprite = info->SplashBackgroundSprite();
}
REGISTER_COMPONENT(Background);

void CutoffMaskImage::OnCreate() {
    constexpr float NotEqual = 6;
    // A copy, since a change to a shared material would reach the other images that use it.
    material = material ? material->Copy() : Material::Make("");
    material->SetFloat("_StencilComp", NotEqual);
}
REGISTER_COMPONENT(CutoffMaskImage);

void CircleEffect::OnStart() {
    handIcon->SetAlpha(0);
    // Unseen for 2.5 seconds, fully there at 3; the pulse has to wait for that, as both fade the
    // same icon.
    FadeTo(handIcon, 1, 0.5f).Delay(2.5f).OnComplete(this, &CircleEffect::Pulse);
}

void CircleEffect::Pulse() { FadeTo(handIcon, 0.2f, duration).Loop(-1, Loops::BackAndForth); }

void CircleEffect::Describe(TypeBuilder<CircleEffect>& t) {
    t.Base<Component>();
    t.Fields<&CircleEffect::handIcon, &CircleEffect::duration>();
}
REGISTER_COMPONENT(CircleEffect);

}  // namespace navigation
