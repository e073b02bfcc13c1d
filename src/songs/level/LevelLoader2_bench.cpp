// From the tap on a card to a prepared song of the package there should be less than 300 ms of work, also when its
// files are copied to the device first. The workers count, too.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "songs/level/LevelLoader2.h"

#include "assets/files/FileUtilities.h"
#include "engine/testing/TestApp.h"

namespace songs {
namespace {

void PrepareSong(benchmark::State& state, bool isFirstTime) {
    TestApp game;
    const auto song = MakeShared<ConfigSongDataItem>();
    song->id = 1;
    song->urlNoteData = "https://songs.invalid/the-entertainer.mid";
    song->urlAudioFile = "https://songs.invalid/the-entertainer.ogg";
    const auto loader = game.Owner()->AddComponent<LevelLoader2>();
    int notes = 0, frames = 0;
    loader->OnSongParsed.Add(game.Owner(), [&](const NoteList& list, const LevelLoader2::Song&,
                                               const Asset<AudioClip>&) { notes = int(list.size()); });
    for (auto _ : state) {
        if (isFirstTime) {
            assets::FileUtilities::DeleteFile(song->GetNoteDataName());
            assets::FileUtilities::DeleteFile(song->GetAudioFileName());
        }
        notes = frames = 0;
        loader->DownLoadAndCacheSongData(song);
        game.RunUntil([&] { return ++frames, notes > 0; });
    }
    state.counters["notes"] = notes;
    state.counters["frames"] = frames;
}
BENCHMARK_CAPTURE(PrepareSong, first, true)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PrepareSong, again, false)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace songs
