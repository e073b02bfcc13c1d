// A frame of a grid that is scrolled quickly, without drawing. It should hardly depend on the number of items.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "engine/testing/TestApp.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/navigation/widgets/lists/LoopListGridLayout.h"

namespace navigation {
namespace {

void ScrollGrid(benchmark::State& state) {
    TestApp app({.scene = "Widgets"});
    app.Step();
    const auto grid = engine::Scenes::FindAll<LoopListGridLayout>().at(0);
    grid->Object()->SetActive(true);
    const auto fill = [](Ref<LoopListGridLayout>, LoopListGridLayout::Item item, int index) {
        item->Object()->GetInChildren<Label>()->SetText(index);
    };
    grid->InitScrollView(static_cast<int>(state.range(0)), {app.Owner(), fill});
    const auto content = grid->GetComponent<ScrollView>()->content;
    for (float place = 0; auto _ : state) {
        place = Repeat(place + 120, content->Height() - 2000);
        content->SetAnchoredPosition({0, place});
        app.Step();
    }
    state.counters["objects"] = content->Object()->ChildCount();
}
BENCHMARK(ScrollGrid)->Arg(200)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace navigation
