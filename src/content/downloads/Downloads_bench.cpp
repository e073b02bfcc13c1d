// What the main thread spends in its longest frame while 5 MB arrive, in milliseconds of its own time: with the
// downloader that writes as it goes (0), and with the engine's (1).
#include <benchmark/benchmark.h>

#include <thread>

#include "content/LykHelper.h"
#include "content/client/GameService.h"
#include "content/client/LykSDK.h"
#include "engine/data/Cryptography.h"
#include "engine/data/WebTransport.h"
#include "engine/task/Worker.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"

namespace content {
namespace {

void FiveMegabytes(benchmark::State& state) {
    LocalServer server;
    WebTransport::Use(nullptr);  // frames don't wait for it
    server.Answer("/large.ogg", {.body = RandomBytes(5 << 20)});
    TestApp app;
    for (int i = 0; i < 16; ++i) OnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(20)); });
    auto& session = LykHelper::Sdk()->GameService();
    session.SetUseEngineDownloader(state.range(0));
    session.SetMediaBaseUrl(server.Address("/"));
    SingleSongResponse song{.contents = {{.content_url = "large.ogg", .slot_id = "music"}}, .id = "large"};
    song.ResponseCode = int(ResultCode::Success);
    session.SongContent_SetTo_MemCache(song);
    app.Step();

    std::vector<double> times;
    int64_t length = -1;
    for (auto _ : state) {
        const auto take = [&](const SdkResponse<DownloadInfo>& file) { length = file.Data.Length(); };
        times.push_back(MsOf([&] { session.DownloadContent("music", "large", "", take); }));
        while (length < 0) {
            times.push_back(MsOf([&] { app.Step(1e-3); }));
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    if (length != 5 << 20) state.SkipWithError("it has not arrived");
    state.counters["asking_ms"] = times.front();
    state.counters["longest_ms"] = std::ranges::max(std::span(times).subspan(1));
    state.counters["idle_ms"] = MsOf([&] { app.Step(); });
}
BENCHMARK(FiveMegabytes)->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace content
