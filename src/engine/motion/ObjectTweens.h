// Tweens of an object's place, size and turn; see Tween.h. Places of two numbers leave the depth as it is.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

// --- in the world
Tween MoveTo(const Ref<SceneObject>& object, Vector2 place, float seconds);
Tween MoveTo(const Ref<SceneObject>& object, Vector3 place, float seconds);
Tween MoveXTo(const Ref<SceneObject>& object, float x, float seconds);
Tween MoveYTo(const Ref<SceneObject>& object, float y, float seconds);

// --- under its parent
Tween MoveLocalTo(const Ref<SceneObject>& object, Vector2 place, float seconds);
Tween MoveLocalTo(const Ref<SceneObject>& object, Vector3 place, float seconds);
Tween MoveLocalXTo(const Ref<SceneObject>& object, float x, float seconds);
Tween MoveLocalYTo(const Ref<SceneObject>& object, float y, float seconds);
Tween ScaleTo(const Ref<SceneObject>& object, float factor, float seconds);
Tween ScaleTo(const Ref<SceneObject>& object, Vector3 factor, float seconds);
Tween ScaleXTo(const Ref<SceneObject>& object, float factor, float seconds);
Tween ScaleYTo(const Ref<SceneObject>& object, float factor, float seconds);
// About z, in degrees and as often around as they say: 0 to 720 turns twice.
Tween RotateTo(const Ref<SceneObject>& object, float degrees, float seconds);
Tween RotateTo(const Ref<SceneObject>& object, Vector3 degrees, float seconds);

}  // namespace engine
