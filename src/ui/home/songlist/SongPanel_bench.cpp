// A catalogue of 10,000 songs under the finger: no frame of scrolling, throwing or changing the tab should take more
// than 16 ms.
#include <benchmark/benchmark.h>
#include <time.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/lists/ScrollViewTabHome.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace home {
namespace {

// Those of the package, again and again: as full and as varied.
void Install(int count) {
    const std::string names[] = {"first-light", "canon-in-d", "fur-elise", "clair-de-lune", "turkish-march"};
    std::vector<Shared<songs::ConfigSongDataItem>> songs;
    for (int id = 1; id <= count; ++id) {
        const auto song = MakeShared<songs::ConfigSongDataItem>();
        song->id = id;
        song->lykID = "c" + ToText(id);
        song->songName = "Waltz No. " + ToText(id);
        song->singerName = "Frédéric Chopin";
        // The divisors 2, 3, 5 and 7 share no factor, so a mix of difficulty, genre, cover and
        // level comes back only after 210 songs. Song 21 is easy and classical, with the second
        // cover and level 9.
        song->difficulty = id % 2 ? "Easy" : "Hard";
        song->genre = id % 3 ? "Pop" : "Classical";
        song->coverUrl = "https://songs.invalid/" + names[id % 5] + ".png";
        song->levelUnlock = id % 7 ? 0 : 9;
        songs.push_back(song);
    }
    const auto catalogue = MakeShared<songs::ConfigSongData>();
    catalogue->SetData(songs);
    config::ConfigManager::Instance()->SetConfigSongData(catalogue);
}

void ScrollTenThousandSongs(benchmark::State& state) {
    TestApp game({.drawing = true, .width = 270, .height = 585, .scene = ""});
    Settings::SetInt(config::GameConst::IS_NEW_USER, 1);  // whom the game leads home
    const bool isHome = game.RunUntil([] { return Scenes::FindFirst<navigation::ScrollerController>() != nullptr; });
    if (!isHome) return state.SkipWithError("home does not open");
    game.RunSeconds(2);
    Install(10'000);
    // The home panel builds its cells from the new catalogue when it hears this, and the two
    // seconds that follow keep that work out of the measured frames.
    app::MessageBus::Announce({app::MessageBusType::SongListChanged});
    game.RunSeconds(2);

    double longest = 0;
    // Keeps the slowest frame since longest was last set to zero. Each phase takes the value and
    // resets it, so that dragging, throwing and changing tabs don't mix.
    const auto step = [&] { longest = std::max(longest, MsOf([&] { game.Step(); })); };
    const auto steps = [&](int count) {
        while (count-- > 0) step();
        return std::exchange(longest, 0);
    };
    double dragged = 0, thrown = 0, changed = 0;
    const auto tabs = Scenes::FindFirst<navigation::ScrollViewTabHome>();
    const auto list = Scenes::FindFirst<navigation::ScrollerController>();
    // The header is a cell too, so a full list has more than 10,000; with fewer, the new songs
    // have not arrived and the figures would be about another list.
    if (list->Data().size() < 10'000) return state.SkipWithError("the songs are not in the list");
    for (auto _ : state) {
        for (int drag = 0; drag < 5; ++drag) {
            game.Press({135, 100});
            for (float y = 100; y < 500; y += 50) {
                game.Move({135, y});
                step();
            }
            dragged = std::max(dragged, std::exchange(longest, 0));
            game.Release();
            thrown = std::max(thrown, steps(40));
        }
        // 1 is the top. With 10,000 rows a ten-thousandth of the way is about one row, so the
        // limit has to lie this close to 1.
        if (list->scrollRect->VerticalPosition() > 0.9999f) state.SkipWithError("nothing moved");
        // Ending on "All" gives the next round the full list again.
        for (const char* tab : {"Pop", "All"}) {
            tabs->OnClickFilterItemNameManual(tab);
            changed = std::max(changed, steps(30));
        }
    }
    // These are the slowest frames of all rounds, to be held against the 16 ms; the time that the
    // library reports covers a whole round of drags and tabs.
    state.counters["longest frame dragged, ms"] = dragged;
    state.counters["thrown, ms"] = thrown;
    state.counters["after a tab, ms"] = changed;
}
BENCHMARK(ScrollTenThousandSongs)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace home
