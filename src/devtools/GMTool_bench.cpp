// What the panel costs those who never open it: the making of its sleeping objects at the start, which should stay
// below 2 ms, and their share of a frame, which should stay below 0.02 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/testing/TestApp.h"

namespace devtools {
namespace {

using namespace engine;

void MakeSleepingPanel() {
    for (const auto* path : {"developer/tool", "developer/approval", "developer/flows"}) Instantiate(path);
}

void AddedToTheStart(benchmark::State& state) {
    TestApp app;
    for (auto _ : state) MakeSleepingPanel();
}
BENCHMARK(AddedToTheStart)->Iterations(1)->Unit(benchmark::kMillisecond);

// Without the panel, then with it.
void Frame(benchmark::State& state) {
    TestApp app;
    if (state.range(0)) MakeSleepingPanel();
    for (auto _ : state) app.Step();
}
BENCHMARK(Frame)->Arg(0)->Arg(1)->Iterations(5000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace devtools
