// The time that the game lives in, in seconds. It stands still within a frame, all but Real.
// The app advances it; tests step it by hand.
#pragma once
#include <cstdint>

#include "engine/base/FrameClock.h"
#include "engine/base/Static.h"

namespace engine {

class Time {
public:
    // How long this frame lasts, and the same evened out, by which the board moves: a missed picture is made up at
    // once, small jitter vanishes, and no time is ever lost.
    static float Delta();
    static float SmoothDelta();
    static float UnscaledDelta();
    // The sum of all Delta, and of all UnscaledDelta, since the start.
    static double Game();
    static double Unscaled();
    // Since the start, read anew at every call, so it runs on within a frame.
    static double Real();
    static int64_t Frame();  // 1 in the first one

    // 1 is the normal pace, 0 stops the game.
    static inline Static<float> scale{1.0f};

    // Not 0 in a frame whose length had to be cut, or when the sound device stood still: playing music must be
    // placed anew, for nothing else makes it up. See FrameClock.
    static double Cut();

    // What the sound device will have played, in its own seconds, at the moment that this frame shows. Commands to
    // the mixer carry it, so that music begins where the board does.
    static double Device();
    static DeviceClock& SoundDevice();

    // For the app: a frame began, so many seconds after the last one; host is its HostTime().
    static void Advance(double measured, double host);
    // For the app, where it measures its frames: the next one follows a pause, or a load that took long, and counts
    // 1/60 s. Sound stands still in a pause, but not while something loads.
    static void AfterPause();
    static void AfterLoad();

    // For tests: from now on Real grows by the frames alone, and by what a test says that something took.
    static void StepReal();
    static void Spend(double seconds);
};

}  // namespace engine
