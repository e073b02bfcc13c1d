// What a frame of a screen costs the game's thread, beside one whose list is a thousand times as long: the two are to
// stay close.
#include "engine/Precompiled.h"

#include <benchmark/benchmark.h>

#include "engine/base/Time.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Touches.h"

namespace engine {
namespace {

// A row as wide as its parent and 200 high, seven objects in all: itself, three labels and three
// icons.
void MakeCard(const Ref<SceneObject>& row) {
    const auto rect = row->AddComponent<RectTransform>();
    rect->SetAnchors({0, 1}, {1, 1});
    rect->SetSizeDelta({0, 200});
    row->AddComponent<Image>();
    row->AddComponent<Button>();
    for (int i = 0; i < 3; ++i) {
        const auto label = SceneObject::Make("label", row)->AddComponent<Label>();
        label->SetText("Fly me to the moon");
        SceneObject::Make("icon", row)->AddComponent<Image>();
    }
}

// Builds one screen with a scroll view, either with an object for each row or with a list that is
// asked for rows through a callback, and then runs frames on it.
struct Screenful {
    Screenful(int rows, bool recycles) {
        World::Get().playing = true;
        Screen::Pretend(1080, 2340);
        canvas = SceneObject::Make("canvas")->AddComponent<Canvas>();
        const auto view = SceneObject::Make("view", canvas->Object())->AddComponent<RectTransform>();
        view->SetAnchors({0, 0}, {1, 1});
        view->SetSizeDelta({});
        view->Object()->AddComponent<RectMask>();
        scroll = view->Object()->AddComponent<ScrollView>();
        const auto content = SceneObject::Make("content", view->Object())->AddComponent<RectTransform>();
        scroll->content = content;
        const auto original = SceneObject::Make("row", content->Object());
        // Only a pattern: being inactive it stays out of the canvas's tree, and each copy has to
        // be switched on.
        original->SetActive(false);
        MakeCard(original);
        if (recycles) {
            const auto list = view->Object()->AddComponent<ListView>();
            list->SetUp(rows, {list, [=](int) { return list->NewRow(); }});
        } else {
            content->SetAnchors({0, 1}, {1, 1});
            content->SetPivot({0.5f, 1});
            content->SetSizeDelta({0, 200.0f * static_cast<float>(rows)});
            for (int i = 0; i < rows; ++i) {
                const auto row = Instantiate(original, content->Object());
                // Row 0 sits at -100, row 1 at -300: steps of 200, the height of a row, so they
                // touch without a gap.
                row->GetComponent<RectTransform>()->SetAnchoredPosition({0, -100 - 200.0f * static_cast<float>(i)});
                row->SetActive(true);
            }
        }
    }
    // The world is shared by all runs, so what this one made must go before the next one builds
    // its own.
    ~Screenful() { World::Get().TearDown(); }

    // Input, layout and drawing in turn; layout has to come before Draw, which uses the places it
    // sets. The canvas is drawn directly, so choosing and sorting renderers is not measured.
    void Frame() {
        // Time moves by a fixed 1/60 s whatever a frame really takes, so each run steps through
        // the same motion.
        Time::Advance(1.0 / 60, host += 1.0 / 60);
        Touches::BeginFrame();
        Pointers::Dispatch();
        Canvas::LayoutAll();
        painter.Begin(1080, 2340);
        canvas->Draw(painter, Affine());
        painter.End();
        World::Get().FinishFrame();
    }

    Ref<Canvas> canvas;
    Ref<ScrollView> scroll;
    Painter painter;
    double host = 0;
};

// The screen is built before the loop, so making the rows is not timed.
void Run(benchmark::State& state, bool recycles, bool moves) {
    Screenful screen(static_cast<int>(state.range(0)), recycles);
    float place = 1;
    for (auto _ : state) {
        // Each frame moves by the share that 20 units have in the height of all rows: 1/120 for 12
        // rows, 1/10000 for 1000. Below 0.1 it starts again from 1.
        if (moves)
            screen.scroll->SetVerticalPosition(place = place < 0.1f ? 1 : place - 20 / (200.0f * state.range(0)));
        screen.Frame();
    }
}

void RowsStandStill(benchmark::State& state) { Run(state, false, false); }
void RowsScroll(benchmark::State& state) { Run(state, false, true); }
void ListStandsStill(benchmark::State& state) { Run(state, true, false); }
void ListScrolls(benchmark::State& state) { Run(state, true, true); }
// Twelve rows are 2400 units high, just more than the 2340 of the screen, so the short run fills
// it as well.
BENCHMARK(RowsStandStill)->Arg(12)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(RowsScroll)->Arg(12)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(ListStandsStill)->Arg(12)->Arg(10000)->Unit(benchmark::kMicrosecond);
BENCHMARK(ListScrolls)->Arg(12)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
