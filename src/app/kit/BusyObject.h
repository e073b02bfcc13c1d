// A locker of the input lock for code that has no object of its own; its name tells who keeps the screens shut.
//
//     const BusyObject migration("migration");
//     EventSystemController::Instance()->AddEventSystemLocker(&migration);
#pragma once
#include "app/Room.h"

namespace app {

class BusyObject : public Tracked {
public:
    explicit BusyObject(std::string name = "Unnamed") : Name(std::move(name)) {}
    const std::string& ToText() const { return Name; }

    const std::string Name;
};

}  // namespace app
