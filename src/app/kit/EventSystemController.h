// The input lock: while anybody holds it, nothing on any screen can be touched, tiles neither. Screens hold it during
// their animations, with themselves as the locker:
//
//     EventSystemController::Instance()->AddEventSystemLocker(this);
//
// A locker counts once, however often it is added. One that has been destroyed holds no lock from the next frame on.
#pragma once
#include "app/Singletons.h"

namespace app {

class EventSystemController : public kit::SingletonBase<EventSystemController> {
public:
    void AddEventSystemLocker(const Ref<Tracked>& locker);
    void RemoveEventSystemLocker(const Ref<Tracked>& locker);
    void UpdateEventSystemStatus();

private:
    static Task<> WatchLockers(Ref<EventSystemController> controller);

    std::set<Ref<Tracked>> _lockers;
    bool isWatching = false;
};

}  // namespace app
