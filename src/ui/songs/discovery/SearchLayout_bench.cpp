// A key in the search over 5,000 songs should take under 4 ms, the first one too.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/discovery/LayoutDiscovery.h"
#include "ui/songs/discovery/SearchLayout.h"

namespace songcards {
namespace {

// Starts the game, opens the search as home does, then swaps in a made-up catalogue. All of this
// lies before the loop over state, so the benchmark's own time leaves it out.
void TypeIntoFiveThousandSongs(benchmark::State& state) {
    TestApp game({.scene = ""});
    Settings::SetInt(config::GameConst::IS_NEW_USER, 1);  // whom the game leads home
    game.RunUntil([] { return Scenes::FindFirst<navigation::ScrollerController>() != nullptr; });
    game.RunSeconds(2);
    LayoutDiscovery::OpenSearch();
    game.RunSeconds(2);
    const auto search = Scenes::FindFirst<SearchLayout>();
    if (!search) return state.SkipWithError("the search does not open");
    std::vector<Shared<songs::ConfigSongDataItem>> rows;
    // The ids run from 1001 to 6000. Each fourth song is by Chopin, which makes 1,250 of his and
    // 3,750 by Brahms.
    for (int id = 1; id <= 5000; ++id) {
        rows.push_back(MakeShared<songs::ConfigSongDataItem>());
        rows.back()->id = 1000 + id;
        rows.back()->songName = "Waltz No. " + ToText(id);
        rows.back()->singerName = id % 4 ? "Johannes Brahms" : "Frédéric Chopin";
    }
    config::ConfigManager::Instance()->configSongData()->SetData(rows);

    std::vector<double> keys;
    for (auto _ : state)
        for (const char* text : {"c", "ch", "cho", "w", "waltz no. 49", "x"})
            keys.push_back(MsOf([&] { search->Search(text); }));
    // Three iterations of six texts give 18 times. The first stands alone, and the maximum is
    // taken over the other 17.
    state.counters["first key, ms"] = keys.front();
    state.counters["longest other, ms"] = *std::max_element(keys.begin() + 1, keys.end());
}
BENCHMARK(TypeIntoFiveThousandSongs)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace songcards
