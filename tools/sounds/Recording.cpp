/*
 * Measures, levels, limits, fades and stores interleaved stereo samples. EvenOut takes one
 * loudness figure, applies one gain to the whole sound and then limits the peaks which that gain
 * raised. It changes the recording in place, as does FadeOut, while EndOfSound and the writers
 * only read it. Both writers fill a file beside the target and rename it once it is complete.
 */
#include "Recording.h"

#include <ebur128.h>
#include <sndfile.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>
#include <stdexcept>

namespace sounds {
namespace {

double Loudness(const Recording& recording) {
    struct Free {
        // The library takes the address of a pointer to clear it; here that is only this call's
        // copy.
        void operator()(ebur128_state* state) const { ebur128_destroy(&state); }
    };
    const std::unique_ptr<ebur128_state, Free> state(
        ebur128_init(2, Rate, EBUR128_MODE_I | EBUR128_MODE_M | EBUR128_MODE_HISTOGRAM));
    if (!state) throw std::runtime_error("loudness can't be measured");

    // A moment is 0.4 s: shorter sounds are measured with silence behind them.
    std::vector<float> samples = recording.samples;
    // Counted in floats, so 48000 of them are 24000 frames or 0.5 s, enough for one full moment.
    samples.resize(std::max(samples.size(), size_t(Rate)));
    double loudest = -HUGE_VAL;
    // Steps of 2400 frames, 50 ms, make the moments overlap, so a short peak in loudness isn't
    // missed between two readings.
    for (size_t frame = 0; frame < samples.size() / 2; frame += Rate / 20) {
        const size_t frames = std::min(size_t(Rate / 20), samples.size() / 2 - frame);
        ebur128_add_frames_float(state.get(), &samples[frame * 2], frames);
        double moment = 0;
        if (ebur128_loudness_momentary(state.get(), &moment) == EBUR128_SUCCESS) loudest = std::max(loudest, moment);
    }
    double whole = -HUGE_VAL;
    ebur128_loudness_global(state.get(), &whole);
    // The whole can be minus infinity even for a longer sound, when all of it lies under the
    // measure's gate. Pure silence leaves both infinite, which EvenOut checks for.
    return recording.Seconds() < 3 || !std::isfinite(whole) ? loudest : whole;
}

// Looks 5 ms ahead: the gain goes down before a peak comes and returns after it.
void Limit(Recording& recording, float ceiling) {
    const size_t frames = recording.Frames(), window = Rate / 200;
    // Gains are stored 240 frames late, so lowest[j] covers frames j - 240 to j. The padding of 1
    // lets both ends be read without bounds checks.
    std::vector<float> wanted(frames + 2 * window, 1.0f), lowest(frames + window, 1.0f);
    for (size_t i = 0; i < frames; ++i) {
        const float peak = std::max(std::abs(recording.samples[2 * i]), std::abs(recording.samples[2 * i + 1]));
        if (peak > ceiling) wanted[i + window] = ceiling / peak;
    }
    std::deque<size_t> smallest;  // their gains rise
    for (size_t i = 0; i < wanted.size(); ++i) {
        while (!smallest.empty() && wanted[smallest.back()] >= wanted[i]) smallest.pop_back();
        smallest.push_back(i);
        // One removal is enough, as the range moves by one index a step.
        if (smallest.front() + window < i) smallest.pop_front();
        if (i >= window) lowest[i - window] = wanted[smallest.front()];
    }
    double sum = 0;
    for (size_t i = 0; i < window; ++i) sum += lowest[i];
    for (size_t i = 0; i < frames; ++i) {
        // The mean now spans lowest[i + 1] to lowest[i + window], and each of these covers frame
        // i, so the gain is never above what that frame wants, rounding aside. A lone peak wanting
        // 0.5 draws the gain down in a straight line over 240 frames and lets it back up over as
        // many.
        sum += lowest[i + window] - lowest[i];
        const float gain = float(sum / double(window));
        recording.samples[2 * i] *= gain;
        recording.samples[2 * i + 1] *= gain;
    }
}

}  // namespace

void EvenOut(Recording& recording, double loudness) {
    const double measured = Loudness(recording);
    // Silence has no finite loudness and stays as it is, for the gain would be infinite.
    if (!std::isfinite(measured)) return;
    const float gain = float(std::pow(10, (loudness - measured) / 20));
    for (float& sample : recording.samples) sample *= gain;
    // Must follow the gain, which may lift peaks over the ceiling of about 0.841. Limiting can
    // leave the result a little quieter than asked.
    Limit(recording, float(std::pow(10, -1.5 / 20)));
}

void FadeOut(Recording& recording, double seconds) {
    const size_t frames = std::min(recording.Frames(), size_t(seconds * Rate)), first = recording.Frames() - frames;
    for (size_t i = 0; i < frames; ++i) {
        // With i + 1 the last frame gets exactly the end of the curve, a gain of 0. A fade longer
        // than the sound covers all of it.
        const float gain = float(0.5 + 0.5 * std::cos(M_PI * double(i + 1) / double(frames)));
        recording.samples[2 * (first + i)] *= gain;
        recording.samples[2 * (first + i) + 1] *= gain;
    }
}

double EndOfSound(const Recording& recording) {
    constexpr float silence = 0.00178f;  // -55 dB
    size_t last = recording.samples.size();
    while (last > 0 && std::abs(recording.samples[last - 1]) < silence) --last;
    // Either channel can end the search; 96000 floats left give 1 s, and silence throughout gives
    // 0.
    return double(last) / 2 / Rate;
}

void WriteOgg(const std::string& path, const Recording& recording) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    // In the same folder, so the rename stays within one file system; the process number keeps two
    // running programs apart.
    const std::string half = path + "." + std::to_string(getpid());
    SF_INFO info{};
    info.samplerate = Rate;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open(half.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    double quality = 0.4;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // A minute in one call would bring the library down.
    bool whole = true;
    for (size_t frame = 0; frame < recording.Frames(); frame += 4096) {
        const auto frames = sf_count_t(std::min(size_t(4096), recording.Frames() - frame));
        whole = whole && sf_writef_float(file, &recording.samples[frame * 2], frames) == frames;
    }
    // Closing comes first in the condition so that it happens even after a failed write.
    whole = sf_close(file) == 0 && whole;
    if (!whole) {
        std::filesystem::remove(half);
        throw std::runtime_error(path + ": can't be written");
    }
    std::filesystem::rename(half, path);
}

void WriteFile(const std::string& path, const std::string& bytes) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    const std::string half = path + "." + std::to_string(getpid());
    std::ofstream file(half, std::ios::binary);
    file.write(bytes.data(), std::streamsize(bytes.size()));
    file.close();
    // One check covers opening, writing and the flush on closing, since a stream keeps its
    // failure.
    if (!file) throw std::runtime_error(path + ": can't be written");
    std::filesystem::rename(half, path);
}

std::string ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path + ": can't be read");
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

}  // namespace sounds
