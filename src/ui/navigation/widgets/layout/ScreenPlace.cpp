/*
 * Takes a point of a rectangle through the world to pixels, and from there to another canvas's
 * units, counted from the screen's middle.
 */
#include "ui/navigation/widgets/layout/ScreenPlace.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"

namespace navigation {

Vector2 PixelsOf(const RectTransform& rect, Vector2 local) {
    const auto canvas = Canvas::Of(rect.Object());
    const auto camera = canvas ? canvas->SeenBy() : nullptr;
    const Vector2 world = rect.Object()->ToWorld(local);
    return camera ? camera->WorldToScreen(WithZ(world, 0)).XY() : world;
}

// `onto` has to lie on a canvas. At a scale factor of 2, pixel 750 of 1000 gives 125.
Vector2 MiddleSeenFrom(const Ref<SceneObject>& onto, const RectTransform& rect) {
    const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    return (PixelsOf(rect, rect.Rect().Center()) - screen / 2) / Canvas::Of(onto)->ScaleFactor();
}

}  // namespace navigation
