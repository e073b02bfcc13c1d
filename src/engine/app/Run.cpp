// The program with a window: command line, system events and the pace of the frames.
#include <SDL2/SDL.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/app/App.h"
#include "engine/app/AppInfo.h"
#include "engine/app/Script.h"
#include "engine/app/SdlTyping.h"
#include "engine/base/Number.h"
#include "engine/base/Terminal.h"
#include "engine/base/Time.h"
#include "engine/data/FileLock.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/data/Saves.h"
#include "engine/data/SteppedTransport.h"
#include "engine/data/WebRoutes.h"
#include "engine/device/Device.h"
#include "engine/device/ShareSheet.h"
#include "engine/device/StandardInput.h"
#include "engine/device/Storage.h"
#include "engine/draw/RenderScale.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "engine/task/FrameDriver.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"

namespace engine {

namespace {

constexpr char help[] = R"(Plays the game in a window.
  --size 1080x2340     pixels of the picture
  --scene NAME         begins with another scene
  --picture FILE.png   without a window: writes a picture, after 5 seconds or as --after tells, and ends
  --after SECONDS
  --script FILE        without a window: plays as written there (see Script.h) and ends
  --developer          shows the whole log; three quick taps in the upper left corner open the developers' panel
  --offline            without servers
  --watch              shows --picture or --script in a window, at its true pace
Played games are kept in ~/.local/share/lampfall, or where GAME_SAVES tells: GAME_SAVES=/tmp/try ./play
A game with other saves is a second player on the same stand-in server (build/servers --help).
)";

struct CommandLine {
    App::Options app;
    Script script;
    bool isScripted = false;
    bool isWatched = false;
    bool isOffline = false;
    bool isDeveloper = false;
    std::string problem;
    bool wantsHelp = false;
};

CommandLine Read(int argc, char** argv) {
    CommandLine line;
    std::string picture, after = "5";
    for (int i = 1; i < argc && line.problem.empty(); ++i) {
        const std::string option = argv[i];
        if (option == "--help") {
            line.wantsHelp = true;
        } else if (option == "--offline") {
            line.isOffline = true;
        } else if (option == "--developer") {
            line.isDeveloper = true;
        } else if (option == "--watch") {
            line.isWatched = true;
        } else if (i + 1 >= argc) {
            line.problem = option + " is not understood, or lacks its value; see --help";
        } else {
            const std::string value = argv[++i];
            if (option == "--size") {
                if (std::sscanf(value.c_str(), "%dx%d", &line.app.width, &line.app.height) != 2 ||
                    line.app.width < 100 || line.app.height < 100 || line.app.width > 4096 || line.app.height > 4096)
                    line.problem = "--size takes two numbers from 100 to 4096, as in 1080x2340";
            } else if (option == "--scene") {
                line.app.scene = value;
            } else if (option == "--picture") {
                picture = value;
            } else if (option == "--after") {
                after = value;
            } else if (option == "--script") {
                const auto text = Files::Read(value);
                line.problem = text ? line.script.Read(text.bytes) : text.message;
                line.isScripted = true;
            } else {
                line.problem = option + " is not understood; see --help";
            }
        }
    }
    if (!picture.empty()) {
        const auto seconds = ParseDouble(after);
        if (!seconds) line.problem = "--after takes a number of seconds";
        line.script.Add(seconds.value_or(0), "picture " + picture);
        line.isScripted = true;
    }
    return line;
}

double lastFrame = 0;  // when it began, by HostTime

void Take(const SDL_WindowEvent& window) {
    Screen::Forget();  // whatever has happened, the window may have lost its picture
    switch (window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            Screen::Resize();
            Device().SetScreen(Screen::Width(), Screen::Height());
            break;
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED:
            App::PauseApp(true);
            break;
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
            App::PauseApp(false);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            App::FocusApp(window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            break;
        default:
            break;
    }
}

constexpr SDL_Scancode fingerKeys[] = {SDL_SCANCODE_D, SDL_SCANCODE_F, SDL_SCANCODE_J, SDL_SCANCODE_K};

// `after` is how long the present frame had been going on.
void Take(const SDL_KeyboardEvent& event, float after) {
    if (event.repeat) return;
    const bool isDown = event.type == SDL_KEYDOWN;
    const auto found = std::ranges::find(fingerKeys, event.keysym.scancode);
    if (found != std::end(fingerKeys) && !(isDown && InputField::Focused()))
        Touches::OnFingerKey.Raise(static_cast<int>(found - fingerKeys), isDown, after);
    const auto key = event.keysym.sym;
    // F12 is the debug key for a pause of the app, which a desktop rarely gives.
    if (key == SDLK_F12) return App::PauseApp(isDown);
    Touches::FeedKey(key == SDLK_AC_BACK ? Key::Back : static_cast<Key>(key), isDown);
}

FingerReport::Kind KindOf(std::uint32_t event) {
    const bool isDown = event == SDL_FINGERDOWN || event == SDL_MOUSEBUTTONDOWN;
    const bool isUp = event == SDL_FINGERUP || event == SDL_MOUSEBUTTONUP;
    return isDown ? FingerReport::Down : isUp ? FingerReport::Up : FingerReport::Move;
}

void Take(const SDL_TouchFingerEvent& finger, float after) {
    int width = 0, height = 0;
    if (auto* window = SDL_GetWindowFromID(finger.windowID)) SDL_GetWindowSize(window, &width, &height);
    const auto place = Screen::FromWindow(finger.x * static_cast<float>(width), finger.y * static_cast<float>(height));
    Touches::Feed({finger.fingerId, KindOf(finger.type), place, after});
}

void TakeMouse(std::uint32_t event, int x, int y, float after) {
    const auto place = Screen::FromWindow(static_cast<float>(x), static_cast<float>(y));
    Touches::Feed({Touches::Mouse, KindOf(event), place, after});
}

void Take(const SDL_Event& event) {
    if (TakeTyping(event)) return;
    const double age = static_cast<double>(SDL_GetTicks() - event.common.timestamp) / 1000;
    const auto after = static_cast<float>(std::max(HostTime() - age - lastFrame, 0.0));
    switch (event.type) {
        case SDL_QUIT:
            return App::Quit();
        case SDL_APP_LOWMEMORY:
            return App::OnLowMemory.Raise();
        case SDL_WINDOWEVENT:
            return Take(event.window);
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return Take(event.key, after);
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION:
            return Take(event.tfinger, after);
        // Fingers come as a mouse, too.
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
                TakeMouse(event.type, event.button.x, event.button.y, after);
            break;
        case SDL_MOUSEWHEEL:
            return ScrollView::TurnWheel(
                Screen::FromWindow(static_cast<float>(event.wheel.mouseX), static_cast<float>(event.wheel.mouseY)),
                event.wheel.preciseY);
        case SDL_MOUSEMOTION:
            if ((event.motion.state & SDL_BUTTON_LMASK) && event.motion.which != SDL_TOUCH_MOUSEID)
                TakeMouse(event.type, event.motion.x, event.motion.y, after);
            break;
        default:
            break;
    }
}

// Waits until the next frame is due: a display does not always do so itself. Fingers are heard meanwhile, for some
// systems only know the time at which they are asked.
void Pace(double& due) {
    const double rate = Screen::FrameRate() > 0 ? Screen::FrameRate() : 60;
    due = std::max(due + 1 / rate, HostTime() - 1 / rate);
    SDL_Event event;
    for (double rest = due - HostTime(); rest > 0.0005; rest = due - HostTime()) {
        const int whole = static_cast<int>(rest * 1000);
        if (whole == 0) {
            std::this_thread::sleep_for(std::chrono::duration<double>(rest));
        } else if (SDL_WaitEventTimeout(&event, whole)) {
            Take(event);
        }
    }
}

void Play(CommandLine& line) {
    const double began = lastFrame = HostTime();
    double due = began;
    bool isPaused = false;
    while (!App::HasQuit()) {
        SDL_Event event;
        // Nothing runs while the app is hidden, but for whatever the system has to say.
        if (isPaused && SDL_WaitEventTimeout(&event, 100)) Take(event);
        while (SDL_PollEvent(&event)) Take(event);
        const double now = HostTime();
        if (line.isScripted) line.script.BeforeFrame(now - began);  // it may wake what it has hidden
        isPaused = App::IsPaused() && !App::IsQuitting();           // a hidden window can be closed, too
        if (isPaused && !(line.isScripted && line.script.IsDone())) continue;
        if (std::exchange(World::Get().hasLoaded, false)) Time::AfterLoad();
        App::Step(now - std::exchange(lastFrame, now));
        const double taken = HostTime() - now;
        if (line.isScripted) line.script.AfterFrame();
        if (line.isScripted && line.script.IsDone()) App::Quit();
        FollowTyping();
        const bool isNew = Screen::Show();
        FrameTiming::Latest() = {.cpuFrameTime = isNew && !World::Get().hasLoaded ? taken * 1000 : 0};
        Pace(due);
    }
}

// SDL counts trackpads, too.
bool HasTouchScreen() {
    for (int i = 0; i < SDL_GetNumTouchDevices(); ++i)
        if (SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT) return true;
    return false;
}

// Keyboards whose letters are not Latin bear Latin ones as well, and those are in every font.
std::string LetterOn(SDL_Scancode key) {
    const auto letter = SDL_GetKeyFromScancode(key);
    return letter < 128 ? SDL_GetKeyName(letter) : SDL_GetScancodeName(key);
}

bool OpenWindow(const App::Options& options) {
    const auto info = Assets::Load<AppInfo>("app");
    const auto title = info ? info->title : std::string();
    if (!Screen::Open({.title = title, .width = options.width, .height = options.height})) return false;
    if (!HasTouchScreen())
        for (const auto key : fingerKeys) Touches::fingerKeys->push_back(LetterOn(key));
    return Screen::HasDisplay();
}

// All that the player has is on the disk, but for what workers are about to keep. Nobody waits for the rest: a long
// song may still be analysed, and a sound server that hangs would never let go.
[[noreturn]] void EndAtOnce(int code) {
    FrameDriver::FinishSaving();
    Saves::Wait();
    std::quick_exit(code);  // only the log still says where the last error stands
}

void PlayScript(Script& script) {
    constexpr double frame = 1.0 / 60;
    for (int i = 0; !App::HasQuit(); ++i) {
        script.BeforeFrame(i * frame);
        App::Step(frame, script.TakesPicture());
        script.AfterFrame();
        if (script.IsDone()) App::Quit();
    }
}

// Two games on the same saves would write over each other's songs. A folder that cannot be locked at all, such as one
// that cannot be written, keeps nobody from playing.
bool ClaimSaves(FileLock& lock) {
    const auto taken = lock.Take();
    if (!taken && taken.failure != FileFailure::InUse)
        std::fprintf(stderr, "Nothing that you play will be kept. %s\n", taken.message.c_str());
    if (taken.failure != FileFailure::InUse) return true;
    std::fprintf(stderr,
                 "Another game is running on the saves in %s. For a second player: GAME_SAVES=build/second ./play\n",
                 Files::Persistent().c_str());
    return false;
}

bool HasItsData() {
    const auto roots = PackagedRoots();
    const auto missing = std::ranges::find_if_not(roots, Files::Exists);
    if (missing == roots.end() && !Files::Packaged("app.json").empty()) return true;
    std::fprintf(stderr, "The game does not find its data (%s). ./play builds it.\n",
                 missing == roots.end() ? "app.json" : missing->c_str());
    return false;
}

void FindServers(bool isOffline, bool isStepped) {
    // The lock that keeps the stand-in alive is inherited from ./play: a browser that the game opens must not get it.
    close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
    auto routes = WebRoutes::OfThisInstallation();
    routes.isOffline = isOffline;
    WebRoutes::Use(std::move(routes));
    Storage::Use(Storage::OfThisMachine());
    ShareSheet::Use(ShareSheet::OfThisMachine());
    if (isStepped) WebTransport::Use(std::make_shared<SteppedTransport>());
}

}  // namespace

int App::Run(int argc, char** argv) {
    auto line = Read(argc, argv);
    if (line.wantsHelp || !line.problem.empty()) {
        std::fputs(line.wantsHelp ? help : (line.problem + "\n").c_str(), line.wantsHelp ? stdout : stderr);
        return line.wantsHelp ? 0 : 2;
    }
    Terminal::ShowAll(line.isDeveloper);
    if (!HasItsData()) return 1;
    FileLock saves(Files::Persistent("lock"));
    if (!ClaimSaves(saves)) return 1;
    const bool isUnseen = line.isScripted && !line.isWatched;
    FindServers(line.isOffline, isUnseen);
    line.app.hidden = isUnseen;
    line.app.sound = !isUnseen;
    line.app.waitForJobs = isUnseen;
    if (isUnseen) {
        Time::StepReal();
    } else if (!OpenWindow(line.app)) {
        std::fputs("There is no display here. For a picture: ./play --picture game.png --after 15\n", stderr);
        return 1;
    }
    if (line.isDeveloper) Device().debugBuild = true;
    if (line.isDeveloper) StandardInput::Listen(STDIN_FILENO);
    Start(line.app);
    if (isUnseen) {
        PlayScript(line.script);
    } else {
        // Xlib ends the program when its server has gone; a job that still runs must not meet what exit() destroys.
        std::atexit([] { std::_Exit(1); });
        Play(line);
    }
    const int code = line.script.HasFailed() ? 1 : 0;
    if (!isUnseen) EndAtOnce(code);
    Stop();
    return code;
}

}  // namespace engine
