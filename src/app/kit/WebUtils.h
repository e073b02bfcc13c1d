// Whether the internet can be reached, which a connected device does not say by itself.
#pragma once
#include "app/Room.h"
#include "engine/task/Routine.h"

namespace app {

class WebUtils {
public:
    // co_await it, or give it to RunRoutine. Answers after 10 s at the latest; without a network at once. The address
    // is one that always answers; "" is the usual one.
    static Routine CheckInternet(Callback<bool> callback, std::string address = "");
};

}  // namespace app
