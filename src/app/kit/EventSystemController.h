// The lock on all touches, for screens that must not be touched while they move. It holds as long as anybody holds it;
// who locks twice counts once.
//
//     EventSystemController::Instance()->AddEventSystemLocker(this);
#pragma once
#include "app/Singletons.h"

namespace app {

class EventSystemController : public kit::SingletonBase<EventSystemController> {
public:
    void AddEventSystemLocker(const Ref<Tracked>& locker);
    void RemoveEventSystemLocker(const Ref<Tracked>& locker);
    void UpdateEventSystemStatus();  // holders that have gone no longer count

private:
    std::vector<Ref<Tracked>> _lockers;
};

}  // namespace app
