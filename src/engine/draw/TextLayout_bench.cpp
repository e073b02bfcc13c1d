// What a screen full of labels costs in a frame: told nothing new, told a new number each, and laid out from nothing.
#include <benchmark/benchmark.h>

#include "engine/draw/TextLayout.h"

namespace engine {
namespace {

constexpr int Labels = 40;

// The labels have no text yet; Frame gives it to them, so the first iteration of each benchmark
// also pays for the first layout.
std::vector<TextLayout> Screenful() {
    std::vector<TextLayout> labels(Labels);
    for (TextLayout& label : labels) {
        label.SetStyle({.size = 36, .smallest = 20, .alignment = Alignment::UpperCenter});
        label.SetBox({420, 60});
    }
    return labels;
}

void Frame(std::vector<TextLayout>& labels, const std::string& text) {
    for (TextLayout& label : labels) {
        label.SetText(text);
        benchmark::DoNotOptimize(label.Quads(1).data());
    }
}

// After the first iteration SetText returns early and Quads hands back what it has, so this
// measures the checks alone.
void Unchanged(benchmark::State& state) {
    auto labels = Screenful();
    for (auto _ : state) Frame(labels, "Moonlight Sonata 1,234");
}
BENCHMARK(Unchanged)->Unit(benchmark::kMicrosecond);

void NewText(benchmark::State& state) {
    auto labels = Screenful();
    int number = 0;
    // The remainder keeps the text at four digits or fewer, while it still differs from the one
    // before.
    for (auto _ : state) Frame(labels, "Moonlight Sonata " + std::to_string(++number % 10000));
}
BENCHMARK(NewText)->Unit(benchmark::kMicrosecond);

void NewBox(benchmark::State& state) {
    auto labels = Screenful();
    float width = 300;
    for (auto _ : state) {
        // The width runs from 300 to 401 and starts over, so no two frames in a row share a box.
        // The shaping of the whole text is kept; fitting and placing are repeated.
        width = width > 400 ? 300 : width + 1;
        for (TextLayout& label : labels) label.SetBox({width, 60});
        Frame(labels, "Moonlight Sonata 1,234");
    }
}
BENCHMARK(NewBox)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
