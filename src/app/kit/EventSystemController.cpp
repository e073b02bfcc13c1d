#include "app/kit/EventSystemController.h"

#include "engine/ui/PointerEvents.h"

namespace app {

void EventSystemController::AddEventSystemLocker(const Ref<Tracked>& locker) {
    if (!std::ranges::count(_lockers, locker)) _lockers.push_back(locker);
    UpdateEventSystemStatus();
}

void EventSystemController::RemoveEventSystemLocker(const Ref<Tracked>& locker) {
    std::erase(_lockers, locker);
    UpdateEventSystemStatus();
}

void EventSystemController::UpdateEventSystemStatus() {
    std::erase(_lockers, nullptr);
    Pointers::SetEnabled(_lockers.empty());
}

}  // namespace app
