// From the request for home until it lies there uncovered with its first panel, and then from tab to tab and back. The
// player feels every frame that takes more than 16 ms while panels slide.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "app/MessageBus.h"
#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "start/GameInitializer.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace home {
namespace {

using navigation::MergeSceneType;

void ChangeTabs(benchmark::State& state) {
    TestApp app({.drawing = true, .scene = ""});
    Settings::SetInt(config::GameConst::IS_NEW_USER, 1);  // whom the game leads home
    app.RunUntil([] { return *::app::GameInitializer::accessGame; });
    const auto begin = std::chrono::steady_clock::now();
    app.RunUntil([] {
        const auto tabs = Scenes::FindFirst<ContentSceneController>();
        return tabs && !tabs->listScene.empty() && tabs->listScene[0]->IsLoaded();
    });
    state.counters["open, ms"] =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();

    double longest = 0;
    for (auto _ : state) {
        for (const auto tab : {MergeSceneType::PROFILE, MergeSceneType::HOME}) {
            ::app::MessageBus::Announce({::app::MessageBusType::SetSceneType, tab});
            for (int frame = 0; frame < 24; ++frame) longest = std::max(longest, MsOf([&] { app.Step(); }));
        }
    }
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(ChangeTabs)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace home
