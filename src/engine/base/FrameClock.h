// Decides how much time each frame stands for. Plain arithmetic over measured frame times, so tests can run minutes
// of it at once; the game reads the results through Time.
#pragma once
#include <array>

#include "engine/base/DeviceClock.h"

namespace engine {

class FrameClock {
public:
    // One frame: the seconds since the last one began. With a device the frames keep its pace.
    void Advance(double measured, DeviceClock* device = nullptr);
    // The next frame follows a stop, whose length means nothing: it counts 1/60 s. Where sound went on meanwhile,
    // cut tells the rest.
    void Skip(bool soundWentOn) { skip = soundWentOn ? SoundWentOn : SoundStood; }

    double delta = 0;        // this frame's time, at most a quarter of a second
    double smoothDelta = 0;  // the same evened out; over many frames the sums are equal
    // Time that went by for the music but not for the board (below 0: the other way round), because a frame was too
    // long or the device stood still. Where it is not 0, playing music has to be placed anew.
    double cut = 0;
    // Sum of smoothDelta less the sum of delta: how far the evened-out time is ahead.
    double lead = 0;
    // The device's seconds minus the host's, as far as the frames have taken them over.
    double applied = 0;

private:
    double FollowDevice(double frame, DeviceClock& device);
    double Smoothed();

    enum { Nothing, SoundStood, SoundWentOn } skip = Nothing;
    std::array<double, 31> recent{};
    size_t count = 0;
    bool following = false;
    double jumpedFor = 0;
};

}  // namespace engine
