// Measures a download without the time in which the app was hidden: its owner stops it at a pause and starts it again.
#pragma once
#include "content/Room.h"
#include "engine/base/Time.h"

namespace content {

class CustomizedStopWatch {
public:
    enum class EnumWatchState { Pause = 0, Running = 1, EndLifeCycle = 2 };

    void Start() { Become(EnumWatchState::Running); }
    void Stop() { Become(EnumWatchState::Pause); }
    void EndLife() { Become(EnumWatchState::EndLifeCycle); }

    EnumWatchState WatchState() const { return state; }
    // Seconds.
    double ElapsedTime() const { return before + (state == EnumWatchState::Running ? Time::Real() - since : 0); }

private:
    void Become(EnumWatchState next) {
        before = ElapsedTime();
        since = Time::Real();
        state = next;
    }

    EnumWatchState state = EnumWatchState::Pause;
    double before = 0, since = 0;
};

}  // namespace content
