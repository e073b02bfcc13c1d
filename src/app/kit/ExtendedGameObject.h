// Copies a template as Instantiate does, and tells whoever dresses new objects, such as a live event, at the end of the
// frame. Lists, tiles, themes and popups are made through here.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace engine {
class Container;
}

namespace app {

class ExtendedGameObject {
public:
    using Object = const Ref<SceneObject>&;

    static Ref<SceneObject> Instantiate(Object original, Object parent = nullptr, bool worldPositionStays = false);
    static Ref<SceneObject> Instantiate(Object original, Vector3 position, float rotation, Object parent = nullptr);
    // Injected by the container, where there is one.
    static Ref<SceneObject> InstantiateWith(const Ref<Container>& resolver, Object original, Object parent = nullptr);

    // The same for a component of the template's root.
    template <class T>
    static Ref<T> Instantiate(const Ref<T>& original, Object parent = nullptr, bool worldPositionStays = false) {
        return Instantiate(original->Object(), parent, worldPositionStays)->template GetComponent<T>();
    }
    template <class T>
    static Ref<T> Instantiate(const Ref<T>& original, Vector3 position, float rotation, Object parent = nullptr) {
        return Instantiate(original->Object(), position, rotation, parent)->template GetComponent<T>();
    }
    template <class T>
    static Ref<T> InstantiateWith(const Ref<Container>& resolver, const Ref<T>& original, Object parent = nullptr) {
        return InstantiateWith(resolver, original->Object(), parent)->template GetComponent<T>();
    }

    static void Announce();  // of a copy that was made elsewhere, as the rows of a ListView are

    // Once for each copy, and only while there is a Behaviour to wait on.
    static inline Static<Event<>> OnObjectInstantiated;
    static inline Static<Ref<Component>> Behaviour;
};

}  // namespace app
