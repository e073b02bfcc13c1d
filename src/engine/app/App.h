// The program around the game: start, frame loop, pause and end. What the game is made of stands in data/app.json.
//
// One frame has twelve steps, always in this order; App::Step runs exactly one frame, so that tests can walk
// through a whole song without a display and without waiting:
//   1 notices of the system    2 touches       3 OnStart            4 OnFrame
//   5 posted actions           6 routines      7 tweens and clips   8 OnLateFrame
//   9 layout                  10 drawing      11 end-of-frame waits
//  12 destruction, then scene loads, saving, and a quit that was asked for
#pragma once
#include <string>

#include "engine/base/Event.h"

namespace engine {

class App {
public:
    struct Options {
        int width = 0;  // 0: as large as the display allows, in the shape of a phone
        int height = 0;
        bool drawing = true;
        bool hidden = false;       // without a window, even where there is a display
        bool sound = true;         // false: mixed at the pace of the frames, and heard by nobody
        bool waitForJobs = false;  // frames wait for the work of other threads, so that tests need not
        bool game = true;          // false: the engine alone, without what app.json names
        std::string scene;         // in place of the first one that app.json names; "-" is none
    };

    // Everything from the command line to the exit code; --help tells what it takes.
    static int Run(int argc, char** argv);

    // At the end of the frame: OnQuitApp, teardown, settings. Discard, after a data wipe, saves nothing.
    enum class Leave { Save, Discard };
    static void Quit(Leave how = Leave::Save);

    // Once, right after the first scene has been created and enabled; before any OnStart.
    static Event<> AfterFirstScene;

    // The system needs memory, and will end the app when it gets none.
    static Event<> OnLowMemory;

    // Seconds since the process began, for the trace of the start: when each of these was there.
    enum class Moment { Process, Device, Settings, Scope, Scene };
    static double TimeOf(Moment moment);

    // --- for the loop and for tests
    static void Start(const Options& options);
    static void Step(double seconds, bool isSeen = true);  // a frame that nobody sees is not drawn
    static void PauseApp(bool paused);  // hidden or shown again: hooks and saving end inside the call
    static void FocusApp(bool focused);
    static bool IsPaused();
    static bool IsQuitting();  // at the end of the next frame
    static bool HasQuit();
    static void Stop();

private:
    static void Reach(Moment moment);
    static void LeaveNow();
};

}  // namespace engine
