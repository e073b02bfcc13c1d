// Four minutes of music should be a song within 4 s, and 20 minutes within 350 MB, of which nothing stays. No frame of
// that should take over 150 ms, and none of a scan over 50 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include <thread>

#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestMusic.h"
#include "songs/own/AudioNoteGenerator.h"
#include "songs/own/FileBrowser.h"

namespace songs {
namespace {

// The second that the import waits is not in its time.
void Import(benchmark::State& state) {
    TestApp game;
    const auto path = Files::Temporary("drums.mp3");
    Files::Write(path, test_sounds::Mp3File(*test_sounds::DrumPattern(121, double(state.range(0) * 60)).sound));
    const auto before = double(BytesHeld());
    double longest = 0;
    std::atomic<double> most = before;
    const std::jthread watch([&](const std::stop_token& end) {
        for (; !end.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(5)))
            most = std::max<double>(most, double(BytesHeld()));
    });
    for (auto _ : state) {
        Files::Delete(Files::Persistent("drums.local"));
        bool isDone = false;
        AudioNoteGenerator::GetNoteData(path, {game.Owner(), [&] { isDone = true; }},
                                        {game.Owner(), [](const std::string&) { std::abort(); }}, {});
        while (!isDone) longest = std::max(longest, MsOf([&] { game.Step(); }));
    }
    game.Step();
    state.counters["longest frame, ms"] = longest;
    state.counters["most MB"] = (most - before) / 1e6;
    state.counters["MB left"] = (double(BytesHeld()) - before) / 1e6;
}
BENCHMARK(Import)->ArgName("minutes")->Arg(4)->Arg(20)->MeasureProcessCPUTime()->Iterations(2)->Unit(
    benchmark::kMillisecond);

// Lets the game's clock see the work that a scan does.
struct TimedStorage : Storage {
    std::vector<std::string> Roots() const override { return {Files::Temporary("home")}; }
    std::string RealPath(const std::string& path) const override { return real->RealPath(path); }
    std::optional<std::vector<StorageEntry>> Entries(const std::string& folder) const override {
        auto entries = real->Entries(folder);
        const double now = ProcessorMs();
        Time::Spend((now - std::exchange(last, now)) / 1000);
        return entries;
    }
    std::shared_ptr<Storage> real = MakeStandIn();
    mutable double last = 0;
};

void ScanWithoutMusic(benchmark::State& state) {
    TestApp game;
    const auto storage = std::make_shared<TimedStorage>();
    Storage::Use(storage);
    for (int file = 0; file < 50'000; ++file) {
        const int folder = file < 5000 ? 0 : file / 10;
        Files::Append(Files::Temporary("home/" + std::to_string(folder % 70) + "/" + std::to_string(folder) + "/" +
                                       std::to_string(file) + ".jpg"),
                      "");
    }
    if (!FileBrowser::Api()) game.Owner()->AddComponent<FileBrowser>();
    double longest = 0;
    const auto frame = [&](auto work) {
        storage->last = ProcessorMs();
        longest = std::max(longest, MsOf(work));
    };
    for (auto _ : state) {
        frame([] { FileBrowser::Api()->StartSearch({}); });
        while (FileBrowser::Api()->IsSearching()) frame([&] { game.Step(); });
    }
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(ScanWithoutMusic)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace songs
