// What an object can do: every screen, tile, label and sound in the game is a component on a scene object.
//
// The engine calls the hooks below; overriding one is all it takes, and a hook that a class does not override
// costs nothing. They are never called from constructors, so events exist before anybody subscribes, and what
// was never active has not been created and hears nothing. A component may hide or destroy its own object in
// any hook: the remaining hooks of that activation then do not run. Destroy yourself last, for your own
// children read as none right after.
#pragma once
#include "engine/scene/Placer.h"
#include "engine/scene/SceneObject.h"
#include "engine/task/Routine.h"
#include "engine/task/Task.h"

namespace engine {

class Component : public Tracked {
public:
    // Once, when first active in the scene; inside the call that makes or shows the object.
    virtual void OnCreate() {}
    // In pairs, inside the call that changes whether it is active and enabled.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once, before the first OnFrame: whoever made the object has set its fields by then.
    virtual void OnStart() {}
    // Each frame, while active and enabled.
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    // Only after OnCreate. References to the dying tree still read here, its own children's too.
    virtual void OnDestroy() {}
    // The system hides the app or takes its input away: save now, the process may be killed.
    virtual void OnPauseApp(bool paused) { (void)paused; }
    virtual void OnFocusApp(bool focused) { (void)focused; }
    virtual void OnQuitApp() {}

    const Ref<SceneObject>& Object() const { return object; }
    template <class T>
    Ref<T> GetComponent() const {
        return object->GetComponent<T>();
    }

    // Its own switch; see also SceneObject::SetActive.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    bool IsActiveAndEnabled() const { return enabled && object && object->IsActiveInScene(); }

    // Runs until its end, or until the object is deactivated or destroyed. On an inactive object it does nothing.
    RoutineHandle RunRoutine(Routine routine);
    void StopRoutines();
    // Cancelled when this component is destroyed.
    CancelToken LifeToken();

    const Type& ComponentType() const { return *type; }

    static void Describe(TypeBuilder<Component>& t);

    enum Hook : std::uint32_t { Frame = 1, LateFrame = 2, Pause = 4, Focus = 8, Quit = 16, Places = 32 };
    template <class T>
    static constexpr std::uint32_t OverriddenHooks() {
        const auto own = []<class M>(M, M) { return false; };
        const auto differs = [&](auto a, auto b) {
            if constexpr (std::is_same_v<decltype(a), decltype(b)>) return own(a, b);
            return true;
        };
        return (differs(&T::OnFrame, &Component::OnFrame) ? Frame : 0) |
               (differs(&T::OnLateFrame, &Component::OnLateFrame) ? LateFrame : 0) |
               (differs(&T::OnPauseApp, &Component::OnPauseApp) ? Pause : 0) |
               (differs(&T::OnFocusApp, &Component::OnFocusApp) ? Focus : 0) |
               (differs(&T::OnQuitApp, &Component::OnQuitApp) ? Quit : 0) | (std::is_base_of_v<Placer, T> ? Places : 0);
    }

private:
    friend class SceneObject;
    friend class World;
    friend class TreeCopier;
    friend class TreeReader;

    Ref<SceneObject> object;
    const Type* type = nullptr;
    RoutineHost routines;
    std::uint32_t creation = 0;  // place among all OnCreate; 0 = not created yet
    bool enabled = true;
    bool isOn = false;  // between OnEnable and OnDisable
    bool isStarted = false;
};

}  // namespace engine
