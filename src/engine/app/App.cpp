/*
 * Starts the engine and the game, carries them through each frame, and ends them. Start builds up
 * in a fixed order, from screen and sound through settings and the project's scope to the first
 * scene, and each stage relies on those before it. Step then runs one frame; Quit only notes a
 * wish, which Step carries out after the frame's other work. All of them share one State, which
 * Start sets back to its defaults. Stop clears the engine's systems, so that another Start can
 * follow in the same process.
 */
#include "engine/app/App.h"

#include <malloc.h>

#include "engine/app/AppInfo.h"
#include "engine/app/LastAction.h"
#include "engine/base/Guard.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/data/WebTransport.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Motion.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "engine/task/FrameDriver.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Touches.h"

namespace engine {

Event<> App::AfterFirstScene;
Event<> App::OnLowMemory;

namespace {

// What one run remembers. Leave begins as Save and can only change to Discard; the preloaded
// settings are held here so that they stay loaded until Stop.
struct State {
    App::Options options;
    std::array<double, 5> moments{};
    std::vector<Asset<SettingsAsset>> preloaded;
    bool isPaused = false;
    bool wantsToQuit = false;
    bool hasQuit = false;
    App::Leave leave = App::Leave::Save;
    std::vector<std::function<void()>> lastActions;
};

// Made at the first call, so it does not depend on the order in which statics of other sources are
// built.
State& Now() {
    static State state;
    return state;
}

// The process may be killed as soon as we return.
void SaveAll() {
    Settings::Flush();
    Saves::Wait();
}

}  // namespace

// The enum's value is the index, so the array needs a place for each of the five moments. One that
// has not been reached reads as 0.
void App::Reach(Moment moment) { Now().moments[static_cast<std::size_t>(moment)] = Time::Real(); }
double App::TimeOf(Moment moment) { return Now().moments[static_cast<std::size_t>(moment)]; }

void App::Start(const Options& options) {
    Now() = State();
    Now().options = options;
    Reach(Moment::Process);
    // Songs and pictures go back to the system as soon as they are freed, or each worker thread would keep its largest.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // What a frame takes and frees, the next one needs again: to fetch it anew would cost half of a frame's work.
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
    Type::CheckAll();
    if (options.drawing) {
        Screen::Open({.width = options.width, .height = options.height, .hidden = options.hidden});
    } else {
        // Without drawing there is no window, but layout and touches still need a size: 0 by 0
        // becomes 540 by 1170.
        Screen::Pretend(options.width > 0 ? options.width : 540, options.height > 0 ? options.height : 1170);
    }
    Device().SetScreen(Screen::Width(), Screen::Height());
    Sound::Open(options.sound ? Sound::Output::Device : Sound::Output::Silent);
    Reach(Moment::Device);

    auto& world = World::Get();
    world.playing = true;
    const auto info = options.game ? Assets::Load<AppInfo>("app") : nullptr;
    if (info) {
        world.numberedScenes = info->scenes;
        SortingLayers::SetNames(info->sortingLayers);
        if (const auto texts = Files::Read(Files::Packaged(info->texts, {".csv"}))) Localization::Load(texts.bytes);
        // Loaded before the project's scope is made, because its objects expect these settings. A
        // missing one is logged and the start goes on.
        for (const auto& name : info->preload) {
            if (auto settings = Assets::Load<SettingsAsset>(name)) {
                Now().preloaded.push_back(settings);
            } else {
                Log::Error("app.json preloads " + name + ", which is not there");
            }
        }
    }
    Reach(Moment::Settings);
    if (info && !info->projectScope.empty()) {
        if (const auto project = Instantiate(info->projectScope)) {
            // Set before any scene is loaded, so that scenes find the project's scope when they
            // are created.
            LifetimeScope::SetProjectScope(project->GetInChildren<LifetimeScope>());
            Scenes::KeepAcrossScenes(project);
        }
    }
    Reach(Moment::Scope);

    // A scene from the options wins over the first one in app.json; "-" loads none.
    const auto first = options.scene.empty() && info && !info->scenes.empty() ? info->scenes.front() : options.scene;
    if (!first.empty() && first != "-") {
        Scenes::Load(first, Scenes::Mode::Additive);
        // Scene loads are carried out at the end of a frame. Without this call the first scene
        // would not exist yet when AfterFirstScene is raised.
        world.FinishFrame();
    }
    Reach(Moment::Scene);
    AfterFirstScene.Raise();
}

// The order of these calls is a contract with the game's hooks. Touches come before OnFrame, so a
// tap acts in the frame that received it, and layout comes after OnLateFrame, so that it sees the
// last changes before drawing.
void App::Step(double seconds, bool isSeen) {
    auto& world = World::Get();
    Time::Advance(seconds, HostTime());
    Sound::BeginFrame();
    Touches::BeginFrame();
    Pointers::Dispatch();
    world.RunStarts();
    world.RunFrames();
    // Finishes requests and jobs before the posts run, so that results which they post arrive in
    // this same frame, however fast the machine is.
    if (Now().options.waitForJobs) {
        WebTransport::StepCurrent(seconds);
        FrameDriver::FinishJobs();
    }
    FrameDriver::RunPosts();
    FrameDriver::RunWaits();
    Motion::Step();
    world.RunLateFrames();
    Canvas::LayoutAll();
    if (Now().options.drawing && isSeen) DrawFrame();
    FrameDriver::RunFrameEnd();
    world.FinishFrame();
    Saves::EndFrame();
    // Last, so that the frame in which Quit was called is still completed. The second condition
    // keeps a further Step from leaving twice.
    if (Now().wantsToQuit && !Now().hasQuit) LeaveNow();
}

void App::PauseApp(bool paused) {
    // Repeated notices of the same state end here, so hooks hear each change once.
    if (std::exchange(Now().isPaused, paused) == paused) return;
    if (!paused) Time::AfterPause();
    Sound::PauseApp(paused);
    World::Get().PauseApp(paused);
    // After the hooks, so that what they store on being paused is saved too.
    if (paused) SaveAll();
}

void App::FocusApp(bool focused) {
    // Touches are cancelled before the hooks run, so that no finger stays down while the app is
    // out of focus.
    if (!focused) Touches::CancelAll();
    World::Get().FocusApp(focused);
    if (!focused) SaveAll();
}

void App::Quit(Leave how) {
    Now().wantsToQuit = true;
    // Discard sticks: a later Quit with Save must not bring back data that has just been wiped.
    if (how == Leave::Discard) Now().leave = how;
}

void QuitThen(App::Leave how, std::function<void()> lastAction) {
    App::Quit(how);
    Now().lastActions.push_back(std::move(lastAction));
}

bool App::IsPaused() { return Now().isPaused; }
bool App::IsQuitting() { return Now().wantsToQuit; }
bool App::HasQuit() { return Now().hasQuit; }

// Hooks come first, then the teardown, then saving, because OnDestroy may still write something.
// With Discard, both OnQuitApp and the saving are left out.
void App::LeaveNow() {
    Now().hasQuit = true;
    if (Now().leave == Leave::Save) World::Get().QuitApp();
    // Objects go one after another, so a hook may reach for one that has already gone; during the
    // teardown this is tolerated.
    ForgiveDeadReferences(true);
    World::Get().TearDown();
    if (Now().leave == Leave::Save) SaveAll();
    if (Now().lastActions.empty()) return;
    Assets::ReloadSettings();  // the services that settings have started end here, and may save
    FrameDriver::Clear();
    // The list is emptied before the first action runs, so an action that adds another does not
    // disturb the loop.
    for (const auto& action : std::exchange(Now().lastActions, {})) Guarded(action);
}

// Tears down without OnQuitApp and without flushing settings; it only waits for saves already
// begun. Dead references are tolerated until the last line, which restores strict checking for the
// next run.
void App::Stop() {
    ForgiveDeadReferences(true);
    World::Get().TearDown();
    FrameDriver::Clear();
    Motion::Clear();
    Now().preloaded.clear();
    Sound::Close();
    Saves::Wait();
    ForgiveDeadReferences(false);
}

}  // namespace engine
