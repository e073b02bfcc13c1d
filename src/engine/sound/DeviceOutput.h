// The side of a sound card that knows no card: who asks for samples, and when, tells how its time runs, and the
// game's wishes are placed by that. SdlOutput asks for a real card; tests play one with a clock of its own.
#pragma once
#include "engine/base/Time.h"
#include "engine/sound/SoundOutput.h"

namespace engine {

class DeviceOutput : public SoundOutput {
public:
    ~DeviceOutput() override { clock.Close(); }

    // For the sound thread, as soon as it's called.
    void Fill(float* stereo, int frames);

    Mixer& GetMixer() override { return *mixer; }
    int Rate() const override { return mixer->Rate(); }
    int Buffer() const override { return buffer; }
    double FrameTime() const override { return isTimed ? std::max(Time::Device(), resumedAt) : 0; }
    double Now() const override { return isTimed ? Host() + clock.Offset() : 0; }
    void BeginFrame() override { isTimed = given > 0 && clock.Update(); }
    // What the game asks for between a pause and the next frame belongs to this moment, not to the old frame.
    void Resume() override { resumedAt = Now(); }

protected:
    // Before the first Fill.
    void Begin(int rate, int bufferFrames) {
        mixer = std::make_unique<Mixer>(rate);
        buffer = bufferFrames;
    }
    virtual double Host() const { return HostTime(); }

private:
    std::unique_ptr<Mixer> mixer;
    int buffer = 0;
    DeviceClock& clock = Time::SoundDevice();
    std::atomic<int64_t> given = 0;
    bool isTimed = false;  // before the first callback nothing plays, and the time is 0
    double resumedAt = 0;
};

}  // namespace engine
