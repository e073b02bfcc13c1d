/*
 * Moves tweens, calls and clips on, in this order, by the game time and real time passed since the
 * last step.
 */
#include "engine/motion/Motion.h"

#include <utility>

#include "engine/base/Time.h"
#include "engine/motion/ClipHost.h"
#include "engine/motion/TweenState.h"

namespace engine {

namespace {

struct Clock {
    double game = 0, real = 0;
};
Static<Clock> stepped;

}  // namespace

void Motion::Step() {
    const Clock now{Time::Game(), Time::Unscaled()};
    // Stored before anything runs; the first step counts from 0.
    const Clock before = std::exchange(*stepped, now);
    TweenState::StepAll(now.game - before.game, now.real - before.real);
    StepCalls();
    ClipHost::StepAll(now.game - before.game, now.real - before.real);
}

void Motion::Clear() {
    TweenState::Clear();
    ClearCalls();
}

}  // namespace engine
