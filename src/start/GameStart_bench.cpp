// What the start of the program costs a returning player beside the show: the time until the first frame, and by how
// much frames from the logo to home are late. It may be 1.5 s; the longest is the first round, which is a cold one.
// Counted is the processor's time, for other programs may be busy, too.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "start/GameInitializer.h"

namespace app {
namespace {

void StartTheGame(benchmark::State& state) {
    constexpr double frame = 1000.0 / 60;
    double longest = 0;
    for (auto _ : state) {
        const double begin = ProcessorMs();
        TestApp app({.drawing = true, .scene = ""});
        Settings::SetInt(config::GameConst::IS_NEW_USER, 1);
        double work = ProcessorMs() - begin;
        const bool hasEnded = app.RunUntil([&, last = ProcessorMs()]() mutable {
            const double now = ProcessorMs();
            work += std::max(now - std::exchange(last, now) - frame, 0.0);
            return *GameInitializer::accessGame;
        });
        if (!hasEnded) state.SkipWithError("the game does not start");
        state.SetIterationTime(work / 1000);
        longest = std::max(longest, work);
    }
    state.counters["longest, ms"] = longest;
}
BENCHMARK(StartTheGame)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace app
