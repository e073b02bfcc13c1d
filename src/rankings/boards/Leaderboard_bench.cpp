// What a board of 100 costs the main thread, without drawing: showing it may take 8 ms, a frame of scrolling 1 ms.
// The longest is usually the first round, which makes the rows.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "rankings/boards/UGUI_Leaderboard.h"

namespace rankings {
namespace {

void OpenAndScrollABoard(benchmark::State& state) {
    TestApp app({.width = 1080, .height = 2340});
    const auto canvas = SceneObject::Make("Canvas");
    canvas->AddComponent<Canvas>();
    Instantiate("Scene/UGUI/UGUI_Leaderboard")->SetParent(canvas, Keep::Local);
    const auto screen = canvas->GetInChildren<UGUI_Leaderboard>();
    screen->StopRoutines();  // its own load would make the rows before they are measured
    for (const auto& label : canvas->GetAllInChildren<Label>()) label->PreferredWidth();  // home has loaded the fonts
    app.RunSeconds(0.5);
    LeaderboardServices::Board board;
    for (int i = 0; i < 100; ++i)
        board.push_back(
            {ToText(i), Format("Player {0}", i), Format("avatar_{0}", i % 7 + 1), "us", {.star = i * 37 % 100}});

    const auto list = canvas->GetInChildren<ListView>();
    double opening = 0, lastOpening = 0, scrolling = 0, longestFrame = 0;
    constexpr int frames = 240;
    for (auto _ : state) {
        lastOpening = MsOf([&] {
            screen->UpdateLeaderboard(board);
            app.Step();
            app.Step();
        });
        opening = std::max(opening, lastOpening);
        if (list->ShownRows().empty()) state.SkipWithError("no rows are shown");
        for (int frame = 1; frame <= frames; ++frame) {
            const double ms = MsOf([&] {
                list->Scroll()->SetVerticalPosition(1 - float(frame) / frames);
                app.Step();
            });
            scrolling += ms;
            longestFrame = std::max(longestFrame, ms);
        }
    }
    state.counters["longest opening, ms"] = opening;
    state.counters["last opening, ms"] = lastOpening;
    state.counters["rows in sight"] = double(list->ShownRows().size());
    state.counters["scrolling, ms a frame"] = scrolling / double(frames * state.iterations());
    state.counters["longest frame, ms"] = longestFrame;
}
BENCHMARK(OpenAndScrollABoard)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace rankings
