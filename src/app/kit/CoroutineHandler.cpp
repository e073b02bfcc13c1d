/*
 * Runs an action after a delay on a new object made for it, so that several waiting actions do not
 * disturb each other.
 */
#include "app/kit/CoroutineHandler.h"

#include "engine/scene/Scenes.h"

namespace app {

void CoroutineRunner::StartCoroutine(Callback<> action, float delay) {
    RunRoutine(DelayedAction(std::move(action), delay));
}

Routine CoroutineRunner::DelayedAction(Callback<> action, float delay) {
    co_await Seconds(delay);
    Guarded([&] { action(); });
    // Comes after the action, so the runner's object is still there while it runs.
    Destroy(Object());
}

void CoroutineRunner::Describe(TypeBuilder<CoroutineRunner>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(CoroutineRunner);

void CoroutineHandler::CreateCoroutine(Callback<> action, float delay) {
    SceneObject::Make("CoroutineRunner")->AddComponent<CoroutineRunner>()->StartCoroutine(std::move(action), delay);
}

}  // namespace app
