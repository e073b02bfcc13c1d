// A catalogue of 10,000 songs should be there within 300 ms, and no frame meanwhile take more than 16.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/WebTransport.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongManager.h"

namespace songs {
namespace {

constexpr int songs = 10'000;

// As full as those of the package.
std::string Metadata() {
    // The rows below must keep to these 21 columns in this order, blank ones included.
    std::string table =
        "ID\tSongName\tArtistName\tlevelUnlock\tMidi\tMp3File\tMP3Preview\tbeginDistanceBySecond\tDifficulty\t"
        "ActionPhase\tCoverImage\tgenre\tSquareImage\tlyk_id_v3\tNoteTimeUnit\tManualContentSpeed\tCountry\tmultiDiff\t"
        "isDeluxe\tMoodchangeSound\tBackgroundConfig\n";
    // Ids divisible by 9 get two countries, the others "GL": 1,111 of the 10,000 songs have
    // "US;VN".
    for (int id = 1; id <= songs; ++id)
        table += Format(
            "{0}\tWaltz No. {0}\tFrédéric Chopin\t0\thttps://songs.invalid/{0}.mid\thttps://songs.invalid/{0}.ogg\t"
            "https://songs.invalid/{0}.ogg\t1900\tNormal\tDEFAULT\thttps://songs.invalid/{0}.png\tClassical,Pop\t"
            "https://songs.invalid/{0}.png\twaltz-{0}\t250\t1\t{1}\t\t0\t\t\n",
            id, id % 9 ? "GL" : "US;VN");
    return table;
}

std::string List() {
    std::string list = "ID\tlevelUnlock\n";
    // Runs backwards, so the catalogue's order differs from the table's. Levels go from 0 to 6;
    // the first line is song 10000 with level 4.
    for (int id = songs; id > 0; --id) list += Format("{0}\t{1}\n", id, id % 7);
    return list;
}

void LoadCatalogue(benchmark::State& state) {
    TestApp game;
    const LogLines quiet;
    LocalServer server;
    WebTransport::Use(nullptr);  // frames don't wait for it
    server.Answer("/metadata.tsv", {.body = Metadata()});
    server.Answer("/list.tsv", {.body = List()});
    // The same conditions as in the tests' GoOnline, so that the tables are fetched from the local
    // server.
    player::PlayerDataService::Instance()->SetTutorialDone(true);
    Device().reachability = Reachability::Local;
    auto& settings = *config::ConfigManager::Instance()->configsFrb;
    settings.song_metadata_ota_url = server.Address("/metadata.tsv");
    settings.songlist_ota_url = server.Address("/list.tsv");

    double longestFrame = 0;
    for (auto _ : state) {
        bool isDone = false;
        // Processor time of the whole process: work on other threads counts, and the sleeps below
        // hardly do.
        const auto start = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID);
        SongManager::LoadMainSongList({game.Owner(), [&] { isDone = true; }});
        while (!isDone) {
            // Frames are timed one by one, and the longest is kept.
            longestFrame = std::max(longestFrame, MsOf([&] { game.Step(); }));
            // Leaves the workers and the server time to get on between frames.
            usleep(1000);
        }
        // The benchmark wants seconds: 250 ms are handed over as 0.25.
        state.SetIterationTime((ProcessorMs(CLOCK_PROCESS_CPUTIME_ID) - start) / 1e3);
        // Measured after the time of the round is set, so the tabs don't count towards the load.
        state.counters["tabs"] = MsOf([] { config::ConfigManager::Instance()->configSongData()->GetFilterSongTab(); });
    }
    // A run that ended with other tables than these could look fast, so fewer than 5,000 songs
    // make it an error.
    if (config::ConfigManager::Instance()->configSongData()->Count() < songs / 2) state.SkipWithError("not read");
    state.counters["longest frame"] = longestFrame;
}
// A player has only the first round.
BENCHMARK(LoadCatalogue)->Iterations(1)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace songs
