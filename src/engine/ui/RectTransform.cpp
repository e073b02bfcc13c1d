/*
 * Works out where a screen element lies and how large it is from its anchors, pivot, anchored
 * position and size delta. The setters store a value through Change, which reports the object as
 * changed; nothing is computed there. Place later turns the stored values into a size and a
 * position, and Placed goes the other way when the object itself was moved. Whoever needs the
 * result asks the object for its placement first, and sizes climb from parent to parent in the
 * same manner.
 */
#include "engine/ui/RectTransform.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"

namespace engine {

namespace {

// Null both for an object without a parent and for one whose parent has no RectTransform; the
// callers then reckon with a parent of size zero.
RectTransform* ParentOf(const RectTransform& rect) {
    SceneObject* parent = rect.Object()->Parent().Get();
    return parent ? FindPart<RectTransform>(*parent) : nullptr;
}

Vector2 ParentSize(const RectTransform& rect) {
    const RectTransform* parent = ParentOf(rect);
    return parent ? parent->Size() : Vector2::Zero;
}

}  // namespace

// Where the pivot lies when the anchored position is 0, seen from the parent's pivot.
Vector2 RectTransform::AnchorPoint() const {
    // With a parent of 400x200 around its middle, anchors {1, 0} and {1, 1} and pivot {2, 0.5},
    // the share is {1, 0.5} and the point {200, 0}.
    const RectTransform* parent = ParentOf(*this);
    return parent ? parent->Rect().At(anchorMin + (anchorMax - anchorMin) * pivot) : Vector2::Zero;
}

void RectTransform::Place() {
    // A canvas counts as a root only without a RectTransform above it; a nested one is sized and
    // placed like other elements. A root takes the size it fills, if it has one, and its position
    // is not set here.
    const Canvas* canvas = ParentOf(*this) ? nullptr : FindPart<Canvas>(*Object());
    const auto screen = canvas ? canvas->FilledSize() : std::nullopt;
    size = screen ? *screen : sizeDelta + (anchorMax - anchorMin) * ParentSize(*this);
    if (!canvas) Put(*Object(), AnchorPoint() + anchoredPosition);
}

// The reverse of Place: anchor point {600, 200} and a local position of {550, 190} give {-50,
// -10}, from which Place finds the same position again.
void RectTransform::Placed(Vector2 localPosition) { anchoredPosition = localPosition - AnchorPoint(); }

void RectTransform::Change(Vector2& field, Vector2 value) {
    if (field == value) return;
    field = value;
    Changed(*Object());
}

void RectTransform::SetAnchorMin(Vector2 share) { Change(anchorMin, share); }
void RectTransform::SetAnchorMax(Vector2 share) { Change(anchorMax, share); }
void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    Change(anchorMin, min);
    Change(anchorMax, max);
}
void RectTransform::SetPivot(Vector2 share) { Change(pivot, share); }
void RectTransform::SetAnchoredPosition(Vector2 place) { Change(anchoredPosition, place); }
void RectTransform::SetSizeDelta(Vector2 newSize) { Change(sizeDelta, newSize); }

// The pivot's share of the size delta goes into the position, so that OffsetMin and OffsetMax give
// the same values back. Offsets {30, 0} and {-30, 0} with the pivot in the middle make a delta of
// {-60, 0} and a position of {0, 0}.
void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
    Change(sizeDelta, max - min);
    Change(anchoredPosition, min + (max - min) * pivot);
}
void RectTransform::SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
void RectTransform::SetOffsetMax(Vector2 offset) { SetOffsets(OffsetMin(), offset); }

Vector2 RectTransform::Size() const {
    // Called for its effect: Place must have run after the last change before size may be read.
    Object()->Placement();
    return size;
}

void RectTransform::SetSize(Vector2 newSize) {
    // Between anchors 0 and 1 in a parent 400 wide, a width of 300 is stored as a delta of -100.
    if (newSize != Size()) Change(sizeDelta, newSize - (anchorMax - anchorMin) * ParentSize(*this));
}

Rect RectTransform::Rect() const {
    const Vector2 now = Size();
    return {-now.x * pivot.x, -now.y * pivot.y, now.x, now.y};
}

Rect RectTransform::AreaInParent() const {
    const RectTransform* parent = ParentOf(*this);
    // Inside the class the bare name Rect means the method, hence engine::Rect for the type.
    const engine::Rect around = parent ? parent->Rect() : engine::Rect();
    return engine::Rect::FromCorners(around.At(anchorMin) + OffsetMin(), around.At(anchorMax) + OffsetMax());
}

std::array<Vector2, 4> RectTransform::Corners() const {
    // The corners are named in the object's own space, so a mirrored object has its "lower left"
    // on the other side in the world.
    const engine::Rect rect = Rect();
    const Affine& place = Object()->Placement();
    return {place.Point(rect.Min()), place.Point({rect.x, rect.y + rect.height}), place.Point(rect.Max()),
            place.Point({rect.x + rect.width, rect.y})};
}

std::optional<Vector2> RectTransform::ScreenToLocal(Vector2 pixels, const Ref<Camera>& camera) const {
    const Affine& place = Object()->Placement();
    // The cross product of the two axes is the determinant; at 0 the placement has no inverse.
    if (Cross(place.x, place.y) == 0) return std::nullopt;
    const Vector2 world = camera ? camera->ScreenToWorld(WithZ(pixels, 0)).XY() : pixels;
    return place.Inverse().Point(world);
}

bool RectTransform::ContainsScreenPoint(Vector2 pixels, const Ref<Camera>& camera) const {
    const auto local = ScreenToLocal(pixels, camera);
    // Tested in the object's own space, which makes it right for turned rectangles too.
    return local && Rect().Contains(*local);
}

void RectTransform::LayoutNow() { CanvasTree::ArrangeBelow(*Object()); }

void RectTransform::Describe(TypeBuilder<RectTransform>& t) {
    using R = RectTransform;
    t.Base<Component>();
    t.Property<&R::AnchorMin, &R::SetAnchorMin>("anchorMin");
    t.Property<&R::AnchorMax, &R::SetAnchorMax>("anchorMax");
    t.Property<&R::Pivot, &R::SetPivot>("pivot");
    t.Property<&R::AnchoredPosition, &R::SetAnchoredPosition>("anchoredPosition");
    t.Property<&R::SizeDelta, &R::SetSizeDelta>("sizeDelta");
    // The two offsets have no fields: setting them rewrites sizeDelta and anchoredPosition, with
    // the pivot of that moment.
    t.Property<&R::OffsetMin, &R::SetOffsetMin>("offsetMin");
    t.Property<&R::OffsetMax, &R::SetOffsetMax>("offsetMax");
}
REGISTER_COMPONENT(RectTransform);

}  // namespace engine
