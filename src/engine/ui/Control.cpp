/*
 * Tells whether a control reacts, by its own switch and by the canvas groups from its object
 * upwards.
 */
#include "engine/ui/Control.h"

#include "engine/ui/CanvasTree.h"

namespace engine {

bool Control::IsInteractable() const {
    if (!interactable || !IsActiveAndEnabled()) return false;
    for (const SceneObject* object = Object().Get(); object; object = object->Parent().Get()) {
        const CanvasGroup* group = FindPart<CanvasGroup>(*object);
        if (!group || !group->IsEnabled()) continue;
        // Asked before the line on parents, so a group that ignores those above it can still lock
        // its own controls.
        if (!group->interactable) return false;
        if (group->ignoreParentGroups) break;
    }
    return true;
}

void Control::Describe(TypeBuilder<Control>& t) {
    t.Base<Component>();
    t.Fields<&Control::interactable, &Control::pressedScale>();
}

}  // namespace engine
