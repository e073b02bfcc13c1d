// A pass of the densest song on the note board, the first one included: a frame should stay under 1 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/testing/ProcessorTime.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/testing/NotePlayer.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace notemode {
namespace {

void PlayOnePass(benchmark::State& state) {
    TestApp game({.scene = ""});
    Settings::SetInt(config::GameConst::IS_NEW_USER, 1);  // whom the game leads home
    game.RunUntil([] { return Scenes::FindFirst<navigation::ScrollerController>() != nullptr; });
    game.RunSeconds(2);
    const auto song = config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(11);
    PlayNoteSong(ForNoteBoard(*song, "DEFAULT"), player::GAME_PLAY_MODE::NORMAL);
    if (!game.RunUntil([] { return *InGameUIControllerSyncOp3::Instance && Board().canTouch; }))
        return state.SkipWithError("the board does not open");
    game.RunSeconds(1.2);
    NotePlayer player(game);
    player.TapStart();
    std::vector<double> frames;
    for (auto _ : state)
        while (Board().gameplay->IsRunning()) frames.push_back(MsOf([&] { player.Frame(); }));
    if (GameData().Star() < 3) return state.SkipWithError("the pass was lost");
    std::ranges::sort(frames);
    state.counters["median frame, ms"] = frames[frames.size() / 2];
    state.counters["longest, ms"] = frames.back();
}
BENCHMARK(PlayOnePass)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace notemode
