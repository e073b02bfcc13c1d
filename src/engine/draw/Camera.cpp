/*
 * Maps between world and pixels for each camera and draws the frame. DrawFrame gathers the active
 * renderers, sorts them once into world and overlays, and lets DrawWorld paint the world for one
 * camera after another: first those with a target of their own, then those of the screen, and the
 * overlays last. View is the base of the conversions; the others invert it or combine it with
 * PixelRect, so a change there reaches drawing and culling alike.
 */
#include "engine/draw/Camera.h"

#include "engine/base/Guard.h"
#include "engine/draw/CameraOffset.h"
#include "engine/draw/GlyphPages.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"

namespace engine {

// --- one camera

Ref<Camera> Camera::Main() {
    // A tagged camera wins at once, else the one with the least depth, the first found among
    // equals; none when no camera is active.
    Ref<Camera> first;
    for (const auto& camera : Scenes::FindAll<Camera>(false)) {
        if (!camera->IsActiveAndEnabled()) continue;
        if (camera->Object()->Tag() == "MainCamera") return camera;
        if (!first || camera->depth < first->depth) first = camera;
    }
    return first;
}

Rect Camera::PixelRect() const {
    const auto width = static_cast<float>(target ? target->Width() : Screen::Width());
    const auto height = static_cast<float>(target ? target->Height() : Screen::Height());
    return {rect.x * width, rect.y * height, rect.width * width, rect.height * height};
}

float Camera::Aspect() const {
    if (aspect > 0) return aspect;
    const Rect pixels = PixelRect();
    return pixels.Empty() ? 1 : pixels.width / pixels.height;
}

Affine Camera::View() const {
    const Rect pixels = PixelRect();
    // orthographicSize is half the visible height: 5 on 1000 pixels gives 100 pixels to a unit.
    // The lower limit keeps a size of 0 from dividing by zero.
    const float high = 2 * std::max(orthographicSize, 1e-6f);
    const Vector2 scale{pixels.width / (high * Aspect()), pixels.height / high};
    const float turn = -Object()->Rotation();
    // Turning against the camera's rotation comes before the scaling, so a stretch by a set aspect
    // follows the screen's axes.
    Affine view(Rotate({1, 0}, turn) * scale, Rotate({0, 1}, turn) * scale, {});
    // Puts the camera's position at the middle of its pixels.
    view.origin = pixels.Center() - view.Direction(Object()->Position().XY());
    return view;
}

Vector3 Camera::ScreenToWorld(Vector3 pixels) const { return WithZ(View().Inverse().Point(pixels.XY()), pixels.z); }
Vector3 Camera::WorldToScreen(Vector3 world) const { return WithZ(View().Point(world.XY()), world.z); }
Vector3 Camera::ScreenToViewport(Vector3 pixels) const { return WithZ(PixelRect().ShareOf(pixels.XY()), pixels.z); }
Vector3 Camera::WorldToViewport(Vector3 world) const { return ScreenToViewport(WorldToScreen(world)); }
Vector3 Camera::ViewportToWorld(Vector3 share) const {
    return ScreenToWorld(WithZ(PixelRect().At(share.XY()), share.z));
}
// For a turned camera this upright rectangle is larger than what is shown.
Rect Camera::WorldBounds() const { return View().Inverse().Around(PixelRect()); }

bool Camera::Sees(const SceneObject& object) const {
    // Keeps the shift below 32: layer 33 counts as 1.
    if (!(cullingMask & (1 << (object.Layer() & 31)))) return false;
    const Ref<SceneObject> root = object.SceneRoot();
    // What has no scene root is seen by each camera whose mask allows it, the rest only from
    // within its own root.
    return !root || root == Object()->SceneRoot();
}

void Camera::Describe(TypeBuilder<Camera>& t) {
    t.Base<Component>();
    t.Fields<&Camera::orthographicSize, &Camera::aspect, &Camera::depth, &Camera::clear, &Camera::backgroundColor,
             &Camera::cullingMask, &Camera::rect>();
}
REGISTER_COMPONENT(Camera);

void Describe(EnumBuilder<CameraClear>& e) {
    e.Values<CameraClear::Color, CameraClear::DepthOnly, CameraClear::Nothing>();
}

// --- the frame

namespace {

struct Seen {
    Renderer* renderer;
    int layer, order;
    double z;
    Rect bounds;

