/*
 * Measures the strength of each pitch in the stretch of a waveform that ends at a given time. Take
 * copies the frames, weighs the first channel with the window, runs a real FFT and scales the
 * magnitudes into bins. The constructor fixes all sizes, and Take only refills the same buffers.
 */
#include "engine/sound/Spectrum.h"

#include <kiss_fftr.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/sound/Waveform.h"

namespace engine {

struct Spectrum::Transform {
    // A real FFT of n samples gives n / 2 + 1 values: 1024 samples give 513, and Take leaves out
    // the last.
    explicit Transform(std::size_t samples)
        : plan(kiss_fftr_alloc(static_cast<int>(samples), 0, nullptr, nullptr)), result(samples / 2 + 1) {}
    ~Transform() { kiss_fftr_free(plan); }

    kiss_fftr_cfg plan;
    std::vector<kiss_fft_cpx> result;
};

// The later sizes derive from bins and window, so those members must stay declared first.
Spectrum::Spectrum(int count, SpectrumWindow shape)
    : bins(static_cast<std::size_t>(std::max(count, 2))),
      window(2 * bins.size(), 1),
      stereo(2 * window.size()),
      samples(window.size()),
      transform(std::make_unique<Transform>(window.size())) {
    for (std::size_t i = 0; shape == SpectrumWindow::BlackmanHarris && i < window.size(); ++i) {
        const double turn = 2 * std::numbers::pi * static_cast<double>(i) / static_cast<double>(window.size());
        window[i] = static_cast<float>(0.35875 - 0.48829 * std::cos(turn) + 0.14128 * std::cos(2 * turn) -
                                       0.01168 * std::cos(3 * turn));
    }
}

Spectrum::~Spectrum() = default;

void Spectrum::Take(const Waveform& sound, double seconds, float volume) {
    const int count = static_cast<int>(samples.size());
    // With 512 bins, second 1 at a rate of 48000 covers frames 46976 to 47999.
    sound.Copy(static_cast<int64_t>(seconds * sound.Rate()) - count, count, false, stereo.data());
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = stereo[2 * i] * window[i];
    kiss_fftr(transform->plan, samples.data(), transform->result.data());
    // A sine of amplitude 1 sums up to half the window's length in its bin, which is the number of
    // bins.
    const float factor = volume / static_cast<float>(bins.size());
    for (std::size_t i = 0; i < bins.size(); ++i) {
        const auto [real, imaginary] = transform->result[i];
        bins[i] = std::sqrt(real * real + imaginary * imaginary) * factor;
    }
}

void Spectrum::Clear() { std::ranges::fill(bins, 0.0f); }

}  // namespace engine
