// Where things of a canvas are on the screen, for what lies over them on another canvas.
#pragma once
#include "engine/ui/RectTransform.h"
#include "ui/navigation/Room.h"

namespace navigation {

// A point of the rectangle's own space, in pixels from the lower left.
Vector2 PixelsOf(const RectTransform& rect, Vector2 local);
// The rectangle's middle from that of the screen, in units of the canvas on which `onto` lies. Right also while that
// canvas has not been laid out for a new scale, or what lies on it is still zooming in.
Vector2 MiddleSeenFrom(const Ref<SceneObject>& onto, const RectTransform& rect);

}  // namespace navigation
