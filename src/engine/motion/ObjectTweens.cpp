/*
 * Makes the ready-made tweens for where a scene object stands, how large it is and how it is
 * turned. A getter and a setter without captures go to TweenTo; the getter is asked when the tween
 * begins, unless From has given the start, and the setter gets the values after that. No state is
 * held here, only the handle is passed back. The object must not be null, as BeginTween throws
 * then.
 */
#include "engine/motion/ObjectTweens.h"

namespace engine {

namespace {
using Object = SceneObject;
}

// Only x and y are counted and written. The version for three numbers takes the depth along, so a
// place with z 0 ends at depth 0.
Tween MoveTo(const Ref<Object>& object, Vector2 place, float seconds) {
    return TweenTo(
        object, place, seconds, [](const Object& o) { return o.Position().XY(); },
        [](Object& o, Vector2 v) { o.SetPosition(v); });
}
Tween MoveTo(const Ref<Object>& object, Vector3 place, float seconds) {
    return TweenTo(
        object, place, seconds, [](const Object& o) { return o.Position(); },
        [](Object& o, Vector3 v) { o.SetPosition(v); });
}
// The setter reads y anew at each step, so MoveXTo and MoveYTo can run side by side on one object
// without undoing each other.
Tween MoveXTo(const Ref<Object>& object, float x, float seconds) {
    return TweenTo(
        object, x, seconds, [](const Object& o) { return o.Position().x; },
        [](Object& o, float v) { o.SetPosition(Vector2(v, o.Position().y)); });
}
Tween MoveYTo(const Ref<Object>& object, float y, float seconds) {
    return TweenTo(
        object, y, seconds, [](const Object& o) { return o.Position().y; },
        [](Object& o, float v) { o.SetPosition(Vector2(o.Position().x, v)); });
}

Tween MoveLocalTo(const Ref<Object>& object, Vector2 place, float seconds) {
    return TweenTo(
        object, place, seconds, [](const Object& o) { return o.LocalPosition().XY(); },
        [](Object& o, Vector2 v) { o.SetLocalPosition(v); });
}
Tween MoveLocalTo(const Ref<Object>& object, Vector3 place, float seconds) {
    return TweenTo(
        object, place, seconds, [](const Object& o) { return o.LocalPosition(); },
        [](Object& o, Vector3 v) { o.SetLocalPosition(v); });
}
Tween MoveLocalXTo(const Ref<Object>& object, float x, float seconds) {
    return TweenTo(
        object, x, seconds, [](const Object& o) { return o.LocalPosition().x; },
        [](Object& o, float v) { o.SetLocalPosition(Vector2(v, o.LocalPosition().y)); });
}
Tween MoveLocalYTo(const Ref<Object>& object, float y, float seconds) {
    return TweenTo(
        object, y, seconds, [](const Object& o) { return o.LocalPosition().y; },
        [](Object& o, float v) { o.SetLocalPosition(Vector2(o.LocalPosition().x, v)); });
}

// The factor is the scale to arrive at, not one to multiply by: from 2, a factor of 1.2 ends at
// 1.2. It goes into z as well.
Tween ScaleTo(const Ref<Object>& object, float factor, float seconds) {
    return ScaleTo(object, Vector3(factor, factor, factor), seconds);
}
Tween ScaleTo(const Ref<Object>& object, Vector3 factor, float seconds) {
    return TweenTo(
        object, factor, seconds, [](const Object& o) { return o.LocalScale(); },
        [](Object& o, Vector3 v) { o.SetLocalScale(v); });
}
Tween ScaleXTo(const Ref<Object>& object, float factor, float seconds) {
    return TweenTo(
        object, factor, seconds, [](const Object& o) { return o.LocalScale().x; },
        [](Object& o, float v) { o.SetLocalScale({v, o.LocalScale().y, o.LocalScale().z}); });
}
Tween ScaleYTo(const Ref<Object>& object, float factor, float seconds) {
    return TweenTo(
        object, factor, seconds, [](const Object& o) { return o.LocalScale().y; },
        [](Object& o, float v) { o.SetLocalScale({o.LocalScale().x, v, o.LocalScale().z}); });
}

// Degrees are counted as plain numbers, with no shorter way round: from 350 to 10 it turns back
// through 340.
Tween RotateTo(const Ref<Object>& object, float degrees, float seconds) {
    return TweenTo(
        object, degrees, seconds, [](const Object& o) { return o.LocalRotation().z; },
        [](Object& o, float v) { o.SetLocalRotation(o.LocalRotation().WithZ(v)); });
}
Tween RotateTo(const Ref<Object>& object, Vector3 degrees, float seconds) {
    return TweenTo(
        object, degrees, seconds, [](const Object& o) { return o.LocalRotation(); },
        [](Object& o, Vector3 v) { o.SetLocalRotation(v); });
}

}  // namespace engine
