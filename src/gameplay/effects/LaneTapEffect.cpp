/*
 * Moves the glow and the two borders of a lane between a lit look and a dark one. Both PlayEffect
 * and StopEffect go through ChangeTo, which differs in one point: a change without delay first
 * ends the running tweens, a delayed one lets them finish.
 */
#include "gameplay/effects/LaneTapEffect.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"

namespace gameplay {

namespace {

constexpr float RisenHeight = 10;
constexpr float RisenAlpha = 0.15f;
constexpr float SecondsBeforeFading = 0.2f;
constexpr float BorderInset = 0.03f;

}  // namespace

void LaneTapEffect::PlayEffect() {
    ChangeTo({_scaleXBorder, _opacityBorder, RisenHeight, RisenAlpha}, 0, Ease::InBounce);
}
// The delay lets a stop follow directly on a play: with the default time the light rises within
// 0.05 seconds, rests until 0.2 and is gone at 0.25.
void LaneTapEffect::StopEffect() { ChangeTo({0, 0, 0, 0}, SecondsBeforeFading, Ease::OutQuad); }

// A finger that comes while the light fades brings all of it back.
void LaneTapEffect::ChangeTo(const Look& look, float delay, Ease ease) {
    const auto change = [&](const Tween& tween) { tween.With(ease).Delay(delay); };
    for (const auto& part : {_mainSpriteRenderer, _leftBorder, _rightBorder}) {
        if (!part) continue;
        // Fade and scale run on different targets, the renderer and its object, so both must be
        // cleared. Otherwise a fade still waiting from StopEffect would darken the new light.
        if (delay == 0) {
            KillTweens(part);
            KillTweens(part->Object());
        }
        const bool isGlow = part == _mainSpriteRenderer;
        change(FadeTo(part, isGlow ? look.alpha : look.borderAlpha, _timeEffect));
        change(isGlow ? ScaleYTo(part->Object(), look.height, _timeEffect)
                      : ScaleXTo(part->Object(), look.borderWidth, _timeEffect));
    }
}

void LaneTapEffect::SetSize(float width) {
    if (_mainSpriteRenderer) _mainSpriteRenderer->size.x = width;
    // The borders sit just inside the edges: for a width of 2 they stand at -0.97 and 0.97.
    if (_leftBorder) _leftBorder->Object()->SetLocalPosition(Vector3{BorderInset - width / 2, 0, 0});
    if (_rightBorder) _rightBorder->Object()->SetLocalPosition(Vector3{width / 2 - BorderInset, 0, 0});
}

void LaneTapEffect::SetYPosition(float y) { app::CorHelpers::SetY(Object(), y); }

void LaneTapEffect::Describe(TypeBuilder<LaneTapEffect>& t) {
    using L = LaneTapEffect;
    t.Base<Component>();
    t.Fields<&L::_mainSpriteRenderer, &L::_leftBorder, &L::_rightBorder, &L::_scaleXBorder, &L::_opacityBorder,
             &L::_timeEffect>();
}
REGISTER_COMPONENT(LaneTapEffect);

}  // namespace gameplay
