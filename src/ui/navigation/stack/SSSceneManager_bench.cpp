// Opening a popup with some sixty elements for the first time, which reads its file, builds, lays out and draws it. No
// frame may take more than 16 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {
namespace {

std::string OrdinaryPopup() {
    std::string rows;
    for (int row = 0; row < 20; ++row)
        rows += std::string(row == 0 ? "" : ",") + R"({ "name": "Row",
            "components": [{ "is": "Image", "sprite": "ui/card", "type": "Sliced" }], "children": [
                { "name": "Text", "components": [{ "is": "Label", "fontSize": 36, "text": "A line" }] },
                { "name": "Button", "components": [{ "is": "Image", "sprite": "ui/button" }, { "is": "Button" }] }] })";
    return R"({ "components": [{ "is": "SSRoot" }, { "is": "SSController", "IsCache": false }], "children": [
        { "name": "Camera", "id": "camera", "components": [{ "is": "Camera" }] },
        { "name": "Canvas", "components": [{ "is": "Canvas", "mode": "Camera", "camera": "@camera" },
            { "is": "CanvasScaler" }, { "is": "ColumnLayout" }], "children": [)" +
           rows + "] }] }";
}

// Opens it, with the frames in which it appears. Only once: a second opening finds everything read and drawn before.
template <class Open, class Close>
void Measure(benchmark::State& state, TestApp& app, Open open, Close close) {
    double longest = 0;
    for (auto _ : state) {
        open();
        for (int frame = 0; frame < 5; ++frame) longest = std::max(longest, MsOf([&] { app.Step(); }));
        state.PauseTiming();
        close();
        app.RunSeconds(0.5);
        state.ResumeTiming();
    }
    state.counters["longest frame, ms"] = longest;
}

void OpenPopup(benchmark::State& state) {
    const auto folder = Files::Temporary("popup-bench");
    auto roots = folder;
    for (const auto& root : PackagedRoots()) roots += ":" + root;
    setenv("GAME_DATA", roots.c_str(), 1);
    {
        TestApp app({.drawing = true});
        Files::Write(folder + "/scenes/Popup.json", OrdinaryPopup());
        Files::FindPackagedAgain();
        const auto stack = SceneObject::Make("Stack")->AddComponent<SSSceneManager>();
        stack->Screen("Empty");
        Assets::Load<Sprite>("ui/card")->GetTexture()->OnSheet()->Send();  // the splash has shown some of this atlas
        app.RunSeconds(0.5);
        Measure(state, app, [&] { stack->PopUp("Popup"); }, [&] { stack->Close(true); });
    }
    Files::Delete(folder);
}
BENCHMARK(OpenPopup)->Iterations(1)->Unit(benchmark::kMillisecond);

void OpenMessageBox(benchmark::State& state) {
    TestApp app({.drawing = true});
    Instantiate("services/view_stack");
    app.RunSeconds(0.5);
    Measure(state, app, [] { SceneManager::Instance()->QuitGame(); }, [] { SV_Root::Instance()->Close(); });
}
BENCHMARK(OpenMessageBox)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace navigation
