// Tells plain classes, which have no hooks, that the game is paused, loses its input or ends. Made by the project's
// scope.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

class AppStateCallBack : public Component {
public:
    static inline Event<bool> OnApplicationPauseEvent;  // true: paused
    static inline Event<bool> OnApplicationFocusEvent;  // true: in front
    static inline Event<> OnApplicationQuitEvent;
    static inline Event<> OnDestroyEvent;

    void OnPauseApp(bool paused) override { OnApplicationPauseEvent.Raise(paused); }
    void OnFocusApp(bool focused) override { OnApplicationFocusEvent.Raise(focused); }
    void OnQuitApp() override { OnApplicationQuitEvent.Raise(); }
    void OnDestroy() override { OnDestroyEvent.Raise(); }
    static void Describe(TypeBuilder<AppStateCallBack>& t);
};

}  // namespace app
