// The whole gameplay scene: from the tap on a song's card to the start tile no frame may take 50 ms, a frame of a dense
// passage 2 ms, and what is held must not grow from song to song. (Drawing without a graphics card holds ever more by
// itself, so that is measured without it.)
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/ProcessorTime.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

void OpenSong(benchmark::State& state) {
    const bool isDrawn = state.range(0) == 1;
    SongScene scene("turkish-march", {.drawing = isDrawn});
    double longest = 0, first = 0;
    std::size_t held = 0;
    for (int run = 0; state.KeepRunning(); ++run) {
        scene.Ask();
        scene.WaitForStartTile([&] { longest = std::max(longest, MsOf([&] { scene.app.Step(); })); });
        if (run == 0) first = std::exchange(longest, 0);
        scene.play->BackToMainMenu();
        scene.app.RunUntil([&] { return !scene.core; });
        scene.app.RunSeconds(0.5);
        if (run == 4) held = BytesHeld();
    }
    state.counters["first, longest frame, ms"] = first;
    state.counters["later, longest frame, ms"] = longest;
    if (!isDrawn) state.counters["grown"] = static_cast<double>(BytesHeld()) - static_cast<double>(held);
}
BENCHMARK(OpenSong)->ArgName("drawing")->Arg(0)->Arg(1)->Iterations(30)->Unit(benchmark::kMillisecond);

void PlaySong(benchmark::State& state) {
    SongScene scene("turkish-march", {.drawing = true});
    scene.Open();
    scene.app.RunSeconds(1.2);
    scene.TapStartTile();
    scene.PlayFor(10);
    double longest = 0;
    for (auto _ : state) longest = std::max(longest, MsOf([&] { scene.player->Frame(); }));
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(PlaySong)->Iterations(2000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gameplay
