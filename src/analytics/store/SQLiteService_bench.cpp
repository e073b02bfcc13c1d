// What the main thread feels while a thousand events become rows: the cost of handing one over, which should stay far
// below 0.2 ms, and the longest wait of a query that comes in between, which should be that for one row.
#include <benchmark/benchmark.h>

#include <thread>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "analytics/store/SQLiteService.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "engine/base/DeviceClock.h"
#include "engine/testing/TestApp.h"

namespace analytics {
namespace {

double Milliseconds(const std::function<void()>& work) {
    const double begin = HostTime();
    work();
    return (HostTime() - begin) * 1000;
}

void ThousandEvents(benchmark::State& state) {
    constexpr int Events = 1000;
    for (auto _ : state) {
        TestApp app;
        SQLiteService::SetDatabasePathNative();
        app.Step();
        SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
        app.Step();

        double all = 0, longest = 0, longestQuery = 0;
        for (int id = 2; id <= Events; ++id) {
            const double one = Milliseconds([&] {
                SQLiteTableEvent::Insert("song_start", {{"song_id", id}, {"song_name", "First Light"}, {"time", 1.5f}});
            });
            all += one;
            longest = std::max(longest, one);
        }
        for (int inOrder = 0, tries = 0; inOrder < Events; ++tries) {
            if (tries == 6000) return state.SkipWithError("rows are missing, or out of order");
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
            longestQuery = std::max(
                longestQuery, Milliseconds([&] {
                    inOrder =
                        SQLiteService::ExecuteQuery("SELECT sum(id = song_id) FROM song_start").GetIntValueInRow(0, 0);
                }));
        }
        state.counters["an event, ms"] = all / Events;
        state.counters["longest event, ms"] = longest;
        state.counters["longest query, ms"] = longestQuery;
    }
}
BENCHMARK(ThousandEvents)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace analytics
