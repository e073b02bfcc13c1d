// A player's evening: from home into a song, to its result and home again. However often, the program stays below 300
// MB.
#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/ConfigManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/SceneManager.h"

namespace results {
namespace {

double MegabytesHeld() {
    // The second field of statm is the resident size in pages: 50,000 pages of 4,096 bytes give
    // 204.8 MB. If the file can't be read, the result is 0.
    long whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / 1e6;
}

template <class T>
Ref<T> Appears(TestApp& app) {
    // Looked up again after the wait, so that a wait which ended without the object gives null;
    // the callers turn that into an error.
    app.RunUntil([] { return Scenes::FindFirst<T>() != nullptr; });
    return Scenes::FindFirst<T>();
}

// The first song is the one that every new player begins with.
void HomeSongResult(benchmark::State& state) {
    TestApp app({.drawing = true, .scene = ""});
    double first = 0;
    std::size_t next = 0;
    for (auto _ : state) {
        // A round expects a song to be opening already: the first time by the start of the app,
        // later by the last lines of the round before.
        const auto start = Appears<gameplay::TileStart>(app);
        const auto board = gameplay::GamePlayCore::Instance();
        if (!start || !board) return state.SkipWithError("the song did not open");
        app.RunSeconds(1);
        app.Tap(board->cam->WorldToScreen(WithZ(start->sprite->Bounds().Center(), 0)).XY());
        app.RunSeconds(1);
        board->gamePlaySceneController->EndGame("user_quit", false);

        const auto result = Appears<ResultSceneController>(app);
        if (!result) return state.SkipWithError("no result came");
        app.RunSeconds(3);
        result->OnClickHome();
        if (!Appears<home::UGUI_Home>(app)) return state.SkipWithError("no way home");
        app.RunSeconds(2);
        // Taken after one full round, so that what is loaded once and kept is in both counters and
        // their difference is the growth.
        if (first == 0) first = MegabytesHeld();

        const auto session = player::GlobalService::Instance();
        const auto songs = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord();
        // Starts over at the end of the list: with 4 songs, the fifth round takes index 0 again.
        const auto& song = songs[next++ % songs.size()];
        session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "home");
        // The last round opens a song too, so the final figure is read just after that change has
        // been asked for.
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    }
    state.counters["MB after one round"] = first;
    state.counters["MB after all"] = MegabytesHeld();
}
BENCHMARK(HomeSongResult)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace results
