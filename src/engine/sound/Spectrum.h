// How strong each pitch of a sound is at one moment, for what moves with the music:
//
//     Spectrum spectrum(512, SpectrumWindow::BlackmanHarris);
//     spectrum.Take(*clip->Wave(), source->Time(), source->Volume());
//
// The bins lie evenly from 0 to half the sound's rate. A sine that fills one bin gives its amplitude there, times the
// mean of the window. Taking allocates nothing.
#pragma once
#include <memory>
#include <span>
#include <vector>

namespace engine {

class Waveform;

enum class SpectrumWindow { Rectangular, BlackmanHarris };

class Spectrum {
public:
    Spectrum(int bins, SpectrumWindow shape);
    ~Spectrum();

    // Of the first channel, in the stretch that ends at that time.
    void Take(const Waveform& sound, double seconds, float volume = 1);
    void Clear();
    std::span<const float> Bins() const { return bins; }

private:
    struct Transform;

    std::vector<float> bins, window, stereo, samples;
    std::unique_ptr<Transform> transform;
};

}  // namespace engine
