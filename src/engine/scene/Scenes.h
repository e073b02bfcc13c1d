// Scenes and templates: trees of objects that are described in files under data/.
//
// No load builds anything inside the asking call. It is carried out in the last step of the frame: old objects go
// with their hooks, the new tree is built, injected, created and enabled, and only then is it reported as loaded.
// A single load leaves nothing of the old scenes but objects marked as kept. Loads that are asked for meanwhile
// follow in the same step.
#pragma once
#include <functional>

#include "engine/base/Event.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace engine {

// A load on its way. It goes on when nobody holds this.
class SceneLoad {
public:
    SceneLoad() = default;
    bool IsDone() const;
    // False once a scene could not be found or read; it is then done as well.
    bool Worked() const;
    float Progress() const;  // 0.9 while it waits for leave to begin
    // Holds the new scene back at 0.9 until it may start. Only for loads in the background.
    void SetMayStart(bool may);
    const Ref<SceneObject>& Root() const;           // none until done
    bool keepWaiting() const { return !IsDone(); }  // for co_await

    struct State;  // the engine's own

private:
    friend class World;
    std::shared_ptr<State> state;
};

class Scenes {
public:
    enum class Mode { Single, Additive };

    static SceneLoad Load(const std::string& name, Mode mode = Mode::Single);
    static SceneLoad Load(int number, Mode mode = Mode::Single);  // numbers stand in app.json
    static SceneLoad LoadInBackground(const std::string& name, Mode mode = Mode::Single);
    // Destroys what the scene's root still holds.
    static void Unload(const std::string& name);
    static bool Exists(const std::string& name);
    static std::vector<Ref<SceneObject>> Roots();
    static Ref<SceneObject> Root(const std::string& name);
    static const std::string& NameOf(int number);

    static Event<Ref<SceneObject>> OnLoaded;  // with the root, after OnEnable, before any OnStart
    static Event<std::string> OnUnloaded;

    // Survives single loads, with all below it. Lifts the object out of a parent that is not kept.
    static void KeepAcrossScenes(const Ref<SceneObject>& object);

    // --- search over all loaded scenes and kept objects, in tree order
    template <class T>
    static Ref<T> FindFirst() {  // active ones, also when their OnCreate is still due
        return Ref<T>(static_cast<T*>(FindFirst(typeid(T))));
    }
    template <class T>
    static std::vector<Ref<T>> FindAll(bool includeInactive = true) {
        std::vector<Ref<T>> found;
        for (void* part : FindAll(typeid(T), includeInactive)) found.emplace_back(static_cast<T*>(part));
        return found;
    }
    // An active object, by name or by a path such as "Board/Camera".
    static Ref<SceneObject> Find(std::string_view path);

private:
    static void* FindFirst(const std::type_info& id);
    static std::vector<void*> FindAll(const std::type_info& id, bool includeInactive);
};

// Reads as none at once for everybody; the hooks and the memory follow at the end of the frame.
void Destroy(const Ref<SceneObject>& object, float afterSeconds = 0);
void Destroy(const Ref<Component>& component, float afterSeconds = 0);
// Runs the hooks inside the call.
void DestroyNow(const Ref<SceneObject>& object);

// A template is an inert tree: no hook runs on it, and its components may be read and changed before copying.
class Template : public AssetObject {
public:
    const Ref<SceneObject>& Root() const { return root; }
    ~Template() override;
    static void Describe(TypeBuilder<Template>& t);

private:
    friend class TreeReader;
    Ref<SceneObject> root;
};

// A copy of a template or of a living object, as the last child of the parent, at the original's local place.
// References inside the tree lead to the copy's own parts; OnCreate and OnEnable have run when the call returns.
// Members that a container fills stay empty here: see Container::Instantiate.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent = nullptr);
template <class T>
Ref<T> Instantiate(const Ref<T>& original, const Ref<SceneObject>& parent = nullptr) {
    return Instantiate(original->Object(), parent)->template GetComponent<T>();
}
// By the path of a template; none, with a line in the log, when there is no such template.
Ref<SceneObject> Instantiate(const std::string& path, const Ref<SceneObject>& parent = nullptr);

// True until the last OnQuitApp has run. Afterwards singletons answer none and make nothing.
bool Playing();

}  // namespace engine
