/*
 * Keeps the set of lockers and switches the pointers on only while it is empty. Adding and
 * removing take effect at once; a task looks again each frame while lockers remain, because a
 * destroyed one does not call RemoveEventSystemLocker.
 */
#include "app/kit/EventSystemController.h"

#include "engine/ui/PointerEvents.h"

namespace app {

void EventSystemController::AddEventSystemLocker(const Ref<Tracked>& locker) {
    _lockers.insert(locker);
    UpdateEventSystemStatus();
    // One watcher serves all lockers; the flag falls when it ends.
    if (!std::exchange(isWatching, true)) WatchLockers(this);
}

void EventSystemController::RemoveEventSystemLocker(const Ref<Tracked>& locker) {
    _lockers.erase(locker);
    UpdateEventSystemStatus();
}

void EventSystemController::UpdateEventSystemStatus() {
    std::erase_if(_lockers, [](const Ref<Tracked>& locker) { return !locker; });
    Pointers::SetEnabled(_lockers.empty());
}

Task<> EventSystemController::WatchLockers(Ref<EventSystemController> controller) {
    while (!controller->_lockers.empty()) {
        co_await NextFrame(CancelToken::LifeOf(controller));
        controller->UpdateEventSystemStatus();
    }
    controller->isWatching = false;
}

}  // namespace app
