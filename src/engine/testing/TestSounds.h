// Sounds that the tests of this folder play and measure: tones, and a piece that is struck like a piano's.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <numbers>

#include "engine/sound/Waveform.h"

namespace engine::test_sounds {

inline WaveformPointer Tone(double hertz, double seconds, int rate = 48000, int channels = 2, float volume = 0.5f) {
    std::vector<float> samples;
    for (int i = 0; i < int(seconds * rate); ++i) {
        const float value = volume * float(std::sin(2 * std::numbers::pi * hertz * i / rate));
        samples.insert(samples.end(), channels, value);
    }
    return std::make_shared<Waveform>(rate, channels, samples);
}

struct Piece {
    WaveformPointer sound;
    std::vector<double> notes;  // when each is struck, in seconds
};

// Notes of a pentatonic scale, 60 to 400 ms apart, each ringing over the next ones.
inline Piece PluckedPiece(double seconds, int rate = 48000) {
    uint32_t seed = 7;
    // Stays below 1, so that int(random() * 5) is at most 4 and fits as an index. The fixed seed
    // makes every call give the same piece.
    const auto random = [&seed] { return (seed = seed * 1664525 + 1013904223) / 4294967296.0; };
    std::vector<float> mono(size_t(seconds * rate));
    std::vector<double> notes;
    constexpr std::array steps{0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    // Stopping a second before the end leaves room for the burst of noise below, which does not
    // check the length.
    for (double time = 0.5; time < seconds - 1; time += std::array{0.06, 0.12, 0.2, 0.25, 0.4}[int(random() * 5)]) {
        notes.push_back(time);
        // Steps are twelfths of an octave above 196 Hz: step 12 gives 392 Hz.
        const double base = 196 * std::pow(2, steps[int(random() * steps.size())] / 12.0);
        const double loud = 0.06 + 0.1 * random();
        const size_t first = size_t(time * rate), last = std::min(first + size_t(1.5 * rate), mono.size());
        // The limit leaves room for the stretch below, which is about 1.08 at partial 24: 0.45 of
        // the rate becomes 0.49, still under the half at which tones fold back.
        for (int partial = 1; partial <= 24 && base * partial < 0.45 * rate; ++partial) {
            const double turn =
                2 * std::numbers::pi * base * partial * std::sqrt(1 + 0.0003 * partial * partial) / rate;
            // One complex product per sample both turns and fades the wave, in place of a sine and
            // an exponential. Higher partials fade faster.
            const auto step = std::polar(std::exp(-(1.5 + 1.2 * partial) / rate), turn);
            auto wave = std::polar(loud / std::pow(partial, 1.1), 6.28 * random());
            // The norm is the square of the amplitude, so a partial ends once it is below a
            // millionth.
            for (size_t i = first; i < last && std::norm(wave) > 1e-12; ++i, wave *= step) {
                // Rises over 0.8 ms, about 38 samples at 48 kHz, so that a partial does not begin
                // with a jump.
                mono[i] += float(wave.imag() * std::min((i - first) / (0.0008 * rate), 1.0));
            }
        }
        // Four milliseconds of noise give the stroke the high frequencies by which StrokeNear
        // finds it.
        for (size_t i = first; i < first + size_t(0.004 * rate); ++i) mono[i] += float(loud * 0.4 * (random() - 0.5));
    }
    return {std::make_shared<Waveform>(rate, 1, mono), notes};
}

inline std::vector<float> SamplesOf(const Waveform& sound) {
    std::vector<float> samples(sound.Size());
    sound.Read(0, samples);
    return samples;
}

// The sound as a WAV file.
inline std::string WavFile(const Waveform& sound) {
    std::string file;
    // Appends the value as it lies in memory, so each argument needs the exact width of its field,
    // and the machine must be little-endian as WAV is.
    const auto add = [&file](auto value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
    const auto samples = SamplesOf(sound);
    const uint32_t size = uint32_t(samples.size() * sizeof(float)), frame = sound.Channels() * sizeof(float);
    // The 36 bytes are those after this field and before the samples: 4 for WAVE, 24 for the
    // format chunk with its head, 8 for the head of the data.
    file += "RIFF", add(size + 36), file += "WAVEfmt ", add(uint32_t(16));
    // Format 3 means floating-point samples.
    add(uint16_t(3)), add(uint16_t(sound.Channels())), add(uint32_t(sound.Rate()));
    add(uint32_t(sound.Rate() * frame)), add(uint16_t(frame)), add(uint16_t(32));
    file += "data", add(size);
    return file.append(reinterpret_cast<const char*>(samples.data()), size);
}

// How loud a tone of this frequency is in the samples; 1 is full scale.
inline double LevelAt(double hertz, const std::vector<float>& mono, int rate = 48000) {
    double re = 0, im = 0;
    for (size_t i = 0; i < mono.size(); ++i) {
        // Fades both ends so that a tone with a broken last cycle spreads less into other
        // frequencies. Its mean is 1, so the level needs no correction: a sine of 0.5 sums to a
        // quarter of the size, and the result is 0.5.
        const double window = 1 - std::cos(2 * std::numbers::pi * i / mono.size());
        re += window * mono[i] * std::cos(2 * std::numbers::pi * hertz * i / rate);
        im += window * mono[i] * std::sin(2 * std::numbers::pi * hertz * i / rate);
    }
    return 2 * std::hypot(re, im) / mono.size();
}

// Where the sound above 4 kHz rises most steeply within 30 ms of `near`, in seconds.
inline double StrokeNear(double near, const std::vector<float>& mono, int rate = 48000) {
    // At 48 kHz the window is 96 samples, or 2 ms, and the reach 1440.
    const int64_t window = rate / 500, reach = rate * 3 / 100, middle = int64_t(near * rate);
    std::vector<double> bright(2 * reach + 2 * window + 2);
    const int64_t first = middle - reach - window;
    double sum = 0;
    std::vector<double> energy(bright.size() + 1);
    for (size_t i = 0; i < bright.size(); ++i) {
        // Places outside the sound count as silence, so a stroke near either end can be asked for.
        const auto at = [&](int64_t k) { return k >= 0 && k < int64_t(mono.size()) ? double(mono[k]) : 0; };
        const int64_t k = first + int64_t(i);
        // A fourth difference is a steep high-pass: at 48 kHz it leaves 8 kHz as it is, takes 4
        // kHz to 0.07 and 400 Hz below 0.00001.
        const double edge = at(k) - 4 * at(k - 1) + 6 * at(k - 2) - 4 * at(k - 3) + at(k - 4);
        // A running sum, so the energy of a window is one subtraction.
        energy[i + 1] = sum += edge * edge;
    }
    double steepest = -1;
    int64_t best = middle;
    // Compares the window from i on with the one before it. The bounds keep both inside the sums,
    // and the place within the reach of the middle, give or take two samples.
    for (int64_t i = window; i + window < int64_t(energy.size()); ++i) {
        const double after = energy[i + window] - energy[i], before = energy[i] - energy[i - window];
        if (after - before > steepest) steepest = after - before, best = first + i;
    }
    return double(best) / rate;
}

}  // namespace engine::test_sounds
