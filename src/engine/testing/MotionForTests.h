// Frames in which only motion happens, for tests below the app.
#pragma once
#include "engine/base/Time.h"
#include "engine/motion/Motion.h"
#include "engine/scene/World.h"
#include "engine/task/FrameDriver.h"

namespace engine {

class MotionTest : public testing::Test {
protected:
    MotionTest() {
        Time::StepReal();
        World::Get().playing = true;
    }
    ~MotionTest() override {
        Motion::Clear();
        World::Get().TearDown();
        FrameDriver::Clear();
        StaticBase::ResetAll();
    }
    // What is begun between two frames counts to the earlier one; `during` is called within the frame.
    void Frame(double seconds = 0.1, const std::function<void()>& during = {}) {
        Time::Advance(seconds, host += seconds);
        World::Get().RunStarts();
        if (during) during();
        FrameDriver::RunWaits();
        Motion::Step();
        World::Get().FinishFrame();
    }
    void Frames(int count, double seconds = 0.1) {
        while (count-- > 0) Frame(seconds);
    }

    double host = 0;
};

}  // namespace engine
