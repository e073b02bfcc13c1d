/*
 * Works out how large a canvas is in its own units, and lays it over the screen or in front of its
 * camera. LayoutAll does this for a frame, fitting the canvases before it steps controls, arranges
 * and steps lists. The outermost canvas decides on mode, camera and scaler for those within it,
 * which is why most questions go through Root. Nested canvases and those in the world get no size
 * from FilledSize, so Fit leaves them as they are.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/CanvasTree.h"

namespace engine {

// --- where it lies

Ref<Canvas> Canvas::Of(const Ref<SceneObject>& object) { return object ? object->GetInParents<Canvas>() : nullptr; }

Ref<Canvas> Canvas::Root() const {
    const Canvas* root = this;
    // Goes on to the top instead of stopping at the first canvas, so the last one found is the
    // outermost; with none above, it is this one.
    for (const SceneObject* above = Object()->Parent().Get(); above; above = above->Parent().Get())
        if (const Canvas* canvas = FindPart<Canvas>(*above)) root = canvas;
    return const_cast<Canvas*>(root);
}

Ref<Camera> Canvas::SeenBy() const {
    const Ref<Canvas> root = Root();
    if (root->mode == CanvasMode::Overlay) return nullptr;
    // In Camera mode the root's camera counts even when it is missing; only a canvas in the world
    // falls back to the main one.
    return root->camera || root->mode == CanvasMode::Camera ? root->camera : Camera::Main();
}

Vector2 Canvas::FilledPixels() const {
    if (mode == CanvasMode::Camera && camera) return camera->PixelRect().Size();
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

float Canvas::ScaleFactor() const {
    const Ref<Canvas> root = Root();
    if (root->mode == CanvasMode::World) {
        const Ref<Camera> seenBy = SeenBy();
        // Pixels for a unit of the world times this object's own scale, not the root's: 100 pixels
        // and a scale of 0.01 give 1.
        return seenBy ? seenBy->View().x.Length() * Object()->Scale().x : 1;
    }
    const CanvasScaler* scaler = FindPart<CanvasScaler>(*root->Object());
    // A scaler that is switched off counts as none.
    return scaler && scaler->IsEnabled() ? scaler->FactorFor(root->FilledPixels()) : 1;
}

std::optional<Vector2> Canvas::FilledSize() const {
    if (mode == CanvasMode::World || !IsRoot()) return std::nullopt;
    Vector2 pixels = FilledPixels();
    // Limits the width by the height, still in pixels: a shape of 0.75 on 2000 x 1200 leaves 900.
    // The factor below still comes from the full width. Zero means no limit.
    if (const auto* scaler = FindPart<CanvasScaler>(*Object()); scaler && scaler->widestShape > 0)
        pixels.x = std::min(pixels.x, pixels.y * scaler->widestShape);
    // 1080 x 2340 pixels at a factor of 2 are 540 x 1170 units. The lower bound keeps a factor of
    // 0 from dividing.
    return pixels / std::max(ScaleFactor(), 1e-6f);
}

void Canvas::Fit() {
    const auto filled = FilledSize();
    if (!filled) return;
    const Ref<RectTransform> rect = Object()->GetOrAddComponent<RectTransform>();
    // An overlay's world is the screen itself, a pixel for a unit.
    float scale = ScaleFactor();
    Vector2 middle = FilledPixels() / 2;
    float turned = 0;
    double z = Object()->Z();
    if (mode == CanvasMode::Camera && camera) {
        // The world is now measured in the camera's units: a factor of 2 at 100 pixels a unit
        // becomes 0.02.
        scale /= std::max(camera->View().x.Length(), 1e-6f);
        middle = camera->Object()->Position().XY();
        turned = camera->Object()->Rotation();
        z = camera->Object()->Z() + static_cast<double>(planeDistance);
    }
    const Ref<SceneObject>& object = Object();
    const Vector2 above = object->Parent() ? object->Parent()->Scale() : Vector2::One;
    // The scale is set relative to the parent, so the parent's is divided out; one of 0 cannot be,
    // and gives 0.
    const Vector3 wanted{above.x == 0 ? 0 : scale / above.x, above.y == 0 ? 0 : scale / above.y, 1};
    // From here on values are set only where they differ, so a canvas at rest is not changed anew
    // in each frame.
    if (object->LocalScale() != wanted) object->SetLocalScale(wanted);
    if (object->Rotation() != turned) object->SetRotation(turned);
    // The position is that of the pivot, not of the middle. With the pivot at 0, 0 and 540 x 1170
    // units at scale 2, it moves from 540, 1170 to 0, 0.
    const Vector2 pivot = rect->Pivot() - Vector2{0.5f, 0.5f};
    const Vector2 place = middle + Rotate(pivot * *filled * scale, turned);
    // The tolerance grows with the scale, so rounding does not move the canvas every frame,
    // whatever its units.
    if (Distance(object->Position().XY(), place) > 1e-4f * scale) object->SetPosition(place);
    if (object->Z() != z) object->SetZ(z);
    if (rect->Size() != *filled) rect->SetSizeDelta(*filled);
}

void Canvas::LayoutAll() {
    // Held by value, so the loop does not hang on the tree's own list while Fit adds components.
    const std::vector<Canvas*> canvases = CanvasTree::Canvases();
    for (Canvas* canvas : canvases)
        if (canvas->TrackedLife().Hears()) canvas->Fit();
    const float seconds = Time::UnscaledDelta();  // screens live on while the game stands still
    CanvasTree::StepControls(seconds);
    CanvasTree::Arrange();
    CanvasTree::StepLists(seconds);
}

// --- how it is drawn

bool Canvas::IsOverlay() const {
    const Ref<Canvas> root = Root();
    // Without its camera such a canvas is drawn as an overlay, which matches Fit: it then lays it
    // over the screen, a pixel for a unit.
    return root->mode == CanvasMode::Overlay || (root->mode == CanvasMode::Camera && !root->camera);
}

bool Canvas::IsShownBy(const Camera& other) const {
    const Ref<Canvas> root = Root();
    // Only Camera mode ties a canvas to one camera. Overlays pass here as well; IsOverlay tells
    // them apart.
    return root->mode != CanvasMode::Camera || root->camera.Get() == &other;
}

Rect Canvas::LocalBounds() const {
    const RectTransform* rect = FindPart<RectTransform>(*Object());
    return rect ? rect->Rect() : Rect();
}

// Elements may reach beyond the canvas within a canvas that they lie on.
Rect Canvas::Bounds() const {
    const Ref<Canvas> root = Root();
    return root->Object()->Placement().Around(root->LocalBounds()).Union(Renderer::Bounds());
}

void Canvas::Describe(TypeBuilder<Canvas>& t) {
    t.Base<Renderer>();
    t.Fields<&Canvas::mode, &Canvas::camera, &Canvas::planeDistance, &Canvas::overrideSorting>();
}
REGISTER_COMPONENT(Canvas);

void Describe(EnumBuilder<CanvasMode>& e) { e.Values<CanvasMode::Overlay, CanvasMode::Camera, CanvasMode::World>(); }

// --- beside it

float CanvasScaler::FactorFor(Vector2 pixels) const {
    const float wide = pixels.x / std::max(referenceResolution.x, 1.0f);
    const float high = pixels.y / std::max(referenceResolution.y, 1.0f);
    // For 1080 x 2340 pixels and a reference of 1080 x 1920 the factors are 1 and 1.22. Expand
    // takes 1, so the whole reference fits and height is gained; Shrink takes 1.22, which leaves
    // 886 x 1920 units.
    switch (screenMatchMode) {
        case ScreenMatchMode::Expand:
            return std::min(wide, high);
        case ScreenMatchMode::Shrink:
            return std::max(wide, high);
        case ScreenMatchMode::MatchWidthOrHeight:
            break;
    }
    // Between the two factors as ratios: half way between 1/2 and 2 is 1.
    return wide * std::pow(high / std::max(wide, 1e-6f), Clamp01(matchWidthOrHeight));
}

void CanvasScaler::Describe(TypeBuilder<CanvasScaler>& t) {
    t.Base<Component>();
    t.Fields<&CanvasScaler::referenceResolution, &CanvasScaler::screenMatchMode, &CanvasScaler::matchWidthOrHeight,
             &CanvasScaler::widestShape>();
}
REGISTER_COMPONENT(CanvasScaler);

void Describe(EnumBuilder<ScreenMatchMode>& e) {
    e.Values<ScreenMatchMode::MatchWidthOrHeight, ScreenMatchMode::Expand, ScreenMatchMode::Shrink>();
}

void CanvasGroup::Describe(TypeBuilder<CanvasGroup>& t) {
    t.Base<Component>();
    t.Fields<&CanvasGroup::alpha, &CanvasGroup::interactable, &CanvasGroup::blocksRaycasts,
             &CanvasGroup::ignoreParentGroups>();
}
REGISTER_COMPONENT(CanvasGroup);

}  // namespace engine
