/*
 * Makes copies of templates and raises OnObjectInstantiated for them at the end of the frame. Both
 * forms of Instantiate go through InstantiateWith, which announces the copy before its caller has
 * placed it; the wait for the frame's end lets that finish first.
 */
#include "app/kit/ExtendedGameObject.h"

#include "engine/scene/Container.h"

namespace app {

namespace {

Routine TellOfNewObject() {
    co_await FrameEnd();
    ExtendedGameObject::OnObjectInstantiated->Raise();
}

}  // namespace

void ExtendedGameObject::Announce() {
    if (*Behaviour) Behaviour->RunRoutine(TellOfNewObject());
}

Ref<SceneObject> ExtendedGameObject::InstantiateWith(const Ref<Container>& resolver, Object original, Object parent) {
    auto copy = resolver ? resolver->Instantiate(original, parent) : engine::Instantiate(original, parent);
    Announce();
    return copy;
}

Ref<SceneObject> ExtendedGameObject::Instantiate(Object original, Object parent, bool worldPositionStays) {
    if (!worldPositionStays) return InstantiateWith(nullptr, original, parent);
    auto copy = Instantiate(original, original->Position(), original->Rotation(), parent);
    if (!copy) return copy;
    const auto around = parent ? parent->Scale() : Vector2::One;
    // The copy shall look as large as the original under its new parent: seen at scale 2, below a
    // parent of scale 4, it gets the local scale 0.5. A parent flattened to 0 cannot be divided
    // by, and the copy keeps its scale.
    if (around.x != 0 && around.y != 0)
        copy->SetLocalScale(WithZ(original->Scale() / around, original->LocalScale().z));
    return copy;
}

Ref<SceneObject> ExtendedGameObject::Instantiate(Object original, Vector3 position, float rotation, Object parent) {
    auto copy = InstantiateWith(nullptr, original, parent);
    if (!copy) return copy;
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    return copy;
}

}  // namespace app
