// Keeps copies of templates for the next time, so that play makes no new objects:
//
//     GenericObjectPool::CreatePool(spark, 8);
//     const auto shown = GenericObjectPool::Spawn(spark, lane, place);
//     GenericObjectPool::Recycle(shown);
//
// A template without a pool can be spawned too; recycling then destroys the copy. Templates and copies may be given as
// objects or by a component of their root. The pool is that of the scene, else a new one, and ends with the scene.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

enum class StartupPoolMode { Awake = 0, Start = 1, CallManually = 2 };
void Describe(EnumBuilder<StartupPoolMode>& e);

struct StartupPool {
    int size = 0;
    Ref<SceneObject> prefab;
    static void Describe(TypeBuilder<StartupPool>& t);
};

class GenericObjectPool : public Component {
public:
    // An object, or that of a component; none stays none.
    struct Pooled : Ref<SceneObject> {
        Pooled(const Ref<SceneObject>& object) : Ref(object) {}
        template <std::derived_from<Component> T>
        Pooled(const Ref<T>& component) : Ref(component ? component->Object() : nullptr) {}
    };
    using Objects = std::vector<Ref<SceneObject>>;

    static Ref<GenericObjectPool> Instance();  // none once the game has ended

    static void CreateStartupPools();
    static void CreatePool(const Pooled& prefab, int initialPoolSize = 0);  // only the first call counts

    // Place and turn are those under the parent.
    static Ref<SceneObject> Spawn(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent = nullptr,
                                  Vector3 position = {}, float rotation = 0);
    template <class T>
    static Ref<T> Spawn(const Ref<T>& prefab, const Ref<SceneObject>& parent = nullptr, Vector3 position = {},
                        float rotation = 0) {
        return prefab ? Spawn(prefab->Object(), parent, position, rotation)->template GetComponent<T>() : nullptr;
    }
    static void Recycle(const Pooled& obj);
    static void RecycleAll(const Pooled& prefab);
    static void RecycleAll();
    static void DestroyPooled(const Pooled& prefab);  // the idle ones
    static void DestroyAll(const Pooled& prefab);

    static bool IsSpawned(const Pooled& obj);
    static Objects GetPooled(const Pooled& prefab);
    static Objects GetSpawned(const Pooled& prefab);
    static int CountPooled(const Pooled& prefab) { return static_cast<int>(GetPooled(prefab).size()); }
    static int CountSpawned(const Pooled& prefab) { return static_cast<int>(GetSpawned(prefab).size()); }
    static int CountAllPooled();

    StartupPoolMode startupPoolMode = StartupPoolMode::Awake;
    std::vector<StartupPool> startupPools;

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<GenericObjectPool>& t);

private:
    static inline Static<Ref<GenericObjectPool>> _instance;
    std::map<Ref<SceneObject>, std::deque<Ref<SceneObject>>> pooledObjects;  // by template
    std::map<Ref<SceneObject>, Ref<SceneObject>> spawnedObjects;             // each with its template
    bool startupPoolsCreated = false;
};

}  // namespace app
