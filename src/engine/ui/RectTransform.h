// The rectangle of a screen element, held by its parent's: its two anchors are places in the parent, 0..1 from the
// lower left, and the rectangle keeps its distances to them when the parent changes its size.
//
//     rect->SetAnchors({0, 0}, {1, 1});  rect->SetOffsets({30, 0}, {-30, 0});     fills the parent, 30 units in
//     rect->SetAnchors({0.5f, 1});  rect->SetSize({600, 90});                     hangs from the top
//
// The object's own position is that of the pivot, and either may be set: the other follows. All is right at any
// time and in any order of setting, also on what was never active; only layouts (Layout.h) work once a frame, and
// LayoutNow lets them do it at once.
#pragma once
#include <array>

#include "engine/base/Rect.h"
#include "engine/scene/Component.h"
#include "engine/scene/Placer.h"

namespace engine {

class Camera;

class RectTransform : public Component, public Placer {
public:
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    void SetAnchorMin(Vector2 share);
    void SetAnchorMax(Vector2 share);
    void SetAnchors(Vector2 min, Vector2 max);
    void SetAnchors(Vector2 both) { SetAnchors(both, both); }
    // The point of the rectangle, 0..1, that is placed, and about which it turns and grows.
    Vector2 Pivot() const { return pivot; }
    void SetPivot(Vector2 share);

    // From the anchors (the pivot's share between them) to the pivot.
    Vector2 AnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vector2 place);
    // How much larger it is than the distance of its anchors; its size where the two are one point.
    Vector2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vector2 size);
    // Its lower left corner from the lower anchor, and its upper right one from the upper anchor.
    Vector2 OffsetMin() const { return AnchoredPosition() - sizeDelta * pivot; }
    Vector2 OffsetMax() const { return OffsetMin() + sizeDelta; }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);
    void SetOffsets(Vector2 min, Vector2 max);

    // What comes of it all.
    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    // By the size delta; the anchors stay.
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    // In the object's own space, around the pivot.
    engine::Rect Rect() const;
    // In the parent's space, before it is turned or scaled; cheaper than the others, for it asks for no place.
    engine::Rect AreaInParent() const;
    // In the world: lower left, upper left, upper right, lower right.
    std::array<Vector2, 4> Corners() const;
    Vector2 WorldCenter() const { return Object()->ToWorld(Rect().Center()); }

    // A point of the screen in the object's own space, as the camera sees it; without one, as an overlay lies there.
    // None when the rectangle has been scaled to nothing.
    std::optional<Vector2> ScreenToLocal(Vector2 pixels, const Ref<Camera>& camera) const;
    bool ContainsScreenPoint(Vector2 pixels, const Ref<Camera>& camera) const;

    // Layouts and fitters at or below this object, and those above that depend on it, take their places at once.
    void LayoutNow();

    static void Describe(TypeBuilder<RectTransform>& t);

private:
    Vector2 AnchorPoint() const;
    void Change(Vector2& field, Vector2 value);
    void Place() override;
    void Placed(Vector2 localPosition) override;

    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition;
    Vector2 sizeDelta{100, 100};
    Vector2 size;
};

}  // namespace engine
