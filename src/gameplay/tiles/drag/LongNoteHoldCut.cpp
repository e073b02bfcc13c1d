/*
 * Looks in each frame for the height at which the ribbon is held, from the trigger or the finger,
 * and cuts the points of the LongNoteMesh there. While there is such a height the hold objects and
 * the holding look are shown, otherwise the original ones return. The points are shared with the
 * mesh, so each cut starts from what the last one left.
 */
#include "gameplay/tiles/drag/LongNoteHoldCut.h"

#include "engine/draw/Screen.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Touches.h"

namespace gameplay {

namespace {

void ShowAllAt(const std::vector<Ref<SceneObject>>& objects, Vector2 place) {
    for (const auto& object : objects) {
        if (!object) continue;
        object->SetPosition(place);
        object->SetActive(true);
    }
}

}  // namespace

void LongNoteHoldCut::OnCreate() {
    for (const auto& object : ObjectsToPlayAtHoldPositionOnDestroy) Show(object, false);
}

void LongNoteHoldCut::OnStart() {
    meshRenderer = GetComponent<MeshRenderer>();
    if (!meshRenderer) return;
    // LongNoteMesh makes the renderer and gives it its look in OnCreate, so the originals can be
    // read by now.
    originalMaterial = meshRenderer->material;
    originalTexture = meshRenderer->texture;
}

void LongNoteHoldCut::OnFrame() {
    if (!longNoteMesh || longNoteMesh->points.size() < 2) return;
    const auto holdY = IsAutoHold && HoldTriggerAtYPosition ? TriggerHeight() : FingerHeight();
    isHolding = holdY.has_value();
    // The cut may destroy this object. The reference shows whether it is still there before its
    // members are used again.
    const Ref<LongNoteHoldCut> self = this;
    isHolding ? HandleHoldAtY(*holdY) : DisableHoldObjects();
    // Each cut rebuilds the mesh, which puts the plain material and texture back, so the holding
    // look must follow the cut.
    if (self) isHolding ? ApplyHoldingVisuals() : RevertOriginalVisuals();
}

// A frame is wider than the threshold, so a hold that was running goes on beyond the top, and ends there.
std::optional<float> LongNoteHoldCut::TriggerHeight() const {
    const float y = HoldTriggerAtYPosition->Position().y;
    const auto& points = longNoteMesh->points;
    if (y < Object()->ToWorld(points.front()).y - destroyThreshold) return {};
    if (y > Object()->ToWorld(points.back()).y && !isHolding) return {};
    return y;
}

std::optional<float> LongNoteHoldCut::FingerHeight() {
    const auto height = static_cast<float>(Screen::Height());
    // The height of the press is kept as a share of the screen, 300 of 1200 pixels as 0.25.
    // Afterwards only the sideways movement of the finger matters, until it lifts.
    if (Touches::WasPointerPressed()) lockedScreenYRatio = Touches::PointerPosition().y / height;
    if (!Touches::IsPointerHeld()) lockedScreenYRatio.reset();
    if (!lockedScreenYRatio) return {};
    // All objects under the place are searched, so one lying in front does not break the hold.
    for (const auto& place : Pointers::PickAll(Touches::PointerPosition().WithY(*lockedScreenYRatio * height)))
        if (place.object == Object()) return place.world.y;
    return {};
}

void LongNoteHoldCut::HandleHoldAtY(float holdY) {
    if (!longNoteMesh || longNoteMesh->points.size() < 2) return;
    auto points = longNoteMesh->points;
    const float y = Object()->ToLocal(Object()->Position().XY().WithY(holdY)).y;
    if (y >= points.back().y - destroyThreshold) {
        DisableHoldObjects();
        ShowAllAt(ObjectsToPlayAtHoldPositionOnDestroy, Object()->ToWorld(points.back()));
        return Destroy(Object());
    }
    // The points are sorted upwards, so all before this one are eaten. One at nearly the height of
    // the cut goes too, or it would double the new end.
    const auto above = std::ranges::find_if(points, [y](Vector2 point) { return point.y > y && !Near(point.y, y); });
    if (above == points.end()) return;
    const Vector2 below = above == points.begin() ? *above : above[-1];
    // With points (0, 0), (0, 2), (4, 4) and a cut at 3 the share is 0.5 and the new end (2, 3),
    // followed by (4, 4). Below the first point its x is used.
    const Vector2 cut{Lerp(below.x, above->x, InverseLerp(below.y, above->y, y)), y};
    points.insert(points.erase(points.begin(), above), cut);
    longNoteMesh->UpdatePoints(std::move(points));
    ShowAllAt(ObjectsToPlayAtHoldPosition, Object()->ToWorld(cut));
}

void LongNoteHoldCut::DisableHoldObjects() {
    for (const auto& object : ObjectsToPlayAtHoldPosition) Show(object, false);
}

void LongNoteHoldCut::ApplyHoldingVisuals() {
    if (!meshRenderer) return;
    meshRenderer->material = holdingNoteMaterial ? holdingNoteMaterial : originalMaterial;
    meshRenderer->texture = holdingSlicedTexture ? holdingSlicedTexture : originalTexture;
}

void LongNoteHoldCut::RevertOriginalVisuals() {
    if (!meshRenderer) return;
    meshRenderer->material = originalMaterial;
    meshRenderer->texture = originalTexture;
}

void LongNoteHoldCut::Describe(TypeBuilder<LongNoteHoldCut>& t) {
    using C = LongNoteHoldCut;
    t.Base<Component>();
    t.Fields<&C::longNoteMesh, &C::ObjectsToPlayAtHoldPosition, &C::ObjectsToPlayAtHoldPositionOnDestroy,
             &C::destroyThreshold, &C::holdingSlicedTexture, &C::holdingNoteMaterial, &C::IsAutoHold,
             &C::HoldTriggerAtYPosition>();
}
REGISTER_COMPONENT(LongNoteHoldCut);

}  // namespace gameplay