    // What is farther behind comes first; equal ones stay in tree order.
    bool operator<(const Seen& other) const {
        if (layer != other.layer) return layer < other.layer;
        if (order != other.order) return order < other.order;
        return z > other.z;
    }
};

void DrawWorld(Painter& painter, const Camera& camera, const std::vector<Seen>& world,
               const std::vector<Ref<SpriteMask>>& masks) {
    const Affine view = camera.View();
    const Rect shown = camera.WorldBounds();
    const auto offset = CameraOffset::Of(camera);
    // The offset moves the world before the view turns it into pixels; what hangs below the camera
    // in the tree goes without it.
    const auto viewOf = [&](const Component& part) {
        return offset && !part.Object()->IsChildOf(camera.Object()) ? view * *offset : view;
    };
    painter.PushClip(camera.PixelRect());
    if (camera.clear == CameraClear::Color) painter.Clear(camera.backgroundColor);
    if (!masks.empty()) {
        painter.BeginSpriteMasks();
        for (const auto& mask : masks)
            if (mask->IsActiveAndEnabled() && camera.Sees(*mask->Object())) mask->Draw(painter, viewOf(*mask));
        painter.EndSpriteMasks();
    }
    for (const Seen& each : world) {
        if (!each.bounds.Overlaps(shown) || !camera.Sees(*each.renderer->Object()) || !each.renderer->IsShownBy(camera))
            continue;
        painter.UseSpriteMask(static_cast<Painter::SpriteMask>(each.renderer->maskInteraction));
        Guarded([&] { each.renderer->Draw(painter, viewOf(*each.renderer)); });
    }
    // The setting stays in the painter, which the cameras and overlays share.
    painter.UseSpriteMask(Painter::SpriteMask::Ignore);
    painter.PopClip();
}

}  // namespace

void DrawFrame() {
    static auto& painter = *new Painter;  // outlives the window
    GlyphPages::Shared().StartFrame();
    std::vector<Seen> world, overlays;
    for (const auto& each : Scenes::FindAll<Renderer>(false)) {
        if (!each->IsActiveAndEnabled()) continue;
        Seen seen{each.Get(), each->sortingLayer, each->sortingOrder, each->Object()->Z(), {}};
        if (each->IsOverlay()) {
            overlays.push_back(seen);
        } else if (Guarded([&] { seen.bounds = seen.renderer->Bounds(); })) {
            // Reached only when Bounds succeeded; a renderer that fails there misses this frame.
            world.push_back(seen);
        }
    }
    std::stable_sort(world.begin(), world.end());
    // For overlays only the order counts, not layer or z.
    std::stable_sort(overlays.begin(), overlays.end(), [](const Seen& a, const Seen& b) { return a.order < b.order; });

    std::vector<Ref<Camera>> cameras = Scenes::FindAll<Camera>(false);
    std::erase_if(cameras, [](const auto& camera) { return !camera->IsActiveAndEnabled(); });
    std::stable_sort(cameras.begin(), cameras.end(), [](const auto& a, const auto& b) { return a->depth < b->depth; });
    const auto masks = Scenes::FindAll<SpriteMask>(false);

    // Targets come first, so that the screen's cameras can show them as painted in this same
    // frame.
    for (const auto& camera : cameras) {
        if (!camera->target) continue;
        painter.Begin(*camera->target->OnSheet());
        DrawWorld(painter, *camera, world, masks);
        painter.End();
    }
    painter.Begin(Screen::Width(), Screen::Height());
    // Black remains where no camera paints.
    painter.Clear(Color::Black);
    for (const auto& camera : cameras)
        if (!camera->target) DrawWorld(painter, *camera, world, masks);
    // Overlays get no view: their coordinates are pixels already, and they are drawn even without
    // a camera.
    for (const Seen& overlay : overlays) Guarded([&] { overlay.renderer->Draw(painter, Affine()); });
    painter.End();
}

}  // namespace engine
