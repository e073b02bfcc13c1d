// What the board costs the main thread: a frame of a dense passage may take 2 ms, drawing included, and setting up a
// song 50 ms. What it holds must not grow from song to song.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "app/MessageBus.h"
#include "engine/testing/ProcessorTime.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/testing/TestBoard.h"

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

// One ribbon after the other, each through all lanes and back; their shape changes in each frame while they are held.
NoteList Ribbons(int count) {
    NoteList notes;
    for (int i = 0; i < count; ++i) {
        const auto note = TestBoard::MakeNote(NoteDataType::Slide, 1 + static_cast<float>(i), 0, 1);
        note->forceLanePos = true;
        note->segmentLane = {3, 0};
        note->segmentMidi = {480, 480};
        note->segmentDurationScaled = {0.5f, 0.5f};
        notes.push_back(note);
    }
    return notes;
}

// Wavy and trace tiles by turns. A held one may cost 0.1 ms a frame.
NoteList DraggedRibbons(int count) {
    NoteList notes;
    for (int i = 0; i < count; ++i) {
        const auto type = i % 2 ? NoteDataType::Wavy : NoteDataType::Trace_Tile;
        const auto note = TestBoard::MakeNote(type, 1 + 2 * static_cast<float>(i), 0, 2);
        note->forceLanePos = true;
        note->segmentLane = {1, 0, 1, 0};
        note->segmentNoteDuration.assign(5, 0.4f);
        notes.push_back(note);
    }
    return notes;
}

// One hand holds while the other one taps: tiles are filled, tick and pay.
NoteList Holds(int count) {
    NoteList notes;
    for (int i = 0; i < count; ++i) {
        const float time = 1 + static_cast<float>(i);
        notes.push_back(TestBoard::Hold(time, 1, i % 2));
        for (int tap = 1; tap < 4; ++tap)
            notes.push_back(TestBoard::Tap(time + 0.25f * static_cast<float>(tap), 2 + tap % 2));
    }
    for (const auto& note : notes) note->forceLanePos = true;
    return notes;
}

// With its own tiles, graded, scored and lit.
struct GameBoard : TestBoard {
    explicit GameBoard(bool drawing = false) : TestBoard({.drawing = drawing}) {
        app::MessageBus::Instance()->Initialize();
        UseRealTiles();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
        core->Object()->AddComponent<IncreaseScoreInGame>();
        Instantiate("gameplay/tap_effects");
        Instantiate("themes/default", core->Object()->FindChild("Camera/Themes"));
        core->_isAutoPlay = true;
    }
};

void Play(benchmark::State& state, const NoteList& notes) {
    GameBoard board(state.range(0) == 1);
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
}
void PlayDensePassage(benchmark::State& state) { Play(state, DenseSong(240)); }
BENCHMARK(PlayDensePassage)->ArgName("drawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
void PlayRibbons(benchmark::State& state) { Play(state, Ribbons(30)); }
BENCHMARK(PlayRibbons)->ArgName("drawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
void PlayDraggedRibbons(benchmark::State& state) { Play(state, DraggedRibbons(15)); }
BENCHMARK(PlayDraggedRibbons)->ArgName("drawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
void PlayHolds(benchmark::State& state) { Play(state, Holds(30)); }
BENCHMARK(PlayHolds)->ArgName("drawing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void SetUpSong(benchmark::State& state) {
    TestBoard board;
    board.UseRealTiles();
    const auto notes = DenseSong(1000);
    for (auto _ : state) board.SetUpSong(notes);
}
BENCHMARK(SetUpSong)->Unit(benchmark::kMillisecond);

// The same song a hundred times; "grown" are the bytes held more at the end than after the tenth time.
void ReplaySong(benchmark::State& state) {
    GameBoard board;
    board.SetUpSong(DenseSong(40));
    std::size_t held = 0;
    for (int i = 0; state.KeepRunning(); ++i) {
        board.Start();
        board.RunTo(5);
        board.core->ReplayGame();
        if (i == 10) held = BytesHeld();
    }
    state.counters["grown"] = static_cast<double>(BytesHeld()) - static_cast<double>(held);
}
BENCHMARK(ReplaySong)->Iterations(100)->Unit(benchmark::kMillisecond);

// The tiles of a theme, made ahead while its song loads.
void MakeTiles(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto board = std::make_unique<TestBoard>();
        const auto provider = board->core->Object()->GetInChildren<TileProvider>();
        state.ResumeTiming();
        provider->SetTilePrefabs(provider->Prefabs);
        state.PauseTiming();
        board.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(MakeTiles)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace gameplay
