// Plays sounds without a card, frame by frame, and keeps what would be heard.
#pragma once
#include <gtest/gtest.h>

#include "engine/base/Time.h"
#include "engine/sound/Sound.h"
#include "engine/testing/TestSounds.h"

namespace engine::test_sounds {

constexpr int rate = 48000, buffer = 512;

class SoundTest : public ::testing::Test {
protected:
    SoundTest() {
        Sound::Open(Sound::Output::Silent);
        Sound::Listen([this](std::span<const float> stereo) {
            for (size_t i = 0; i < stereo.size(); i += 2) heard.push_back(stereo[i]);
        });
        Frame();
        start = Time::Device() - 1 / 60.;
        time = 1 / 60.;
    }
    ~SoundTest() override { Sound::Close(); }

    void Frame(double seconds = 1 / 60.) {
        host += seconds;
        Time::Advance(seconds, host);
        Sound::BeginFrame();
        time = Time::Device() - start;
    }
    void Run(double seconds) {
        for (double end = time + seconds - 1e-9; time < end;) Frame();
    }
    // What leaves the output at this frame's moment has been mixed a buffer before.
    double HeardSample() const { return time * rate - buffer; }

    std::vector<float> heard;
    double time = 0;  // of the output
    double start = 0;
    double host = 100;
};

// Tells by each sample how far it lies in the sound.
inline WaveformPointer Ruler(double seconds, int soundRate = rate) {
    std::vector<float> samples(size_t(seconds * soundRate));
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = 0.01f + 0.8f * float(i) / samples.size();
    return std::make_shared<Waveform>(soundRate, 1, samples);
}
inline double PlaceOn(double length, float sample) { return (sample - 0.01) / 0.8 * length; }

}  // namespace engine::test_sounds
