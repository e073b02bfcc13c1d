#include "engine/base/Time.h"

#include <time.h>

namespace engine {
namespace {

struct State {
    FrameClock clock;
    double delta = 0, smoothDelta = 0, game = 0, unscaled = 0, host = 0;
    int64_t frame = 0;
};

State& Now() {
    static Static<State> state;
    return *state;
}

// What Real tells while a test steps it, else not a number. Workers read it too.
constexpr double TrueClock = std::numeric_limits<double>::quiet_NaN();
std::atomic<double> stepped = TrueClock;

struct EndOfStepping final : StaticBase {
    void Reset() override { stepped = TrueClock; }
} endOfStepping;

}  // namespace

float Time::Delta() { return static_cast<float>(Now().delta); }
float Time::SmoothDelta() { return static_cast<float>(Now().smoothDelta); }
float Time::UnscaledDelta() { return static_cast<float>(Now().clock.delta); }
double Time::Game() { return Now().game; }
double Time::Unscaled() { return Now().unscaled; }
int64_t Time::Frame() { return Now().frame; }
double Time::Cut() { return Now().clock.cut; }
double Time::Device() { return Now().host + Now().clock.lead + Now().clock.applied; }

// HostTime stands still while the device sleeps, which would keep yesterday's songs open in the morning.
static double SecondsSinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

double Time::Real() {
    static const double start = SecondsSinceBoot();
    const double steps = stepped;
    return std::isnan(steps) ? SecondsSinceBoot() - start : steps;
}

DeviceClock& Time::SoundDevice() {
    static DeviceClock clock;
    return clock;
}

void Time::Advance(double measured, double host) {
    State& now = Now();
    now.clock.Advance(measured, &SoundDevice());
    const double pace = std::max(*scale, 0.0f);
    now.delta = now.clock.delta * pace;
    now.smoothDelta = now.clock.smoothDelta * pace;
    now.game += now.delta;
    now.unscaled += now.clock.delta;
    now.host = std::isnan(stepped) ? host : now.host + measured;  // a test's music keeps time with its frames
    ++now.frame;
    if (!std::isnan(stepped)) Spend(measured);
}

void Time::AfterPause() { Now().clock.Skip(false); }
void Time::AfterLoad() { Now().clock.Skip(true); }
void Time::StepReal() { stepped = 0; }
void Time::Spend(double seconds) { stepped = stepped + seconds; }

}  // namespace engine
