// What the main thread spends in its longest frame while pictures and packs arrive, in milliseconds of its own time,
// beside a frame in which nothing does. Server and workers run on other threads.
#include <benchmark/benchmark.h>

#include <thread>

#include "assets/loading/Resources2.h"
#include "assets/packs/PackFormat.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/WebTransport.h"
#include "engine/task/Worker.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"

namespace assets {
namespace {

// Random colours hardly compress, so a picture of side 512 stays near 512 * 512 * 3 = 786432 bytes
// as a PNG. Each fourth byte is the alpha, kept opaque.
std::string Noise(int side) {
    Picture picture(side, side);
    const auto bytes = RandomBytes(picture.pixels.size());
    for (size_t i = 0; i < bytes.size(); ++i) picture.pixels[i] = i % 4 == 3 ? 255 : uint8_t(bytes[i]);
    return WritePng(picture);
}

// The frame in which isDone turns true and two more are still measured, so that work left over
// from the arrival shows as well. The limit of 5000 frames ends a wait that would go on for ever.
void Measure(benchmark::State& state, TestApp& app, const std::function<bool()>& isDone) {
    // The game's start has made the workers' threads and the list of packaged files.
    for (int i = 0; i < 16; ++i) OnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(20)); });
    Files::Packaged("app.json");
    std::vector<double> times;
    int frames = 0;
    for (auto _ : state)
        for (int after = 0; after < 3 && frames < 5000; ++frames, after += isDone()) {
            times.push_back(MsOf([&] { app.Step(1e-3); }));
            // Outside the measured step: it gives server and workers time without counting as the
            // frame's own.
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
    if (!isDone()) state.SkipWithError("it has not arrived");
    state.counters["longest_ms"] = std::ranges::max(times);
    state.counters["over_2_ms"] = double(std::ranges::count_if(times, [](double ms) { return ms > 2; }));
    // Taken after the last arrival, as the frame to compare the longest one with.
    state.counters["idle_ms"] = MsOf([&] { app.Step(); });
    state.counters["frames"] = frames;
}

// The links differ in their query, so no two share a download or a global id. Without a cap ten
// start in a frame, which spreads the two hundred over twenty frames.
void TwoHundredCovers(benchmark::State& state) {
    LocalServer server;
    WebTransport::Use(nullptr);  // frames don't wait for it
    server.Answer("/cover.png", {.body = Noise(256)});
    TestApp app;
    Resources2::Api()->config.maxLoaders = 0;
    int arrived = 0;
    for (int i = 0; i < 200; ++i) {
        const auto link = server.Address(Format("/cover.png?{0}", i));
        Resources2::Load_WebCache<Texture>(link).Set_GlobalId(link).Set_OnComplete(
            {app.Owner(), [&](Asset<Texture>) { ++arrived; }});
    }
    Measure(state, app, [&] { return arrived == 200; });
}
BENCHMARK(TwoHundredCovers)->Iterations(1)->Unit(benchmark::kMillisecond);

// 24 pictures of about 786 kB make some 19 MB, and one template names them all.
void APackOfTwentyMegabytes(benchmark::State& state) {
    PackSource pack{.name = "large", .objects = {"large"}};
    std::string components;
    for (int i = 0; i < 24; ++i) {
        pack.files.push_back({Format("large{0}.png", i), Noise(512)});
        components += Format("{0}{{ \"components\": [{{ \"is\": \"SpriteRenderer\", \"sprite\": \"large{1}\" }}] }}",
                             i ? "," : "", i);
    }
    pack.files.push_back({"templates/large.json", "{ \"children\": [" + components + "] }"});
    LocalServer server;
    WebTransport::Use(nullptr);  // frames don't wait for it
    for (const auto& [name, bytes] : PublishPacks({pack})) server.Answer("/" + name, {.body = bytes});

    TestApp app;
    R2_Config config;
    config.urlConfig.assetBundleFullURL = server.Address("/standin/bundles");
    // With true the address also reaches R2_AssetUpdater, which OnCreate had given the default
    // one. This has to come before the load.
    Resources2::Api()->SetConfig(config, true);
    const auto request = Resources2::Load_AssetBundle<Template>("large");
    // isComplete rather than isDone, so a pack that fails runs into the frame limit and is
    // reported as an error.
    Measure(state, app, [&] { return request.isComplete(); });
}
BENCHMARK(APackOfTwentyMegabytes)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace assets
