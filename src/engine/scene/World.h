// The engine's own view of all scenes: who hears of which frame step, what is about to be destroyed or loaded.
// src/engine/app calls the steps in their order; objects, scenes and templates tell it of changes. Game code
// uses SceneObject.h, Component.h and Scenes.h instead.
#pragma once
#include <deque>

#include "engine/data/Json.h"
#include "engine/scene/Scenes.h"

namespace engine {

struct SceneLoad::State {
    std::string name;
    Scenes::Mode mode = Scenes::Mode::Single;
    bool inBackground = false;
    bool mayStart = true;
    bool isRead = false;  // in the background: the file has been read
    bool isDone = false;
    bool worked = false;
    Ref<SceneObject> root;
    std::optional<Json> json;

    bool CanBegin() const { return !inBackground || (isRead && mayStart); }
};

class World {
public:
    static World& Get();

    // --- steps of a frame
    void RunStarts();
    void RunFrames();
    void RunLateFrames();
    // Queued destruction, then the loads that were asked for, until nothing is left to do.
    void FinishFrame();

    // --- notices to active components
    void PauseApp(bool paused);
    void FocusApp(bool focused);
    void QuitApp();  // after the last OnQuitApp, Playing() is false
    // Destroys everything as one tree and forgets all; the next use begins anew.
    void TearDown();

    // --- changes
    // A tree that has been built or copied: its hooks run now, if it is active. `isLoaded` says so of a whole scene.
    void Begin(SceneObject& root, SceneObject* parent);
    void ObjectSwitched(SceneObject& object);
    void ComponentSwitched(Component& component);
    void ComponentAdded(Component& component);
    void Destroy(SceneObject& object);
    void Destroy(Component& component);
    void DestroyLater(const Ref<Tracked>& target, float seconds);
    void DestroyNow(SceneObject& object);
    // Frees a tree on which no hook ever ran.
    void Free(SceneObject& inert);
    void Keep(SceneObject& object);

    // --- search in tree order
    void* FindFirst(const std::type_info& id) const;  // active ones
    std::vector<void*> FindAll(const std::type_info& id, bool includeInactive) const;
    Ref<SceneObject> Find(std::string_view path) const;

    // The root of the tree that is beginning right now: a scope injects what came with it.
    Ref<SceneObject> BeginningRoot() const { return beginning; }

    struct Loaded {
        std::string name;
        Ref<SceneObject> root;
    };
    const std::vector<Loaded>& LoadedScenes() const { return scenes; }
    void Unload(const std::string& name);
    SceneLoad Load(std::string name, Scenes::Mode mode, bool inBackground);

    // The ui lets go of fingers that an object holds when it is deactivated or destroyed.
    static void OnDeactivated(void (*listener)(SceneObject& object));

    std::vector<std::string> numberedScenes;
    bool playing = true;
    bool hasLoaded = false;  // a scene, since the app last asked

private:
    friend class SceneObject;

    // Components that hear of a step, in an order that stays the same; it may change while it is walked.
    class Line {
    public:
        void Add(Component& component);
        void Remove(Component& component);
        template <class Call>
        void Walk(Call call);

    private:
        struct Place {
            int order;
            std::uint32_t creation;
            Component* component;
            bool operator<(const Place& other) const {
                return order != other.order ? order < other.order : creation < other.creation;
            }
        };
        static Place PlaceOf(Component& component);
        std::vector<Place> places;
        std::vector<Component*> added;  // while walking
        bool isWalking = false;
        bool hasGaps = false;
    };

    struct Later {
        Ref<Tracked> target;
        double time;
    };

    void Activate(SceneObject& root);
    void Deactivate(SceneObject& root);
    void SpreadActive(SceneObject& object, bool parentActive);
    void TurnOn(Component& component);
    void TurnOff(Component& component);
    void MarkDestroyed(SceneObject& object);
    void RunLastHooks(std::vector<SceneObject*> objects, std::vector<Component*> single);
    void FreeGone();
    void Detach(SceneObject& object);
    void LiftKept(SceneObject& object);
    void UnloadOthers();
    void CarryOut(const std::shared_ptr<SceneLoad::State>& load);
    template <class Call>
    void Notify(Component::Hook hook, Call call);

    std::vector<SceneObject*> tops;
    std::vector<Loaded> scenes;
    Line frames;
    Line lateFrames;
    std::vector<Component*> starting;
    std::vector<SceneObject*> dyingObjects;
    std::vector<Component*> dyingComponents;
    std::vector<Tracked*> gone;  // their hooks have run; code of theirs may still be on the stack
    std::vector<Later> later;
    std::deque<std::shared_ptr<SceneLoad::State>> loads;
    Ref<SceneObject> beginning;
    std::uint32_t creations = 0;
};

}  // namespace engine
