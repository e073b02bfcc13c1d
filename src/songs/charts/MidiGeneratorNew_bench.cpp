// A chart of 3,000 notes should be read in less than 10 ms.
#include "songs/charts/MidiGeneratorNew.h"

#include <benchmark/benchmark.h>

#include "engine/testing/TestApp.h"

namespace songs {
namespace {

// The chart is built and written to bytes once, before the timed loop, so the time covers the
// reading alone. The track's name decides which way the generator takes.
void ReadChart(benchmark::State& state, const char* track) {
    const TestApp game;
    MidiFile chart;
    auto& notes = chart.tracks.emplace_back(MidiTrack{track, {}});
    notes.AddTempo(0, 500'000);
    // Taps, pairs, slides and repeats, in turn.
    static constexpr int velocities[] = {80, 97, 110, 127, 127, 89};
    // Each fourth note lasts 250 ticks and overlaps the next by 10; the others leave 60 ticks
    // free. The pitch is reckoned from left to right: for i = 3, 9 / 2 gives 4 and 4 % 4 gives 0,
    // so it is 96.
    for (int i = 0; i < 3000; ++i) notes.AddNote(i * 240, i % 4 ? 180 : 250, 96 + i * 3 / 2 % 4, velocities[i % 6]);
    const auto bytes = WriteMidi(chart);

    const ChartRules rules{.intensity = true,
                           .companionTile = true,
                           .sliderTile = true,
                           .bigTile = true,
                           .tempoFollow = true,
                           .moodChange = true,
                           .allLaneStrong = true,
                           .allLaneFlickNote = true,
                           .spamNote = true,
                           .wavyAndFlickNote = true,
                           .traceNote = true};
    const auto song = MakeShared<ConfigSongDataItem>();
    // Without a unit of time even "main" would be read as an old chart.
    song->noteTimeUnit = 250;
    std::size_t tiles = 0;
    // The count stays 0 if no round completes, which shows in the counter.
    const MidiGeneratorNew::OnComplete count(game.Owner(), [&](NoteList list, SpeedList) { tiles = list.size(); });
    for (auto _ : state) MidiGeneratorNew(rules).GenerateNotes(bytes, song, {}, count, {});
    state.counters["tiles"] = double(tiles);
}
BENCHMARK_CAPTURE(ReadChart, main, "main")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadChart, main2, "main2")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadChart, old, "piano")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace songs
