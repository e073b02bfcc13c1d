// What the components of the two effect sandboxes share. They ask the pointer themselves, and find the first hit area
// under it through the main camera; no pointer events reach them.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace devtools {

using ObjectList = std::vector<Ref<SceneObject>>;

// The objects whose hit areas lie under a point of the screen; none without a camera.
ObjectList ObjectsAt(const Ref<Camera>& camera, Vector2 pixels);
// The pointer has gone down in this frame, and the object is the first one under it.
bool IsClicked(const Ref<SceneObject>& object);
// Of its animator's state; 1 without one.
float AnimationSeconds(const Ref<SceneObject>& object);
void Restart(const Ref<SceneObject>& object);  // off and on again

// An entry that is not there reads as one that is not assigned.
template <class T>
Ref<T> EntryAt(const std::vector<Ref<T>>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? list[static_cast<size_t>(index)] : nullptr;
}

inline void ShowOnly(const ObjectList& list, int index) {
    for (const auto& object : list) Show(object, false);
    Show(EntryAt(list, index), true);
}

}  // namespace devtools
