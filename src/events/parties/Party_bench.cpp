// What a party costs the main thread every 2 s while it waits for its condition. It should stay below 1 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "analytics/store/SQLiteService.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "engine/testing/TestApp.h"
#include "events/parties/Party.h"

namespace events {
namespace {

void WaitingParty(benchmark::State& state) {
    TestApp app;
    analytics::SQLiteService::SetDatabasePathNative();
    app.Step();
    for (int id = 1; id < 10; ++id) analytics::SQLiteTableEvent::Insert("song_start", {{"song_id", id}});
    app.RunSeconds(1);
    Party party("feast", DateTime(), DateTime::Latest(), {}, "select count(*) >= 10 from song_start");
    for (auto _ : state) party.CheckCondition(DateTime(2030, 5, 1));
}
BENCHMARK(WaitingParty)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace events
