/*
 * Lends out copies of templates and takes them back. A copy moves between two maps: pooledObjects
 * queues the idle ones under their template, and spawnedObjects links each live one to its
 * template. CreatePool opens a queue, Spawn takes from its front and Recycle adds to its back. A
 * template without a queue passes both maps by, so Recycle finds no entry for its copies and
 * destroys them.
 */
#include "app/kit/GenericObjectPool.h"

#include "app/Singletons.h"
#include "app/kit/ExtendedGameObject.h"

namespace app {

Ref<GenericObjectPool> GenericObjectPool::Instance() {
    // Outside play no host is made, so the result can be none; Recycle and the queries check for
    // that.
    if (*_instance || !Playing()) return *_instance;
    auto pool = Scenes::FindFirst<GenericObjectPool>();
    if (!pool) pool = detail::MakeHost("ObjectPool", detail::Lasting::InScene)->AddComponent<GenericObjectPool>();
    return *_instance = pool;
}

void GenericObjectPool::OnCreate() {
    _instance = Ref(this);
    if (startupPoolMode == StartupPoolMode::Awake) CreateStartupPools();
}

void GenericObjectPool::OnStart() {
    if (startupPoolMode == StartupPoolMode::Start) CreateStartupPools();
}

void GenericObjectPool::CreateStartupPools() {
    const auto pool = Instance();
    // The flag is set before the pools are filled, so a further call, by hand or from a hook, does
    // nothing.
    if (std::exchange(pool->startupPoolsCreated, true)) return;
    for (const auto& [size, prefab] : pool->startupPools) CreatePool(prefab, size);
}

void GenericObjectPool::CreatePool(const Pooled& prefab, int initialPoolSize) {
    if (!prefab) return;
    const auto pool = Instance();
    // A size below 1 still opens an empty queue, which is enough for Spawn to track copies and for
    // Recycle to keep them.
    const auto [entry, isNew] = pool->pooledObjects.try_emplace(prefab);
    if (!isNew || initialPoolSize < 1) return;
    // No hook of a copy runs before it is spawned.
    const bool wasActive = prefab->IsActive();
    prefab->SetActive(false);
    for (int i = 0; i < initialPoolSize; ++i)
        entry->second.push_back(ExtendedGameObject::Instantiate(Ref<SceneObject>(prefab), pool->Object()));
    prefab->SetActive(wasActive);
}

Ref<SceneObject> GenericObjectPool::Spawn(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent,
                                          Vector3 position, float rotation) {
    if (!prefab) return nullptr;
    const auto pool = Instance();
    const auto idle = pool->pooledObjects.find(prefab);
    const bool hasPool = idle != pool->pooledObjects.end();
    Ref<SceneObject> copy;
    // The step drops the front entry whether it was taken or found destroyed. From a queue of
    // dead, A, B it takes A and leaves B.
    for (; hasPool && !copy && !idle->second.empty(); idle->second.pop_front()) copy = idle->second.front();
    const bool isReused = static_cast<bool>(copy);
    if (!isReused) copy = ExtendedGameObject::Instantiate(prefab);

    // A reused copy is still switched off here, so its hooks find it already in place when it is
    // shown.
    copy->SetParent(parent, Keep::Local);
    copy->SetLocalPosition(position);
    copy->SetLocalRotation({0, 0, rotation});
    if (hasPool) pool->spawnedObjects.emplace(copy, prefab);  // first, for it may recycle itself as it is shown
    if (isReused) copy->SetActive(true);
    return copy;
}

void GenericObjectPool::Recycle(const Pooled& obj) {
    const auto pool = Instance();
    if (!obj || !pool) return;
    // An object without an entry, be it a stranger or a copy recycled before, is destroyed.
    const auto live = pool->spawnedObjects.extract(obj);
    if (!live) return Destroy(Ref<SceneObject>(obj));
    obj->SetActive(false);
    // Hooks that run on switching off may have destroyed the copy, and then it must not be queued.
    if (!obj) return;
    obj->SetParent(pool->Object(), Keep::Local);
    pool->pooledObjects[live.mapped()].push_back(obj);
}

void GenericObjectPool::RecycleAll(const Pooled& prefab) {
    // GetSpawned gives a separate list, so Recycle may change the map meanwhile. A hook may have
    // recycled a later copy already; a second Recycle would destroy it, hence the check.
    for (const auto& copy : GetSpawned(prefab))
        if (IsSpawned(copy)) Recycle(copy);
}

void GenericObjectPool::RecycleAll() {
    if (const auto pool = Instance())
        for (const auto& [prefab, idle] : pool->pooledObjects) RecycleAll(prefab);
}

void GenericObjectPool::DestroyPooled(const Pooled& prefab) {
    const auto idle = GetPooled(prefab);
    // Only the queue is emptied. Its entry stays, so later copies of this template are still
    // tracked.
    if (!idle.empty()) Instance()->pooledObjects[prefab].clear();
    for (const auto& copy : idle) Destroy(copy);
}

void GenericObjectPool::DestroyAll(const Pooled& prefab) {
    // Live copies become idle first, so that the next step destroys them too.
    RecycleAll(prefab);
    DestroyPooled(prefab);
}

bool GenericObjectPool::IsSpawned(const Pooled& obj) { return Instance() && Instance()->spawnedObjects.contains(obj); }

GenericObjectPool::Objects GenericObjectPool::GetPooled(const Pooled& prefab) {
    const auto pool = Instance();
    // Looking up with [] alone would open a pool for a template that has none.
    if (!pool || !pool->pooledObjects.contains(prefab)) return {};
    const auto& idle = pool->pooledObjects[prefab];
    return {idle.begin(), idle.end()};
}

GenericObjectPool::Objects GenericObjectPool::GetSpawned(const Pooled& prefab) {
    Objects live;
    if (const auto pool = Instance())
        for (const auto& [copy, original] : pool->spawnedObjects)
            if (original == prefab) live.push_back(copy);
    return live;
}

// Copies destroyed while idle still count until Spawn drops them.
int GenericObjectPool::CountAllPooled() {
    int count = 0;
    if (const auto pool = Instance())
        for (const auto& [prefab, idle] : pool->pooledObjects) count += static_cast<int>(idle.size());
    return count;
}

void Describe(EnumBuilder<StartupPoolMode>& e) {
    e.Values<StartupPoolMode::Awake, StartupPoolMode::Start, StartupPoolMode::CallManually>();
}

void StartupPool::Describe(TypeBuilder<StartupPool>& t) { t.Fields<&StartupPool::size, &StartupPool::prefab>(); }

void GenericObjectPool::Describe(TypeBuilder<GenericObjectPool>& t) {
    t.Base<Component>();
    t.Fields<&GenericObjectPool::startupPoolMode, &GenericObjectPool::startupPools>();
}
REGISTER_COMPONENT(GenericObjectPool);

}  // namespace app
