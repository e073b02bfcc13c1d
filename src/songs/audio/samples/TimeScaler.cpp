/*
 * Plays music at another speed with its pitch kept, by passing one hop after another through a
 * Stretcher, and converts a whole piece to another rate with a Mixer.
 */
#include "songs/audio/samples/TimeScaler.h"

#include "engine/sound/Mixer.h"

namespace songs {
namespace {

class StretchingScaler : public TimeScaler {
public:
    StretchingScaler(WaveformPointer music, int hop) : music(std::move(music)), hop(hop) {}

    int Process(std::int64_t frame, std::span<float> out, float scale) override {
        // Not a number fails the comparison too and becomes Slowest.
        scale = scale > Slowest ? std::min(scale, Fastest) : Slowest;
        // Only a jump or a new speed restarts the stretcher; expected is -1 at first, so frame 0
        // starts it.
        if (frame != expected || scale != speed) stretcher.Begin(*music, double(frame), speed = scale, false);
        expected = frame + hop;
        // With a hop of 5 at speed 2 it owes 2.5 frames: 2 are written now and 3 next time.
        owed += hop / double(speed);
        const int frames = std::min(int(owed), int(out.size() / 2));
        owed -= frames;
        stretcher.Read(out.data(), frames);
        return 2 * frames;
    }

private:
    const WaveformPointer music;
    const int hop;
    Stretcher stretcher;
    std::int64_t expected = -1;
    float speed = 1;
    double owed = 0;  // the part of a frame that is left over
};

}  // namespace

std::unique_ptr<TimeScaler> TimeScaler::Make(WaveformPointer music, int hop) {
    return std::make_unique<StretchingScaler>(std::move(music), hop);
}

// A mixer of its own plays it at the other rate.
WaveformPointer TimeScaler::ResampleMulti(const WaveformPointer& music, int targetRate) {
    Mixer mixer(targetRate);
    mixer.Send(mixer.Add(1), {.sound = music});
    std::vector<float> stereo(2 * (music->Frames() * targetRate / music->Rate()));
    mixer.Mix(stereo.data(), int(stereo.size() / 2));
    return std::make_shared<Waveform>(targetRate, 2, stereo);
}

}  // namespace songs
