// Tweens of what is drawn in the world; see Tween.h.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class Camera;
class SpriteRenderer;
class WorldText;

Tween FadeTo(const Ref<SpriteRenderer>& sprite, float alpha, float seconds);
Tween ColorTo(const Ref<SpriteRenderer>& sprite, Color color, float seconds);
Tween FadeTo(const Ref<WorldText>& text, float alpha, float seconds);
// Half the height that the camera shows.
Tween ZoomTo(const Ref<Camera>& camera, float orthographicSize, float seconds);

}  // namespace engine
