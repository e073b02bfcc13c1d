// What an event costs the main thread in the running game, with its counter, the next frame's share and the sinks. It
// should stay below 0.2 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "analytics/AnalyticsHelper.h"
#include "engine/task/PostsPrivate.h"
#include "engine/testing/TestApp.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/session/GlobalService.h"

namespace analytics {
namespace {

void InTheFirstSong(benchmark::State& state, void (*log)(AnalyticsHelper::Song)) {
    TestApp app({.scene = ""});
    app.RunUntil([] { return gameplay::GamePlayCore::IsInstanceValid(); });
    app.RunSeconds(3);
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    for (auto _ : state) {
        log(song);
        for (int step = 0; step < 2; ++step) engine::detail::RunPosts();
    }
}

void Plain(AnalyticsHelper::Song) { AnalyticsHelper::LogNormal("tab_click"); }
void Result(AnalyticsHelper::Song song) { AnalyticsHelper::LogSongResult(song, "normal"); }
void Screen(AnalyticsHelper::Song) { AnalyticsHelper::LogOpenScene("ResultUI"); }

BENCHMARK_CAPTURE(InTheFirstSong, plain, Plain)->Iterations(1000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(InTheFirstSong, result, Result)->Iterations(1000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(InTheFirstSong, screen, Screen)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace analytics
