// What the rebuild of 200 friends with 24 songs each costs the main thread: no frame may take more than 2 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/songs/LevelRankingService.h"

namespace rankings {
namespace {

// Every friend has a result in every song, so one rebuild enters 200 * 24 = 4800 results. At 101 a
// frame they need about 48 frames before the sorting starts, which then pauses after each song.
void RebuildTwoHundredFriends(benchmark::State& state) {
    TestApp app;
    player::PlayerDataService::Instance()->Init();
    const auto service = LevelRankingService::Instance();
    service->LoadPlayerMe();
    double longest = 0;
    int frames = 0;
    for (auto _ : state) {
        // Without an empty store the second round would find the songs' lists of the first.
        service->infoAllSong = {};
        for (int n = 0; n < 200; ++n) {
            const auto record = MakeShared<OnePlayerRankingData>();
            record->id = record->name = Format("friend {0}", n);
            record->new_rank.emplace();
            // Scatters the scores so that the lists arrive unsorted: in song 1 friend 1 gets 7950
            // and friend 2 gets 15869 % 9000 = 6869.
            for (int song = 1; song <= 24; ++song)
                record->new_rank->Set(ToText(song), {3, 0, (n * 7919 + song * 31) % 9000, 0});
            service->infoAllSong.dicFriend.Set(record->id, record);
        }
        const auto rebuild = service->RunRoutine(service->IEUpdateNewRankingData(
            service->infoAllSong.GetAllFriendByList(), {service, &LevelRankingService::FinishParseUpdate}, {}));
        // The longest frame is kept over all rounds, while the count of frames is that of the last
        // one.
        for (frames = 0; rebuild.Running(); ++frames) longest = std::max(longest, MsOf([&] { app.Step(); }));
    }
    state.counters["longest frame, ms"] = longest;
    state.counters["frames"] = frames;
}
BENCHMARK(RebuildTwoHundredFriends)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace rankings
