/*
 * Places a rectangle by its pivot or a corner, and tests whether its centre shows within a pixel
 * area through an enabled camera.
 */
#include "app/kit/RectTransformExtensions.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

namespace app {

void RectTransformExtensions::SetPivotAndAnchors(Transform trans, Vector2 aVec) {
    trans->SetPivot(aVec);
    trans->SetAnchors(aVec);
}

void RectTransformExtensions::PlaceCorner(Transform trans, Vector2 corner, Vector2 place) {
    // With pivot (0.5, 0.5), size 100x40 and corner (0, 0), a place of (10, 10) puts the pivot at
    // (60, 30).
    SetLocalPosition(trans, place + (trans->Pivot() - corner) * trans->Size());
}

bool RectTransformExtension::IsVisible(const Ref<RectTransform>& rectTransform, Rect screenRect) {
    if (screenRect == Rect()) screenRect = {0, 0, float(Screen::Width()), float(Screen::Height())};
    const auto middle = WithZ(rectTransform->WorldCenter(), 0);
    return std::ranges::any_of(Scenes::FindAll<Camera>(false), [&](const Ref<Camera>& camera) {
        return camera->IsEnabled() && camera->Sees(*rectTransform->Object()) &&
               screenRect.Contains(camera->WorldToScreen(middle).XY());
    });
}

}  // namespace app
