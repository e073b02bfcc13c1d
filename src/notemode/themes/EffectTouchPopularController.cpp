/*
 * Places ready-made effects at touched notes. Taps borrow an idle object for a moment, while holds
 * reserve one in dicLong under the note's index until the end is reported. OnStart must have
 * filled dicLong first, or a hold finds no free entry and shows nothing.
 */
#include "notemode/themes/EffectTouchPopularController.h"

#include "engine/draw/Camera.h"
#include "engine/motion/After.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(EffectTouchPopularController);

void EffectTouchPopularController::Describe(TypeBuilder<EffectTouchPopularController>& t) {
    using E = EffectTouchPopularController;
    t.Base<Component>();
    t.Fields<&E::myCam, &E::effectSimpleNotes, &E::effectMultiNotes, &E::AddYNoMulti>();
}

void EffectTouchPopularController::ShowEffectTouch(Vector3 vPos, int tileIndex, bool isLongNote) {
    const auto camera = myCam ? myCam : Board().noteCamera;
    if (!isLongNote) return ShowTap(camera->ScreenToWorld(vPos).XY());
    const auto effect = Rebind(Free, tileIndex);
    if (!effect) return;
    effect->SetPosition(camera->ViewportToWorld(vPos).XY());
    // The lift comes after the world position because it is counted in the parent's units; setting
    // the position afterwards would wipe it out.
    effect->SetLocalPosition(effect->LocalPosition() + Vector3{0, AddYNoMulti, 0});
    effect->SetActive(true);
}

void EffectTouchPopularController::ShowTap(Vector2 world) {
    if (effectSimpleNotes.empty()) return;
    const auto idle = std::ranges::find_if(effectSimpleNotes, [](const auto& each) { return !each->IsActive(); });
    // With every tap effect busy, the first one is moved to the new touch instead of dropping it.
    const auto effect = idle == effectSimpleNotes.end() ? effectSimpleNotes.front() : *idle;
    effect->SetPosition(world);
    effect->SetActive(true);
    AfterReal(effect, 0.4, [effect] { effect->SetActive(false); });
}

void EffectTouchPopularController::EndedEffectLong(int index) { Show(Rebind(index, Free), false); }

// Entry and effect share an index. With three effects, a hold on note 7 turns -1, -1, -1 into 7,
// -1, -1 and yields effect 0; its end looks up 7 and puts -1 back.
Ref<SceneObject> EffectTouchPopularController::Rebind(int from, int to) {
    const auto entry = std::ranges::find(dicLong, from);
    if (entry == dicLong.end()) return nullptr;
    *entry = to;
    return effectMultiNotes[static_cast<size_t>(entry - dicLong.begin())];
}

}  // namespace notemode
