#include "engine/sound/DeviceOutput.h"

namespace engine {
namespace {

// In seconds.
constexpr double Patience = 0.25;  // a card that asks for nothing for so long isn't there
constexpr double FarBehind = 1;    // so much is not made up: the program itself stood still
constexpr double Farthest = 0.1;   // between a frame's moment and what the card has been given

}  // namespace

void DeviceOutput::Fill(float* stereo, int frames) {
    asked = Host();
    if (!Mix(stereo, frames, true)) std::fill_n(stereo, 2 * frames, 0.f);
}

// False while the other side is at it: nobody waits.
bool DeviceOutput::Mix(float* stereo, int frames, bool tellsTime) {
    if (isMixing.exchange(true, std::memory_order_acquire)) return false;
    const int64_t before = given.load(std::memory_order_relaxed);
    if (tellsTime) clock.Report(before, Rate(), Host());
    mixer.Mix(stereo, frames);
    given.store(before + frames, std::memory_order_relaxed);
    isMixing.store(false, std::memory_order_release);
    return true;
}

// After everything stood still, this frame's time lies far ahead of the card's, and its wishes would wait there.
double DeviceOutput::FrameTime() const {
    if (!isTimed) return 0;
    const double time = std::max(Time::Device(), resumedAt);
    return time < Given() + Farthest ? time : Now();
}

void DeviceOutput::BeginFrame() {
    isTimed = given > 0 && clock.Update();
    if (Host() - asked > Patience) StandIn();
}

// What the game asks for between a pause and the next frame belongs to this moment, not to the old frame.
void DeviceOutput::Resume() {
    BeginFrame();
    resumedAt = Now();
}

void DeviceOutput::StandIn() {
    std::array<float, 2 * bufferFrames> unheard;
    if (!isTimed || Now() - Given() > FarBehind) {
        if (!Mix(unheard.data(), bufferFrames, true)) return;
        isTimed = clock.Update();
    }
    while (Given() <= Now() && Mix(unheard.data(), bufferFrames, false)) {
    }
}

}  // namespace engine
