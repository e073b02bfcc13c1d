// What the game's thread pays for remembering something at every logged event, with few settings and with many.
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"

namespace engine {
namespace {

void ChangeAndFlush(benchmark::State& state) {
    char name[] = "/tmp/settings-XXXXXX";
    const std::string folder = mkdtemp(name);
    Settings::Open(folder + "/settings.txt");
    for (int i = 0; i < state.range(0); ++i) Settings::SetText("accumulated_count_" + std::to_string(i), "some text");
    int count = 0;
    for (auto _ : state) {
        Settings::SetInt("accumulated_count_song_start", ++count);
        Settings::Flush();
    }
    Settings::Wait();
    Settings::Open(folder + "/none");
    Files::Delete(folder);
}
BENCHMARK(ChangeAndFlush)->Arg(100)->Arg(10'000)->UseRealTime();

}  // namespace
}  // namespace engine
