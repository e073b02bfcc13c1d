#include "engine/draw/DrawTweens.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"

namespace engine {

Tween FadeTo(const Ref<SpriteRenderer>& sprite, float alpha, float seconds) {
    return TweenTo(
        sprite, alpha, seconds, [](const SpriteRenderer& s) { return s.color.a; },
        [](SpriteRenderer& s, float a) { s.color.a = a; });
}
Tween ColorTo(const Ref<SpriteRenderer>& sprite, Color color, float seconds) {
    return TweenTo(
        sprite, color, seconds, [](const SpriteRenderer& s) { return s.color; },
        [](SpriteRenderer& s, Color c) { s.color = c; });
}
Tween FadeTo(const Ref<WorldText>& text, float alpha, float seconds) {
    return TweenTo(
        text, alpha, seconds, [](const WorldText& t) { return t.color.a; },
        [](WorldText& t, float a) { t.color.a = a; });
}
Tween ZoomTo(const Ref<Camera>& camera, float orthographicSize, float seconds) {
    return TweenTo(
        camera, orthographicSize, seconds, [](const Camera& c) { return c.orthographicSize; },
        [](Camera& c, float size) { c.orthographicSize = size; });
}

}  // namespace engine
