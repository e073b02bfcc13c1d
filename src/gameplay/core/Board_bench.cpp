// What the board costs the main thread: a frame of a dense passage may take 2 ms, drawing included, and setting up a
// song 50 ms. What it holds must not grow from song to song.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "gameplay/core/TestBoard.h"

namespace gameplay {
namespace {

// Eight beats a second, every second one with both hands.
NoteList DenseSong(int beats) {
    NoteList notes;
    for (int i = 0; i < beats; ++i) {
        const float time = 1 + 0.125f * static_cast<float>(i);
        const auto type = i % 2 ? NoteDataType::Dual_Single : NoteDataType::Single;
        for (int hand = 0; hand <= i % 2; ++hand) notes.push_back(TestBoard::MakeNote(type, time, 2 * hand));
    }
    return notes;
}

void PlayDensePassage(benchmark::State& state) {
    TestBoard board({.drawing = state.range(0) == 1});
    const auto notes = DenseSong(240);
    board.core->_isAutoPlay = true;
    for (auto _ : state) {
        if (!board.core->isPlaying) {
            state.PauseTiming();
            board.SetUpSong(notes);
            board.Start();
            board.RunTo(2);
            state.ResumeTiming();
        }
        board.app.Step();
    }
    state.counters["tiles"] = board.plain->made;
}
BENCHMARK(PlayDensePassage)->ArgName("drawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void SetUpSong(benchmark::State& state) {
    TestBoard board;
    const auto notes = DenseSong(1000);
    for (auto _ : state) board.SetUpSong(notes);
    state.counters["tiles"] = board.plain->made;
}
BENCHMARK(SetUpSong)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace gameplay
