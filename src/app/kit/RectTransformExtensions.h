// Places and sizes of rectangles on a screen, one corner or one edge at a time.
#pragma once
#include "app/Room.h"
#include "engine/ui/RectTransform.h"

namespace app {

class RectTransformExtensions {
public:
    using Transform = const Ref<RectTransform>&;

    static void SetDefaultScale(Transform trans) { trans->Object()->SetLocalScale(1); }
    static void SetPivotAndAnchors(Transform trans, Vector2 aVec);

    static Vector2 GetSize(Transform trans) { return trans->Size(); }
    static float GetWidth(Transform trans) { return trans->Width(); }
    static float GetHeight(Transform trans) { return trans->Height(); }
    // About its pivot.
    static void SetSizeDelta(Transform trans, Vector2 newSize) { trans->SetSize(newSize); }
    static void SetWidth(Transform trans, float width) { trans->SetWidth(width); }
    static void SetHeight(Transform trans, float height) { trans->SetHeight(height); }

    // The pivot, or that corner, comes to lie at this place of the parent.
    static void SetLocalPosition(Transform trans, Vector2 newPos) { trans->Object()->SetLocalPosition(newPos); }
    static void SetLeftBottomPosition(Transform trans, Vector2 newPos) { PlaceCorner(trans, {0, 0}, newPos); }
    static void SetLeftTopPosition(Transform trans, Vector2 newPos) { PlaceCorner(trans, {0, 1}, newPos); }
    static void SetRightBottomPosition(Transform trans, Vector2 newPos) { PlaceCorner(trans, {1, 0}, newPos); }
    static void SetRightTopPosition(Transform trans, Vector2 newPos) { PlaceCorner(trans, {1, 1}, newPos); }

private:
    static void PlaceCorner(Transform trans, Vector2 corner, Vector2 place);
};

// How far an edge lies inside its anchor.
class RectTransformExtensionsOffset {
public:
    using Transform = const Ref<RectTransform>&;

    static void SetLeft(Transform rt, float left) { rt->SetOffsetMin(rt->OffsetMin().WithX(left)); }
    static void SetBottom(Transform rt, float bottom) { rt->SetOffsetMin(rt->OffsetMin().WithY(bottom)); }
    static void SetRight(Transform rt, float right) { rt->SetOffsetMax(rt->OffsetMax().WithX(-right)); }
    static void SetTop(Transform rt, float top) { rt->SetOffsetMax(rt->OffsetMax().WithY(-top)); }
};

class RectTransformExtension {
public:
    // Whether a camera that sees it has its middle within these pixels; without any, within the screen.
    static bool IsVisible(const Ref<RectTransform>& rectTransform, Rect screenRect = {});
    static bool IsCornersVisibleFrom(const Ref<RectTransform>& rectTransform, Rect screenRect = {}) {
        return IsVisible(rectTransform, screenRect);
    }
};

}  // namespace app
