// A theme may add 1 ms to a frame of the default one and hold 20 MB of pictures of its own, and thirty changes must
// leave memory where it was. (Drawing without a graphics card holds ever more by itself, so memory is measured
// without.) A pick in the strip may take no frame over 50 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/testing/ProcessorTime.h"
#include "gameplay/testing/SongScene.h"
#include "start/testing/Phone.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeLoaders.h"
#include "themes/shop/ThemeShopItem.h"

namespace themes {
namespace {

// The app lives only for this call, so the ids are copied out before it goes and each measurement
// can open a scene of its own.
std::vector<std::string> ThemeIds() {
    const TestApp app;
    std::vector<std::string> ids;
    for (const auto& [id, isDefault] : app::Singleton::GameConfigManager()->GameInfo()->CachedThemesInfo())
        ids.push_back(id);
    return ids;
}

// In the chorus, with all that the stars bring.
double FrameMs(const std::string& id, bool isDrawn) {
    // At 60 frames a second this is 5 s of play; the time it takes is divided by 300 to give
    // milliseconds per frame.
    constexpr int Frames = 300;
    gameplay::SongScene scene("turkish-march", {.drawing = isDrawn});
    scene.song->ActionPhase = id;
    scene.Open();
    scene.app.RunSeconds(2);
    scene.TapStartTile();
    // With the song's own moods gone, the mood announced below isn't replaced by one of them while
    // frames are timed.
    scene.core->moodMap.clear();
    for (int star = 1; star <= 3; ++star) app::MessageBus::Announce({app::MessageBusType::ActionPhaseBG, star});
    app::MessageBus::Announce({app::MessageBusType::MoodChange, 4});
    scene.PlayFor(5);
    return MsOf([&] { scene.PlayFor(Frames / 60.0); }) / Frames;
}

// Each theme gets a fresh scene, and its frame time is compared with one run of DEFAULT made under
// the same drawing setting.
void AddedToAFrame(benchmark::State& state) {
    const bool isDrawn = state.range(0) == 1;
    for (auto _ : state) {
        const double plain = FrameMs("DEFAULT", isDrawn);
        std::pair<double, std::string> most;
        // Pairs compare by their number first, so the id that goes with the largest difference
        // becomes the label. If no theme costs more than DEFAULT, the result stays 0 with an empty
        // label.
        for (const auto& id : ThemeIds()) most = std::max(most, {FrameMs(id, isDrawn) - plain, id});
        state.counters["default, ms"] = plain;
        state.counters["most added, ms"] = most.first;
        state.SetLabel(most.second);
    }
}
// One iteration is enough, as the body already goes through all the themes; the two arguments run
// it without and with drawing.
BENCHMARK(AddedToAFrame)->ArgName("drawing")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

// All changes happen in one open scene, so whatever a theme fails to release adds up in the later
// readings.
void ChangeThemes(benchmark::State& state) {
    const auto ids = ThemeIds();
    gameplay::SongScene scene;
    scene.Open();
    const auto cosmetics = Scenes::FindFirst<CosmeticController>();
    const auto putOn = [&](const std::string& id) {
        const auto apply = [&](const Ref<IThemeLoader>& loader) { cosmetics->ApplyThemesByThemeLoader(loader, id); };
        cosmetics->StartLoadThemeFromShop(id, {scene.app.Owner(), apply}, {}, {});
        // Gives the load time to call back and apply the theme before memory is read.
        scene.app.RunSeconds(0.5);
        return static_cast<double>(BytesHeld()) / 1e6;
    };
    for (auto _ : state) {
        const double before = putOn("DEFAULT");
        double most = 0;
        for (const auto& id : ids) most = std::max(most, putOn(id) - before);
        state.counters["most held, MB"] = most;
        // DEFAULT is worn at both readings, so the difference is what the changes in between left,
        // not the size of a theme.
        state.counters["grown, MB"] = putOn("DEFAULT") - before;
    }
}
BENCHMARK(ChangeThemes)->Iterations(1)->Unit(benchmark::kMillisecond);

void PickInStrip(benchmark::State& state) {
    app::Phone phone;
    phone.KnowTheGame();
    phone.TurnOn();
    phone.WaitFor("MergeSceneUI_3");
    const auto song = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord().front();
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "home");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    phone.WaitForSong();
    const auto shop = Scenes::FindFirst<ThemeShop>();
    for (auto _ : state) {
        std::pair<double, std::string> longest;
        for (const auto& item : shop->Items()) {
            shop->StartLoadTheme(item->themeId);
            // The bool adds 0 while the shop is still busy and 1 once it can load again, so
            // loading frames are timed but not counted. A pick that keeps it busy for 7 frames is
            // timed for 27.
            for (int after = 0; after < 20; after += shop->CanLoadTheme())
                longest = std::max(longest, {MsOf([&] { phone.app->Step(); }), item->themeId});
        }
        state.counters["longest frame, ms"] = longest.first;
        state.SetLabel(longest.second);
    }
}
BENCHMARK(PickInStrip)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace themes
