// The steps of a frame that routines and tasks know of, for tests below the app.
#pragma once
#include <functional>

#include "engine/base/Time.h"
#include "engine/task/FrameDriver.h"

namespace engine {

struct FrameForTests {
    FrameForTests() { Time::StepReal(); }
    ~FrameForTests() { FrameDriver::Clear(); }

    void Step(double seconds = 1.0 / 60) {
        ++frame;
        Time::Advance(seconds, host += seconds);
        Run("frame", onFrame);
        // Posts come before the waits, so a task ended by onFrame or a post is followed in the
        // same step; one ended by onLateFrame is followed in the next.
        FrameDriver::RunPosts();
        step = "waits";
        FrameDriver::RunWaits();
        Run("late", onLateFrame);
        step = "end";
        FrameDriver::RunFrameEnd();
        step = "between";
    }
    void Steps(int count, double seconds = 1.0 / 60) {
        while (count-- > 0) Step(seconds);
    }
    void Run(const char* name, std::function<void()>& once) {
        step = name;
        // Taken out before the call, so it runs once and may set another for the next step.
        if (auto action = std::exchange(once, nullptr)) action();
    }

    int frame = 0;
    const char* step = "between";
    std::function<void()> onFrame, onLateFrame;
    double host = 0;
};

}  // namespace engine
