// Counting a note happens inside a press, and must allocate nothing. The board's own listeners are left out.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "events/notes/NoteCollectionService.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "start/testing/EventPlayer.h"

// One count for each thread, so the work of other threads during a press is not added.
static thread_local int64_t allocations = 0;

void* operator new(std::size_t size) {
    ++allocations;
    // malloc may answer 0 bytes with null, which would pass for a failure, so it is asked for at
    // least one.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
// Must match the malloc above, whichever form the caller uses.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace app {
namespace {

void CountNote(benchmark::State& state) {
    EventPlayer phone;
    if (!phone.Install()) return state.SkipWithError("no home");
    events::ChallengeSongs::Play(events::ChallengeSongs::Find(1), player::GAME_PLAY_MODE::NORMAL, "home");
    if (!phone.WaitForSong()) return state.SkipWithError("no song");
    auto& presses = gameplay::NoteHitPrecisionLogic::OnTileHit_PointerDown;
    // Cleared before the message goes out, so what signs up in answer to it stays and what the
    // board added earlier does not.
    presses.Clear();
    MessageBus::AnnouceHighPriorityMessage({MessageBusType::GameplaySetupCompleted});
    const gameplay::OnTileHit_PointerDownArgs hit{.Tile = phone.core->NextTile()};
    hit.Tile->noteData->canCollect = true;

    int64_t made = 0;
    for (auto _ : state) {
        const auto before = allocations;
        presses.Raise(hit);
        made += allocations - before;
    }
    // The notes beside it show that the presses were really counted; 0 allocations would mean
    // little without them.
    state.counters["allocations"] = double(made);
    state.counters["notes"] =
        KeshGDKServiceLoader::GetService<events::NoteCollectionService>()->GetGameplaySessionNoteCount();
}
BENCHMARK(CountNote)->Iterations(1000);

}  // namespace
}  // namespace app
