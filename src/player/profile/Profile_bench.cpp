// What the profile of somebody who has played five thousand songs costs the main thread: less than 20 ms to save, less
// than 50 ms to load.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"

namespace player {
namespace {

Ref<PlayerDataService> ServiceWithSongs() {
    const auto service = PlayerDataService::Instance();
    auto& profile = *service->GetPlayerData();
    for (int song = 1; song <= 5000; ++song) {
        profile.UpdateSongDataScore(song, song % 3, 3, 1000 + song, false, "content-" + ToText(song));
        profile.MarkSongPlayed(ToText(song));
    }
    return service;
}

void SaveProfile(benchmark::State& state) {
    TestApp game;
    const auto service = ServiceWithSongs();
    for (auto _ : state) service->ForceSave(true);
}
BENCHMARK(SaveProfile)->Unit(benchmark::kMillisecond);

void LoadProfile(benchmark::State& state) {
    TestApp game;
    ServiceWithSongs()->ForceSave(true);
    for (auto _ : state) {
        engine::Destroy(PlayerDataService::Instance()->Object());
        if (PlayerDataService::Instance()->GetPlayerData()->PlayerSongCount() != 5000) state.SkipWithError("not read");
    }
}
BENCHMARK(LoadProfile)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace player
