/*
 * Runs the life of scene objects and their components: creation, switching on and off, frame
 * calls, destruction and the loading of scenes. Begin and the switching methods set the active
 * flags through a tree and then call the hooks; a component turned on for the first time waits in
 * starting until RunStarts, and only then joins the lines that RunFrames and RunLateFrames walk.
 * Destroy marks and queues what has lived; FinishFrame runs the last hooks, begins waiting scenes
 * and then releases memory. Hooks may change the tree meanwhile, so many lists are copied before
 * they are walked and conditions are asked again.
 */
#include "engine/scene/World.h"

#include "engine/base/Time.h"
#include "engine/scene/TreeReader.h"
#include "engine/task/Worker.h"

namespace engine {

namespace {

std::vector<void (*)(SceneObject&)>& DeactivationListeners() {
    // Static inside the function, so a listener can be registered while other globals are still
    // being constructed.
    static std::vector<void (*)(SceneObject&)> listeners;
    return listeners;
}

template <class T>
void EraseOne(std::vector<T*>& list, T* item) {
    const auto place = std::find(list.begin(), list.end(), item);
    if (place != list.end()) list.erase(place);
}

void SetState(const Tracked& object, Life::State state) { object.TrackedLife().state = state; }

}  // namespace

// --- Line

World::Line::Place World::Line::PlaceOf(Component& component) {
    return {component.ComponentType().executionOrder, component.creation, &component};
}

void World::Line::Add(Component& component) {
    // Inserting now would invalidate the walk's iterators, so the component waits until the walk
    // ends and gets its first call in the next one.
    if (isWalking) {
        added.push_back(&component);
        return;
    }
    const auto place = PlaceOf(component);
    const auto where = std::lower_bound(places.begin(), places.end(), place);
    // The place is still there when the component was removed and added again before the next
    // clean-up; it is filled once more instead of doubled.
    if (where != places.end() && where->creation == place.creation) {
        where->component = &component;
    } else {
        places.insert(where, place);
    }
}

// Also takes the component off the waiting list. Its place is only emptied, since a walk may be
// under way; the next walk clears the gap.
void World::Line::Remove(Component& component) {
    std::erase(added, &component);
    const auto where = std::lower_bound(places.begin(), places.end(), PlaceOf(component));
    if (where == places.end() || where->component != &component) return;
    where->component = nullptr;
    hasGaps = true;
}

template <class Call>
void World::Line::Walk(Call call) {
    if (std::exchange(hasGaps, false)) std::erase_if(places, [](const Place& place) { return !place.component; });
    isWalking = true;
    // A call may empty places further on, so each is tested when its turn comes.
    for (const auto& place : places)
        if (place.component && place.component->TrackedLife().Hears()) Guarded([&] { call(*place.component); });
    isWalking = false;
    for (auto* component : std::exchange(added, {})) Add(*component);
}

// --- World

World& World::Get() {
    static World world;
    return world;
}

void World::OnDeactivated(void (*listener)(SceneObject&)) { DeactivationListeners().push_back(listener); }

void World::RunStarts() {
    // Components turned on by an OnStart land in the fresh list and start at the next call.
    auto now = std::exchange(starting, {});
    std::stable_sort(now.begin(), now.end(), [](Component* a, Component* b) {
        const int first = a->type->executionOrder, second = b->type->executionOrder;
        return first != second ? first < second : a->creation < b->creation;
    });
    for (auto* component : now) {
        // TurnOff takes a component out of starting but not out of this local list. One switched
        // off and on by an earlier OnStart stands in both; it starts here and is passed over the
        // next time.
        if (!component->isOn || component->isStarted || !component->TrackedLife().Hears()) continue;
        // Set before the hook, so that switching off and on inside OnStart leads TurnOn to the
        // lines and not back to the waiting list.
        component->isStarted = true;
        Guarded([&] { component->OnStart(); });
        if (!component->isOn) continue;
        const auto hooks = component->type->overriddenHooks;
        if (hooks & Component::Frame) frames.Add(*component);
        if (hooks & Component::LateFrame) lateFrames.Add(*component);
    }
}

void World::RunFrames() {
    frames.Walk([](Component& component) { component.OnFrame(); });
}

void World::RunLateFrames() {
    lateFrames.Walk([](Component& component) { component.OnLateFrame(); });
}

// A component that has not started goes to RunStarts first, so OnStart comes before its first
// frame. The hook runs last: if OnEnable switches the component off again, TurnOff finds the
// entries to remove.
void World::TurnOn(Component& component) {
    component.isOn = true;
    if (component.isStarted) {
        const auto hooks = component.type->overriddenHooks;
        if (hooks & Component::Frame) frames.Add(component);
        if (hooks & Component::LateFrame) lateFrames.Add(component);
    } else {
        starting.push_back(&component);
    }
    Guarded([&] { component.OnEnable(); });
}

// Leaves the lists before OnDisable runs, so the hook may turn the component on again without its
// new entry being lost.
void World::TurnOff(Component& component) {
    component.isOn = false;
    const auto hooks = component.type->overriddenHooks;
    if (hooks & Component::Frame) frames.Remove(component);
    if (hooks & Component::LateFrame) lateFrames.Remove(component);
    if (!component.isStarted) std::erase(starting, &component);
    Guarded([&] { component.OnDisable(); });
}

// Only sets flags and calls no hook. An object's own active stays as it is: below a hidden parent,
// active may be true while activeInScene is false. The new tree version makes FindAll search
// again.
void World::SpreadActive(SceneObject& object, bool parentActive) {
    ++SceneObject::treeVersion;
    object.activeInScene = parentActive && object.active;
    for (auto* child : object.children) SpreadActive(*child, object.activeInScene);
}

// First every OnCreate, then every OnEnable, each by execution order and then in tree order. Hooks may hide or
// destroy what is still to come, and may have run the hooks of others already: so each is asked again.
void World::Activate(SceneObject& root) {
    std::vector<Component*> all;
    const auto collect = [&](auto& self, SceneObject& object) -> void {
        if (!object.activeInScene) return;
        all.insert(all.end(), object.components.begin(), object.components.end());
        for (auto* child : object.children) self(self, *child);
    };
    collect(collect, root);
    const auto order = [](Component* component) { return component->type->executionOrder; };
    // Where every order is 0 the tree order already stands. Otherwise the sort must be stable to
    // keep it among equals.
    const bool isSorted = std::all_of(all.begin(), all.end(), [&](Component* one) { return order(one) == 0; });
    if (!isSorted)
        std::stable_sort(all.begin(), all.end(), [&](Component* a, Component* b) { return order(a) < order(b); });

    const auto mayRun = [](Component* component) {
        return component->TrackedLife().Hears() && component->object->activeInScene;
    };
    for (auto* component : all) {
        // A number other than 0 means that OnCreate has been called, as for an object shown a
        // second time. It is set before the hook so that a nested activation does not call it
        // twice.
        if (component->creation != 0 || !mayRun(component)) continue;
        component->creation = ++creations;
        Guarded([&] { component->OnCreate(); });
    }
    for (auto* component : all)
        if (component->creation != 0 && component->enabled && !component->isOn && mayRun(component)) TurnOn(*component);
}

void World::Deactivate(SceneObject& root) {
    std::vector<SceneObject*> objects;
    const auto collect = [&](auto& self, SceneObject& object) -> void {
        objects.push_back(&object);
        for (auto* child : object.children) self(self, *child);
    };
    collect(collect, root);
    for (auto* object : objects) {
        const auto components = object->components;
        for (auto* component : components) {
            if (component->isOn) TurnOff(*component);
            component->routines.StopRoutines();
        }
        for (auto* listener : DeactivationListeners()) listener(*object);
    }
}

void World::Begin(SceneObject& root, SceneObject* parent) {
    // A parent that no longer hears counts as none, and the tree becomes a top.
    if (parent && parent->TrackedLife().Hears()) {
        root.parent = parent;
        parent->children.push_back(&root);
        root.isTemplate = parent->isTemplate;
    } else {
        tops.push_back(&root);
    }
    // Below a template the new tree stays inert as well: no flags are spread and no hooks run.
    if (root.isTemplate) return;
    SpreadActive(root, !root.parent || root.parent->activeInScene);
    if (!root.activeInScene) return;
    // A hook may begin another tree, so the outer value is put back afterwards.
    const auto outer = std::exchange(beginning, Ref<SceneObject>(&root));
    Activate(root);
    beginning = outer;
    LiftKept(root);
}

// What its file marks as kept has come to life with the rest and now stands on its own.
void World::LiftKept(SceneObject& object) {
    // SetParent takes the child out of the list, so a copy is walked. A kept child is lifted with
    // all that is below it and not searched further.
    const auto children = object.children;
    for (auto* child : children) {
        if (!child->isKept) {
            LiftKept(*child);
        } else if (child->parent == &object) {
            child->SetParent(nullptr);
        }
    }
}

void World::ObjectSwitched(SceneObject& object) {
    const bool wasActive = object.activeInScene;
    // A top has no parent to hide it, so it counts as under an active one unless it is a template.
    const bool parentActive = object.parent ? object.parent->activeInScene : !object.isTemplate;
    const bool isActive = parentActive && object.active;
    // Switching an object below a hidden parent ends here: it was inactive and still is.
    if (wasActive == isActive) return;
    SpreadActive(object, parentActive);
    if (isActive) {
        Activate(object);
    } else {
        Deactivate(object);
    }
}

void World::ComponentSwitched(Component& component) {
    if (component.creation == 0 || !component.object || !component.object->activeInScene) return;
    if (component.enabled && !component.isOn) TurnOn(component);
    if (!component.enabled && component.isOn) TurnOff(component);
}

void World::ComponentAdded(Component& component) {
    auto& object = *component.object;
    // On a hidden object creation stays 0, which lets Activate call OnCreate once the object is
    // shown.
    if (!object.activeInScene) return;
    component.creation = ++creations;
    Guarded([&] { component.OnCreate(); });
    // OnCreate may have destroyed, hidden or already turned on what it belongs to, so everything
    // is asked again.
    if (component.enabled && !component.isOn && component.TrackedLife().Hears() && object.activeInScene)
        TurnOn(component);
}

// --- destruction

void World::Detach(SceneObject& object) {
    ++SceneObject::treeVersion;
    if (auto* parent = object.parent.Get()) {
        EraseOne(parent->children, &object);
    } else {
        EraseOne(tops, &object);
    }
}

// isOn is left as it is: RunLastHooks reads it to know who is still owed an OnDisable.
void World::MarkDestroyed(SceneObject& object) {
    SetState(object, Life::State::Destroyed);
    for (auto* component : object.components) {
        SetState(*component, Life::State::Destroyed);
        component->routines.StopRoutines();
    }
    for (auto* listener : DeactivationListeners()) listener(object);
    for (auto* child : object.children) MarkDestroyed(*child);
}

void World::Destroy(SceneObject& object) {
    if (!object.TrackedLife().Hears()) return;
    Detach(object);
    // A template's components have had no hooks, so its memory can go at once.
    if (object.isTemplate) {
        Free(object);
        return;
    }
    MarkDestroyed(object);
    dyingObjects.push_back(&object);
}

void World::Destroy(Component& component) {
    if (!component.TrackedLife().Hears()) return;
    ++SceneObject::treeVersion;
    SetState(component, Life::State::Destroyed);
    component.routines.StopRoutines();
    dyingComponents.push_back(&component);
}

void World::DestroyLater(const Ref<Tracked>& target, float seconds) {
    // At game time 10, a delay of 2.5 gives 12.5; the first FinishFrame at or after that time
    // destroys the target.
    later.push_back({target, Time::Game() + seconds});
}

// The hooks run before the call returns, but memory waits in gone, so pointers held by a loop
// further up stay valid until FreeGone.
void World::DestroyNow(SceneObject& object) {
    if (!object.TrackedLife().Hears()) return;
    Detach(object);
    MarkDestroyed(object);
    RunLastHooks({&object}, {});
}

// Calls no hooks and touches neither tops nor the parent's list, so the tree has to be detached
// beforehand and must not have begun.
void World::Free(SceneObject& inert) {
    for (auto* child : inert.children) Free(*child);
    for (auto* component : inert.components) {
        SetState(*component, Life::State::Destroyed);
        component->TrackedLife().Release();
    }
    SetState(inert, Life::State::Destroyed);
    inert.TrackedLife().Release();
}

// All that ends together is one tree: OnDisable for all in the order in which they were created, OnDestroy in the
// reverse order, and only then memory goes. References into it read meanwhile, wherever they are stored.
void World::RunLastHooks(std::vector<SceneObject*> roots, std::vector<Component*> components) {
    std::vector<SceneObject*> objects;
    const auto collect = [&](auto& self, SceneObject& object) -> void {
        objects.push_back(&object);
        components.insert(components.end(), object.components.begin(), object.components.end());
        for (auto* child : object.children) self(self, *child);
    };
    for (auto* root : roots) collect(collect, *root);
    std::sort(components.begin(), components.end(),
              [](Component* a, Component* b) { return a->creation < b->creation; });
    components.erase(std::unique(components.begin(), components.end()), components.end());

    // The states change before the first hook, so a last hook can still reach the other parts that
    // end with it.
    for (auto* object : objects) SetState(*object, Life::State::LastHooks);
    for (auto* component : components) SetState(*component, Life::State::LastHooks);
    for (auto* component : components)
        if (component->isOn) TurnOff(*component);
    for (auto component = components.rbegin(); component != components.rend(); ++component)
        if ((*component)->creation != 0) Guarded([&] { (*component)->OnDestroy(); });

    ++SceneObject::treeVersion;  // the last hooks have still found them
    // TurnOff leaves a started component in this list, and one switched off and on during
    // RunStarts can be there; its pointer must be out before memory goes.
    std::erase_if(starting, [](Component* component) { return !component->isOn; });
    for (auto* object : objects) SetState(*object, Life::State::Destroyed);
    for (auto* component : components) {
        SetState(*component, Life::State::Destroyed);
        if (auto* object = component->object.Get(); object) {
            EraseOne(object->components, component);
            if (component->type->overriddenHooks & Component::Places) object->placer = nullptr;
        }
    }
    gone.insert(gone.end(), components.begin(), components.end());
    gone.insert(gone.end(), objects.begin(), objects.end());
}

void World::FreeGone() {
    for (auto* object : std::exchange(gone, {})) object->TrackedLife().Release();
}

void World::FinishFrame() {
    for (std::size_t i = 0; i < later.size();) {
        if (later[i].time > Time::Game()) {
            ++i;
            continue;
        }
        // Copied out because the entry is erased, and Destroy may lead to code that adds to later.
        const auto target = later[i].target;
        later.erase(later.begin() + static_cast<std::ptrdiff_t>(i));
        if (const auto object = target.As<SceneObject>()) Destroy(*object);
        if (const auto component = target.As<Component>()) Destroy(*component);
    }
    // A scene may ask for the next one while it is created, but not for ever.
    for (int round = 0; round < 100; ++round) {
        // Deaths go first: their hooks may destroy more or ask for a scene, and a scene begins
        // only when nothing is left dying. Memory is released in the round that finds neither.
        if (!dyingObjects.empty() || !dyingComponents.empty()) {
            RunLastHooks(std::exchange(dyingObjects, {}), std::exchange(dyingComponents, {}));
            continue;
        }
        const auto load = std::find_if(loads.begin(), loads.end(), [](const auto& one) { return one->CanBegin(); });
        if (load == loads.end()) {
            FreeGone();
            return;
        }
        const auto now = *load;
        loads.erase(load);
        CarryOut(now);
    }
    Log::Error("scenes load or destroy each other without end");
}

// --- scenes

namespace {

Task<> ReadAhead(std::shared_ptr<SceneLoad::State> load) {
    // The file name is found on the calling thread; only the reading moves to the worker. isRead
    // is set even when that fails, and CarryOut then tries again and reports.
    load->json = co_await OnWorker([file = SceneFile(load->name)] { return ReadTreeFile(file); });
    load->isRead = true;
}

}  // namespace

SceneLoad World::Load(std::string name, Scenes::Mode mode, bool inBackground) {
    SceneLoad load;
    load.state = std::make_shared<SceneLoad::State>();
    load.state->name = std::move(name);
    load.state->mode = mode;
    load.state->inBackground = inBackground;
    loads.push_back(load.state);
    if (inBackground) ReadAhead(load.state);
    return load;
}

void World::UnloadOthers() {
    // Destroy takes objects out of tops, so those to go are gathered first.
    std::vector<SceneObject*> leaving;
    for (auto* top : tops)
        if (!top->isKept) leaving.push_back(top);
    const auto names = std::exchange(scenes, {});
    for (auto* top : leaving) Destroy(*top);
    // The old scene's last hooks run here, before the new one is built.
    RunLastHooks(std::exchange(dyingObjects, {}), std::exchange(dyingComponents, {}));
    for (const auto& scene : names) Scenes::OnUnloaded.Raise(scene.name);
}

void World::CarryOut(const std::shared_ptr<SceneLoad::State>& load) {
    // The file is read first: a scene that cannot be read leaves the old one usable.
    if (!load->json) load->json = ReadTreeFile(SceneFile(load->name));
    if (!load->json) {
        Log::Error("no scene can be read by the name " + load->name);
        // Done but not worked, which is how a failure can be told from a success.
        load->isDone = true;
        return;
    }
    if (load->mode == Scenes::Mode::Single) UnloadOthers();
    auto* root = BuildTree(*load->json, SceneFile(load->name));
    load->json.reset();
    root->SetName(load->name);
    root->isSceneRoot = true;
    load->root = root;
    // Listed before Begin, so hooks that run in it already find the scene among the loaded ones.
    scenes.push_back({load->name, root});
    Begin(*root, nullptr);
    load->isDone = load->worked = hasLoaded = true;
    Scenes::OnLoaded.Raise(load->root);
}

// Of several scenes with one name only the first in the list goes. OnUnloaded is raised at once,
// while the last hooks wait for FinishFrame.
void World::Unload(const std::string& name) {
    const auto place =
        std::find_if(scenes.begin(), scenes.end(), [&](const Loaded& scene) { return scene.name == name; });
    if (place == scenes.end()) return;
    const auto root = place->root;
    scenes.erase(place);
    if (root) Destroy(*root);
    Scenes::OnUnloaded.Raise(name);
}

void World::Keep(SceneObject& object) {
    for (auto* above = object.parent.Get(); above; above = above->parent.Get())
        if (above->isKept) return;
    if (object.isKept) return;
    object.isKept = true;
    // UnloadOthers looks at tops alone, so a kept object has to be one.
    if (object.parent) object.SetParent(nullptr);
}

// --- search

void* World::FindFirst(const std::type_info& id) const {
    std::vector<void*> found;
    for (const auto* top : tops) {
        top->CollectParts(id, SceneObject::Search::ActiveBelow, found);
        if (!found.empty()) return found.front();
    }
    return nullptr;
}

// What draws and who hears a finger is asked for in every frame, and few frames change the tree.
std::vector<void*> World::FindAll(const std::type_info& id, bool includeInactive) const {
    struct Known {
        std::uint32_t version = 0;
        std::vector<void*> active;
    };
    static std::unordered_map<const std::type_info*, Known> all;
    if (includeInactive) {
        std::vector<void*> found;
        for (const auto* top : tops) top->CollectParts(id, SceneObject::Search::Below, found);
        return found;
    }
    auto& known = all[&id];
    // The cached list holds bare pointers, so whatever changes the tree has to raise treeVersion;
    // else this would hand out parts that are gone. The caller gets a copy.
    if (known.version != SceneObject::treeVersion) {
        known.version = SceneObject::treeVersion;
        known.active.clear();
        for (const auto* top : tops) top->CollectParts(id, SceneObject::Search::ActiveBelow, known.active);
    }
    return known.active;
}

Ref<SceneObject> World::Find(std::string_view path) const {
    const auto slash = path.find('/');
    const auto name = path.substr(0, slash);
    const auto find = [&](auto& self, SceneObject& object) -> SceneObject* {
        if (!object.activeInScene) return nullptr;
        // For "A/B/C" an object named "A" is sought anywhere in the active tree and "B/C" below
        // it; if that fails, the search goes on to the next "A".
        if (object.name == name) {
            if (slash == path.npos) return &object;
            if (const auto found = object.FindChild(path.substr(slash + 1)); found && found->activeInScene)
                return found.Get();
        }
        for (auto* child : object.children)
            if (auto* found = self(self, *child)) return found;
        return nullptr;
    };
    for (auto* top : tops)
        if (auto* found = find(find, *top)) return found;
    return nullptr;
}

// --- notices

template <class Call>
void World::Notify(Component::Hook hook, Call call) {
    // References and not pointers, because a hook may destroy a listener whose turn is still to
    // come.
    std::vector<Ref<Component>> listeners;
    const auto collect = [&](auto& self, SceneObject& object) -> void {
        if (!object.activeInScene) return;
        for (auto* component : object.components)
            if (component->isOn && component->type->overriddenHooks & hook) listeners.emplace_back(component);
        for (auto* child : object.children) self(self, *child);
    };
    for (auto* top : tops) collect(collect, *top);
    for (const auto& listener : listeners)
        if (listener.Hears()) Guarded([&] { call(*listener); });
}

void World::PauseApp(bool paused) {
    Notify(Component::Pause, [&](Component& component) { component.OnPauseApp(paused); });
}

void World::FocusApp(bool focused) {
    Notify(Component::Focus, [&](Component& component) { component.OnFocusApp(focused); });
}

void World::QuitApp() {
    Notify(Component::Quit, [](Component& component) { component.OnQuitApp(); });
    playing = false;
}

void World::TearDown() {
    playing = false;
    loads.clear();
    later.clear();
    // Last hooks may make new objects, so the clearing is repeated, though at most ten times.
    for (int round = 0; round < 10 && (!tops.empty() || !dyingObjects.empty() || !dyingComponents.empty()); ++round) {
        const auto all = tops;
        for (auto* top : all) Destroy(*top);
        RunLastHooks(std::exchange(dyingObjects, {}), std::exchange(dyingComponents, {}));
    }
    FreeGone();
    *this = World();
    playing = false;  // singletons that are asked for from now on make nothing
}

}  // namespace engine
