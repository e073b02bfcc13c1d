/*
 * Stands in for a sound card where none is used. There is no sound thread: BeginFrame moves a
 * clock on and mixes as many buffers as a card would have asked for by then, passing each to the
 * listener if there is one. The clock moves only there, so Now and FrameTime are the same.
 */
#include "engine/base/Time.h"
#include "engine/sound/SoundOutput.h"

namespace engine {
namespace {

class SilentOutput final : public SoundOutput {
public:
    Mixer& GetMixer() override { return mixer; }
    int Rate() const override { return mixer.Rate(); }
    int Buffer() const override { return bufferFrames; }
    double FrameTime() const override { return now; }
    double Now() const override { return now; }
    void Resume() override { resumed = true; }
    void Listen(std::function<void(std::span<const float>)> newListener) override { listener = std::move(newListener); }

    // A buffer is mixed when the one before it begins to play, as a card would ask for it.
    void BeginFrame() override {
        const double frame = Time::Device();
        // After Resume, and in the first frame, last is too old to count from, so the frame's own
        // delta is taken.
        now += resumed ? double(Time::UnscaledDelta()) : std::max(frame - last, 0.);
        last = frame;
        resumed = false;
        // Stays ahead of the clock: with buffers of 512, a clock at sample 800 has those from 0
        // and 512 mixed.
        for (; double(mixed) <= now * mixer.Rate(); mixed += bufferFrames) {
            mixer.Mix(buffer.data(), bufferFrames);
            // The next round writes over the buffer, so a listener must copy what it keeps.
            if (listener) listener(buffer);
        }
    }

private:
    Mixer mixer{48000};
    std::array<float, 2 * bufferFrames> buffer;
    std::function<void(std::span<const float>)> listener;
    int64_t mixed = 0;
    double now = 0;
    double last = 0;
    bool resumed = true;
};

}  // namespace

std::unique_ptr<SoundOutput> SoundOutput::OpenSilent() { return std::make_unique<SilentOutput>(); }

}  // namespace engine
