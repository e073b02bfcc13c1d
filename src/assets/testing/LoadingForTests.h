// For tests of what is loaded: an app without a scene, the stand-in server, and a folder of packaged
// files and packs that comes before the real ones. What lies in its "standin/media/" is at Media(name).
#pragma once
#include "assets/loading/Resources2.h"
#include "assets/packs/PackFormat.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/testing/TestApp.h"
#include "standin/testing/StandInForTests.h"

namespace assets {

class LoadingForTests {
public:
    LoadingForTests() {
        auto roots = root + "/data";
        for (const auto& other : PackagedRoots()) roots += ":" + other;
        setenv("GAME_DATA", roots.c_str(), 1);
        Files::FindPackagedAgain();
        Restart();
    }
    ~LoadingForTests() {
        app.reset();
        Assets::Clear();
        unsetenv("GAME_DATA");
        Files::Delete(root);
        Files::FindPackagedAgain();
    }

    // The saves stay, and nothing else.
    void Restart() {
        app.reset();
        Assets::Clear();
        app.emplace(TestApp::Options{.saves = root + "/saves"});
        R2_Config config{.maxLoaders = 0};
        config.urlConfig.assetBundleFullURL = "https://bundles.invalid/Assetbundle/Test";
        config.urlConfig.webPath = Media("");
        Resources2::Api()->SetConfig(config, true);
        servers.ForgetCalls();
    }
    void GoOffline() { servers.Fault("", {.drop = true}); }

    void Package(const std::string& name, std::string_view bytes) {
        Files::Write(root + "/data/" + name, bytes);
        Files::FindPackagedAgain();
    }
    static std::string Media(const std::string& name) { return "https://media.invalid/" + name; }
    std::string Serve(const std::string& name, std::string_view bytes) {
        Package("standin/media/" + name, bytes);
        return Media(name);
    }
    // With `onServerOnly` the game keeps the manifest and catalogue that it had.
    void Publish(const std::vector<PackSource>& packs, bool onServerOnly = false) {
        for (const auto& [name, bytes] : PublishPacks(packs))
            if (!onServerOnly || name.starts_with("standin/")) Package(name, bytes);
    }

    // Pictures are told apart by their width.
    static std::string Png(int width, int height = 4) { return WritePng(Picture(width, height)); }
    // One template, which shows the pack's picture.
    static PackSource LeafPack(const std::string& name, int width = 5) {
        return {.name = name,
                .files = {{name + "_leaf.png", Png(width)},
                          {"templates/" + name + ".json",
                           R"({ "components": [{ "is": "SpriteRenderer", "sprite": ")" + name + R"(_leaf" }] })"}},
                .objects = {name, name + "_leaf"}};
    }

    template <class T>
    R2_AssetT<T> Finish(R2_AssetT<T> request) {
        app->RunUntil([&] { return request.isDone(); }, 10);
        return request;
    }
    // Throws when it does not end.
    template <class T>
    auto Finish(Task<T> task) {
        app->RunUntil([&] { return task.Done(); }, 10);
        return task.Result();
    }
    // Adds its word to `heard`.
    template <class... Args>
    Callback<Args...> Note(std::string word) {
        return {app->Owner(), [=, this](Args...) { heard += word + " "; }};
    }
    size_t Downloads(std::string_view beginning) const { return servers.Calls(beginning).size(); }

    const std::string root = Files::Temporary("loading-" + std::to_string(getpid()));
    LogLines log;
    standin::StandInForTests servers;
    std::optional<TestApp> app;
    std::string heard;
};

}  // namespace assets
