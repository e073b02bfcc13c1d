// Where the mixed sound goes: the sound card, or nowhere, at the pace of the frames. Either way the game behaves
// alike. Times are in the output's own seconds (samples / rate) since it was opened.
#pragma once
#include <memory>
#include <span>

#include "engine/sound/Mixer.h"

namespace engine {

class SoundOutput {
public:
    static constexpr int bufferFrames = 512;

    // Without a card, or while it is pulled out, everything goes on as if it were heard.
    static std::unique_ptr<SoundOutput> OpenDevice();
    static std::unique_ptr<SoundOutput> OpenSilent();
    virtual ~SoundOutput() = default;

    virtual Mixer& GetMixer() = 0;
    virtual int Rate() const = 0;
    virtual int Buffer() const = 0;  // frames that are mixed at once

    // How much it will have played at the moment that this frame shows; and has played now.
    virtual double FrameTime() const = 0;
    virtual double Now() const = 0;

    // The sample from which on this frame's wishes hold: the mixer hears of them before it comes there.
    int64_t NextSample() const { return std::llround(FrameTime() * Rate()) + Buffer(); }
    // What leaves the output now has been mixed one buffer ago.
    double HeardSample() const { return Now() * Rate() - Buffer(); }

    virtual void BeginFrame() = 0;
    virtual void Resume() = 0;  // the time since the last frame is a pause of the app
    // Called with all that is mixed, on the main thread; a card has none.
    virtual void Listen(std::function<void(std::span<const float> stereo)> listener) { (void)listener; }
};

}  // namespace engine
