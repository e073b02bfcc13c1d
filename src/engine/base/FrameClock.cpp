#include "engine/base/FrameClock.h"

namespace engine {
namespace {

constexpr double LongestFrame = 0.25;
constexpr double FrameAfterStop = 1.0 / 60;
constexpr double LargestStep = 0.010;   // of a frame: nobody hears or sees it
constexpr double LargestDrift = 0.030;  // beyond this the device has jumped,
constexpr double LongestBurst = 0.2;    // if it stays so: some ask for much at once, and now and then too early

}  // namespace

void FrameClock::Advance(double measured, DeviceClock* device) {
    delta = skip ? FrameAfterStop : Clamp(measured, 0, LongestFrame);
    cut = skip == SoundStood ? 0 : std::max(measured, 0.0) - delta;
    skip = Nothing;
    if (device && device->Update()) delta += FollowDevice(delta, *device);

    recent[count++ % recent.size()] = delta;
    smoothDelta = Smoothed();
    lead += smoothDelta - delta;
}

double FrameClock::FollowDevice(double frame, DeviceClock& device) {
    const double drift = device.Offset() - applied;
    jumpedFor = std::abs(drift) > LargestDrift ? jumpedFor + frame : 0;
    if (following && jumpedFor < LongestBurst) {
        const double step = Clamp(drift, -LargestStep * frame, LargestStep * frame);
        applied += step;
        return step;
    }
    if (following) cut += drift;
    following = true;
    applied = device.Offset();
    return 0;
}

// Whole numbers of usual frames, for a picture stands so long; what is left over goes into the next ones bit by bit.
double FrameClock::Smoothed() {
    std::array<double, 31> sorted = recent;
    const auto end = sorted.begin() + std::min(count, sorted.size()),
               middle = sorted.begin() + (end - sorted.begin()) / 2;
    std::nth_element(sorted.begin(), middle, end);

    const double owed = delta - lead;
    if (*middle <= 0) return std::max(owed, 0.0);
    const double whole = std::max(Round(owed / *middle), 1.0) * *middle;
    return std::max(whole + (owed - whole) / 8, 0.0);
}

}  // namespace engine
