/*
 * Finds which sandbox object lies under the pointer, and registers the developer entries that open
 * the two scenes. IsClicked is built on ObjectsAt and EntryAt, so an object behind the first one
 * found does not count as clicked.
 */
#include "devtools/effects/SandboxParts.h"

#include "devtools/DeveloperEntry.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Touches.h"

namespace devtools {

DEVELOPER_ENTRY("Sandboxes/Fake notes", From::Home, [] { OpenSandbox("FakeNoteSandbox"); });
DEVELOPER_ENTRY("Sandboxes/Effects", From::Home, [] { OpenSandbox("EffectSandbox"); });

ObjectList ObjectsAt(const Ref<Camera>& camera, Vector2 pixels) {
    ObjectList found;
    if (!camera) return found;
    const auto world = camera->ScreenToWorld(WithZ(pixels, 0)).XY();
    // Contains is asked in the object's own space, so the point is converted for each area.
    for (const auto& area : Scenes::FindAll<HitArea>(false))
        if (area->IsEnabled() && camera->Sees(*area->Object()) && area->Contains(area->Object()->ToLocal(world)))
            found.push_back(area->Object());
    return found;
}

bool IsClicked(const Ref<SceneObject>& object) {
    // The press is tested first, so that the search through the hit areas runs only in a frame
    // with a press.
    return Touches::WasPointerPressed() && EntryAt(ObjectsAt(Camera::Main(), Touches::PointerPosition()), 0) == object;
}

float AnimationSeconds(const Ref<SceneObject>& object) {
    const auto animator = object->GetComponent<Animator>();
    return animator ? animator->Length() : 1;
}

void Restart(const Ref<SceneObject>& object) {
    object->SetActive(false);
    object->SetActive(true);
}

}  // namespace devtools
