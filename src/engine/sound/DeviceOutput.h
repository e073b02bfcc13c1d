// The side of a sound card that knows no card: who asks for samples, and when, tells how its time runs, and the
// game's wishes are placed by that. SdlOutput asks for a real card; tests play one with a clock of its own.
// While no card asks, because there is none, it was pulled out or it hangs, the frames do: the game goes on as if it
// were heard, and a card that comes later joins in.
#pragma once
#include "engine/base/Time.h"
#include "engine/sound/SoundOutput.h"

namespace engine {

class DeviceOutput : public SoundOutput {
public:
    ~DeviceOutput() override { clock.Close(); }

    // For the sound thread, as soon as it's called.
    void Fill(float* stereo, int frames);

    Mixer& GetMixer() override { return mixer; }
    int Rate() const override { return mixer.Rate(); }
    int Buffer() const override { return bufferFrames; }
    double FrameTime() const override;
    double Now() const override { return isTimed ? Host() + clock.Offset() : 0; }
    void BeginFrame() override;
    void Resume() override;

protected:
    virtual double Host() const { return HostTime(); }

private:
    double Given() const { return double(given.load(std::memory_order_relaxed)) / Rate(); }
    bool Mix(float* stereo, int frames, bool tellsTime);
    void StandIn();

    Mixer mixer{48000};
    DeviceClock& clock = Time::SoundDevice();
    std::atomic<int64_t> given = 0;  // samples
    std::atomic<double> asked = -std::numeric_limits<double>::infinity();
    std::atomic<bool> isMixing = false;
    bool isTimed = false;  // before the first samples nothing plays, and the time is 0
    double resumedAt = 0;
};

}  // namespace engine
