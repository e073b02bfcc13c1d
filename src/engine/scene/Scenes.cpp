/*
 * Forwards scene loading, searching, destroying and copying to the one World, which holds the
 * loaded scenes and does the work. A SceneLoad shares its state with the World, so whoever asked
 * can follow the load there. What is decided here is mostly how absent things are answered: loads
 * without state, numbers out of range, references that are none.
 */
#include "engine/scene/Scenes.h"

#include "engine/scene/Assets.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

namespace engine {

// --- SceneLoad

bool SceneLoad::IsDone() const { return !state || state->isDone; }
// A load without state counts as done but not as worked, so nobody waits for it forever.
bool SceneLoad::Worked() const { return state && state->worked; }
float SceneLoad::Progress() const { return IsDone() ? 1.0f : state->isRead ? 0.9f : 0.0f; }
void SceneLoad::SetMayStart(bool may) {
    if (state) state->mayStart = may;
}
const Ref<SceneObject>& SceneLoad::Root() const {
    // A reference is returned, so the none for a load without state must outlive the call.
    static const Ref<SceneObject> none;
    return state ? state->root : none;
}

// --- Scenes

Event<Ref<SceneObject>> Scenes::OnLoaded;
Event<std::string> Scenes::OnUnloaded;

SceneLoad Scenes::Load(const std::string& name, Mode mode) { return World::Get().Load(name, mode, false); }
SceneLoad Scenes::Load(int number, Mode mode) { return Load(NameOf(number), mode); }
SceneLoad Scenes::LoadInBackground(const std::string& name, Mode mode) { return World::Get().Load(name, mode, true); }

void Scenes::Unload(const std::string& name) { World::Get().Unload(name); }

bool Scenes::Exists(const std::string& name) { return !SceneFile(name).empty(); }

std::vector<Ref<SceneObject>> Scenes::Roots() {
    std::vector<Ref<SceneObject>> roots;
    for (const auto& scene : World::Get().LoadedScenes())
        if (scene.root) roots.push_back(scene.root);
    return roots;
}

Ref<SceneObject> Scenes::Root(const std::string& name) {
    for (const auto& scene : World::Get().LoadedScenes())
        if (scene.name == name && scene.root) return scene.root;
    return nullptr;
}

const std::string& Scenes::NameOf(int number) {
    // Numbers count from 0: with three names, 3 and -1 both yield this empty string, which is
    // static because a reference to it is returned.
    static const std::string none;
    const auto& names = World::Get().numberedScenes;
    return number >= 0 && number < static_cast<int>(names.size()) ? names[static_cast<std::size_t>(number)] : none;
}

void Scenes::KeepAcrossScenes(const Ref<SceneObject>& object) { World::Get().Keep(*object); }

// The template in the header casts the result straight to T, so the pointer must be the address of
// the object's T part.
void* Scenes::FindFirst(const std::type_info& id) { return World::Get().FindFirst(id); }
std::vector<void*> Scenes::FindAll(const std::type_info& id, bool includeInactive) {
    return World::Get().FindAll(id, includeInactive);
}
Ref<SceneObject> Scenes::Find(std::string_view path) { return World::Get().Find(path); }

// --- destroying and copying

void Destroy(const Ref<SceneObject>& object, float afterSeconds) {
    if (!object) return;
    if (afterSeconds > 0) {
        World::Get().DestroyLater(object, afterSeconds);
    } else {
        World::Get().Destroy(*object);
    }
}

void Destroy(const Ref<Component>& component, float afterSeconds) {
    if (!component) return;
    if (afterSeconds > 0) {
        World::Get().DestroyLater(component, afterSeconds);
    } else {
        World::Get().Destroy(*component);
    }
}

void DestroyNow(const Ref<SceneObject>& object) {
    if (object) World::Get().DestroyNow(*object);
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) {
    // The original must not be none here. The copy is complete before Begin puts it under the
    // parent and its hooks run.
    Ref<SceneObject> copy = CopyTree(*original);
    World::Get().Begin(*copy, parent.Get());
    return copy;
}

Ref<SceneObject> Instantiate(const std::string& path, const Ref<SceneObject>& parent) {
    const auto tree = TemplateTree(path);
    return tree ? Instantiate(tree, parent) : nullptr;
}

bool Playing() { return World::Get().playing; }

}  // namespace engine
