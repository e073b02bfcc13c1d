// What ten thousand waiting routines cost a frame, and ten thousand that go on in every frame.
#include <benchmark/benchmark.h>

#include "engine/task/Routine.h"
#include "engine/testing/FrameForTests.h"

namespace engine {
namespace {

Routine EveryFrame() {
    while (true) co_await NextFrame();
}
Routine Once(Wait wait) { co_await wait; }

void Frames(benchmark::State& state, const std::function<Routine()>& routine) {
    FrameForTests app;
    RoutineHost host;
    for (int i = 0; i < 10000; ++i) host.RunRoutine(routine());
    for (auto _ : state) app.Step(1e-6);
}

BENCHMARK_CAPTURE(Frames, waiting_for_time, [] { return Once(Seconds(1e9)); })->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frames, testing, [] { return Once(Until([] { return false; })); })->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frames, going_on, [] { return EveryFrame(); })->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
