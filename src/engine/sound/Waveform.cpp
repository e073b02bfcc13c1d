/*
 * Keeps sound as 16-bit samples and finds where notes are struck. Float samples are converted by
 * Append first, so both constructors end in the same one, which runs FindAttacks once over the
 * stored samples. That measures the bright energy in each millisecond and marks where it jumps.
 * Copy goes back to floats and makes stereo of any number of channels, while Read hands out the
 * samples as they lie.
 */
#include "engine/sound/Waveform.h"

#include <numbers>

namespace engine {
namespace {

constexpr float loudest = 32767;

// Takes away what lies below a frequency, 12 dB an octave.
class HighPass {
public:
    HighPass(float hertz, float sharpness, int rate) {
        // The frequency has to stay below half the rate: at 8000, 6000 Hz is lowered to 3600.
        const float w = 2 * std::numbers::pi_v<float> * std::min(hertz / rate, 0.45f);
        const float alpha = std::sin(w) / (2 * sharpness), scale = 1 / (1 + alpha);
        b0 = (1 + std::cos(w)) / 2 * scale;
        a1 = -2 * std::cos(w) * scale;
        a2 = (1 - alpha) * scale;
    }
    float operator()(float x) {
        const float y = b0 * (x - 2 * x1 + x2) - a1 * y1 - a2 * y2;
        x2 = std::exchange(x1, x);
        y2 = std::exchange(y1, y);
        return y;
    }

private:
    float b0, a1, a2;
    float x1 = 0, x2 = 0, y1 = 0, y2 = 0;
};

// Energy above 6 kHz in each millisecond. Strokes stand out there and held notes don't, if the filter is steep.
std::vector<float> BrightEnergy(const int16_t* sample, int64_t frames, int channels, int rate, int64_t step) {
    HighPass first(6000, 0.54f, rate), second(6000, 1.31f, rate);
    std::vector<float> energy(frames / step);
    // For mono this is 0, so the one channel is added to itself and the sum has the same scale as
    // stereo.
    const int right = channels > 1;
    for (float& sum : energy) {
        for (int64_t i = 0; i < step; ++i, sample += channels) {
            const float bright = second(first(float(sample[0] + sample[right]) / loudest));
            sum += bright * bright;
        }
    }
    return energy;
}

std::vector<int64_t> FindAttacks(const int16_t* samples, int64_t frames, int channels, int rate) {
    constexpr int before = 10, apart = 30;  // milliseconds
    constexpr float louder = 2.7f;
    // 44100 gives 44 frames, slightly less than a millisecond. The least of 1 keeps rates below
    // 1000 from dividing by zero.
    const int64_t step = std::max(rate / 1000, 1);
    const auto energy = BrightEnergy(samples, frames, channels, rate, step);
    std::vector<int64_t> attacks;
    if (energy.size() < 2) return attacks;

    const float quiet = *std::max_element(energy.begin(), energy.end()) * 1e-5f;  // -50 dB
    int64_t next = 0;
    for (int64_t i = 0; i + 1 < int64_t(energy.size()); ++i) {
        if (i < next) continue;
        // Two steps are taken together, so a stroke that falls across their border still counts in
        // full. A steady energy e gives 2e here, which stays below 2.7e and is no attack.
        const float now = energy[i] + energy[i + 1];
        if (now <= quiet) continue;
        const auto first = energy.begin() + std::max<int64_t>(i - before, 0);
        // Nothing comes before the first step, so sound that is there from the start is an attack
        // at 0.
        const float loudest = i > 0 ? *std::max_element(first, energy.begin() + i) : 0;
        if (now <= louder * loudest) continue;
        attacks.push_back(i * step);
        next = i + apart;
    }
    return attacks;
}

}  // namespace

// Members are set in the order of their declaration: `frames` counts `all` before it is moved
// away, and the attacks are sought once `samples` holds it. An incomplete last frame isn't
// counted.
Waveform::Waveform(int rate, int channels, std::vector<int16_t> all)
    : rate(std::max(rate, 1)),
      channels(std::max(channels, 1)),
      frames(all.size() / this->channels),
      samples(std::move(all)),
      attacks(FindAttacks(samples.data(), frames, this->channels, this->rate)) {}

Waveform::Waveform(int rate, int channels, std::span<const float> all)
    : Waveform(rate, channels, [all] {
          std::vector<int16_t> samples;
          samples.reserve(all.size());
          Append(samples, all);
          return samples;
      }()) {}

void Waveform::Append(std::vector<int16_t>& samples, std::span<const float> more) {
    samples.resize(samples.size() + more.size());
    std::ranges::transform(more, samples.end() - more.size(), [](float sample) {
        // Infinite samples become 0 too, not the loudest level. The rest lies within -32767 and
        // 32767, so the cast can't overflow.
        return std::isfinite(sample) ? int16_t(std::lrint(std::clamp(sample, -1.f, 1.f) * loudest)) : int16_t(0);
    });
}

// Counts in samples, not frames, and checks no bounds: the caller must stay within Size().
void Waveform::Read(int64_t fromSample, std::span<float> into) const {
    const int16_t* from = samples.data() + fromSample;
    for (float& sample : into) sample = float(*from++) / loudest;
}

void Waveform::Copy(int64_t from, int count, bool loop, float* stereo) const {
    if (loop && frames > 0) {
        from %= frames;
        // The remainder keeps the sign of `from`: of 100 frames, -1 becomes 99. An empty sound
        // never gets here, as it would divide by zero, and is copied as silence below.
        if (from < 0) from += frames;
        while (count > 0) {
            const int part = int(std::min<int64_t>(count, frames - from));
            CopyPart(from, part, stereo);
            stereo += 2 * part;
            count -= part;
            from = 0;
        }
        return;
    }
    const int before = int(std::clamp<int64_t>(-from, 0, count));
    // For 64 frames from -10 of a sound with 40, `before` is 10 and `part` 40, which leaves 14
    // frames of silence at the end.
    const int part = int(std::clamp<int64_t>(frames - (from + before), 0, count - before));
    std::fill_n(stereo, 2 * before, 0.f);
    if (part > 0) CopyPart(from + before, part, stereo + 2 * before);
    std::fill_n(stereo + 2 * (before + part), 2 * (count - before - part), 0.f);
}

void Waveform::CopyPart(int64_t from, int count, float* stereo) const {
    if (channels == 2) return Read(2 * from, {stereo, size_t(2 * count)});
    const int16_t* read = samples.data() + from * channels;
    const int right = channels > 1;  // of more than two channels the first two are heard
    for (int i = 0; i < count; ++i, read += channels) {
        stereo[2 * i] = float(read[0]) / loudest;
        stereo[2 * i + 1] = float(read[right]) / loudest;
    }
}

}  // namespace engine
