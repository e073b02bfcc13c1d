// What the stand-in adds to the start of a game: `servers --join` where none runs yet. It may be 0.1 s, and the server
// may then rest at 20 MB. `servers` has to be built.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/data/Files.h"

namespace standin {
namespace {

using engine::Files;

// Of the process that has this text in its environment and is not this one.
double ResidentMegabytes(const std::string& mark) {
    for (const auto& process : Files::Folders("/proc")) {
        if (std::atoi(process.c_str()) == 0 ||
            !Files::Read("/proc/" + process + "/comm").bytes.starts_with("servers") ||
            Files::Read("/proc/" + process + "/environ").bytes.find(mark) == std::string::npos)
            continue;
        const auto status = Files::Read("/proc/" + process + "/status").bytes;
        if (const auto line = status.find("VmRSS:"); line != status.npos) return std::atof(&status[line + 6]) / 1024;
    }
    return 0;
}

void StartTheStandIn(benchmark::State& state) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "servers";
    const auto homes = Files::Temporary("servers-bench-" + std::to_string(getpid()));
    int round = 0;
    std::string home;
    for (auto _ : state) {
        home = homes + "/" + std::to_string(++round);
        setenv("GAME_SERVERS", home.c_str(), 1);
        if (std::system(("'" + program + "' --join >/dev/null").c_str()) != 0) state.SkipWithError("it does not start");
    }
    state.counters["resident, MB"] = ResidentMegabytes(home);  // without a game it lives for a second
    Files::Delete(homes);
}
BENCHMARK(StartTheStandIn)->UseRealTime()->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace standin
