/*
 * Ties the general tweens to one member each of a sprite, a text or a camera, named at compile
 * time by a member pointer.
 */
#include "engine/draw/DrawTweens.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"

namespace engine {

Tween FadeTo(const Ref<SpriteRenderer>& sprite, float alpha, float seconds) {
    return TweenAlphaTo<&SpriteRenderer::color>(sprite, alpha, seconds);
}
// Writes the same member as FadeTo does, so the two should not run on one sprite together.
Tween ColorTo(const Ref<SpriteRenderer>& sprite, Color color, float seconds) {
    return TweenTo<&SpriteRenderer::color>(sprite, color, seconds);
}
Tween FadeTo(const Ref<WorldText>& text, float alpha, float seconds) {
    return TweenAlphaTo<&WorldText::color>(text, alpha, seconds);
}
Tween ZoomTo(const Ref<Camera>& camera, float orthographicSize, float seconds) {
    return TweenTo<&Camera::orthographicSize>(camera, orthographicSize, seconds);
}

}  // namespace engine
