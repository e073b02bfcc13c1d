/*
 * Starts the app hidden and silent on a folder of saves, drives it frame by frame and takes it
 * down again. Apart from WritePicture, the helpers that run frames do so through Step, so its stop
 * after quitting and its choice of drawing hold for them too. Finger reports only wait in Touches
 * until a frame runs.
 */
#include "engine/testing/TestApp.h"

#include <unistd.h>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Assets.h"
#include "engine/task/FrameDriver.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Touches.h"

namespace engine {

TestApp::TestApp(const Options& options) : isDrawing(options.drawing) {
    StaticBase::ResetAll();
    Random::Seed(options.seed);
    Time::StepReal();
    isOwnFolder = options.saves.empty();
    // The process number keeps test programs that run side by side out of each other's files.
    folder = isOwnFolder ? Files::Temporary("test-" + std::to_string(getpid())) : options.saves;
    // An earlier test of this process used the same name. A folder that was passed in keeps its
    // content, which a second start needs.
    if (isOwnFolder) Files::Delete(folder);
    Files::KeepIn(folder);
    Settings::Open(Files::Persistent("settings.txt"));
    App::Start({.width = options.width,
                .height = options.height,
                .drawing = options.drawing,
                .hidden = true,
                .sound = false,
                .waitForJobs = true,
                .game = options.game,
                .scene = options.scene});
    owner = SceneObject::Make("Test");
    Scenes::KeepAcrossScenes(owner);
}

TestApp::~TestApp() {
    Touches::CancelAll();
    App::Stop();
    Assets::ReloadSettings();
    FrameDriver::Clear();  // the services that settings have started end above, and may still write
    Settings::Wait();
    Saves::Forget();
    if (isOwnFolder) Files::Delete(folder);
    Files::KeepIn("");
}

void TestApp::Step(double seconds) {
    if (App::HasQuit()) return;  // no frame follows the last one
    App::Step(seconds, drawsAll);
    if (isDrawing && drawsAll) Screen::Show();
}

void TestApp::RunSeconds(double seconds, double frame) {
    // Rounded, since a quotient just below 300 would otherwise lose a frame.
    for (auto frames = std::llround(seconds / frame); frames > 0; --frames) Step(frame);
}

bool TestApp::RunUntil(const std::function<bool()>& test, double atMost, double frame) {
    for (double time = 0; time < atMost; time += frame) {
        if (test()) return true;
        Step(frame);
    }
    // The last frame may have made it true; with atMost at 0 this is the only check.
    return test();
}

void TestApp::Spend(double seconds) { Time::Spend(seconds); }

// The place is remembered because Release gets none and lifts the finger where it was last.
void TestApp::Press(Vector2 place, int finger) { Touches::Feed({finger, FingerReport::Down, fingers[finger] = place}); }
void TestApp::Move(Vector2 place, int finger) { Touches::Feed({finger, FingerReport::Move, fingers[finger] = place}); }
void TestApp::Release(int finger) { Touches::Feed({finger, FingerReport::Up, fingers[finger]}); }

void TestApp::Tap(Vector2 place, int finger) {
    Press(place, finger);
    // A frame between the two reports lets the press be noticed before the release.
    Step();
    Release(finger);
    Step();
}

void TestApp::Back() {
    Touches::FeedKey(Key::Back, true);
    Touches::FeedKey(Key::Back, false);
    Step();
}

void TestApp::Type(const std::string& text) {
    InputField::Feed(text);
    Step();
}

void TestApp::WritePicture(const std::string& file) {
    // The frames so far were not drawn, so one of zero length is run for the picture without
    // moving time on.
    if (!drawsAll) App::Step(0);
    if (const auto written = Files::Write(file, WritePng(Screen::Take())); !written) Log::Error(written.message);
}

}  // namespace engine
