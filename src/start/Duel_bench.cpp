// A duel: its frames must be as even as those of SongScene_bench, and what is held must not grow from match to match.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/ProcessorTime.h"
#include "start/testing/DuelPhone.h"

namespace app {
namespace {

bool Begin(DuelPhone& phone) { return phone.OpenQuickMatch() && phone.WaitForCountdown() && phone.WaitForStart(); }

void PlayDuel(benchmark::State& state) {
    DuelPhone phone(true);
    if (!Begin(phone)) return state.SkipWithError("no match");
    phone.app->drawsAll = true;
    phone.PlayFor(3);
    double longest = 0;
    for (auto _ : state) longest = std::max(longest, MsOf([&] { phone.player->Frame(); }));
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(PlayDuel)->Iterations(1200)->Unit(benchmark::kMicrosecond);

void TenDuels(benchmark::State& state) {
    DuelPhone phone(false);
    std::vector<double> parts;
    for (auto _ : state) {
        if (!Begin(phone)) return state.SkipWithError("no match");
        phone.app->RunUntil([&] { return phone.match->result->isFinishRoom; }, 60);
        phone.match->CloseConnection();
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
        phone.app->RunSeconds(3);
        parts.push_back(double(Scenes::FindAll<Component>().size()));
    }
    state.counters["components after the first"] = parts.front();
    state.counters["grown"] = parts.back() - parts.front();
}
BENCHMARK(TenDuels)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace app
