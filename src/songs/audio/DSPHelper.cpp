/*
 * Turns samples into decibels, and differences of decibels into gains. Average levels come from
 * the mean square over frames and channels; the loudness first mixes stereo to one channel and
 * weighs the samples. Failures become NaN, which runs on through the arithmetic until
 * AdjustAudioClipLUFS tests the gain.
 */
#include "songs/audio/DSPHelper.h"

#include <numeric>

#include "engine/base/Format.h"

namespace songs {

namespace {

float Unknown(const char* why) {
    Log::Error(std::string("[DSHelper] ") + why);
    return std::numeric_limits<float>::quiet_NaN();
}

// In blocks: a song has millions of samples, more than a float can add up.
float LevelOfFrames(const AudioClip& clip, int first, int count) {
    constexpr int Block = 4096;
    if (count < 1) return Unknown("No samples found in the specified range.");
    std::vector<float> samples;
    double squares = 0;
    for (int done = 0; done < count; done += Block) {
        // The size of the buffer sets how much Read fetches, so the last block is cut to what
        // remains: 10000 frames are read as 4096, 4096 and 1808.
        samples.resize(static_cast<std::size_t>(std::min(Block, count - done) * clip.Channels()));
        if (!clip.Read(samples, first + done)) return Unknown("Failed to get data from AudioClip.");
        // Adds up in float within a block, and in double from block to block.
        squares += std::transform_reduce(samples.begin(), samples.end(), samples.begin(), 0.0f);
    }
    // Samples at half of full scale have a mean square of 0.25, which gives -6.02 dB.
    return static_cast<float>(10 * std::log10(squares / count / clip.Channels()));
}

std::vector<float> AllSamplesOf(const AudioClip& clip) {
    std::vector<float> samples(static_cast<std::size_t>(clip.Frames()) * static_cast<std::size_t>(clip.Channels()));
    // An empty result stands for a failed read, and CalculateLUFS tests for that.
    if (!clip.Read(samples, 0)) samples.clear();
    return samples;
}

}  // namespace

float DSPHelper::CalculateAverageDB(const Asset<AudioClip>& clip, float startTime, float endTime) {
    if (!clip) return Unknown("AudioClip is null!");
    const auto length = static_cast<float>(clip->Length());
    const float start = std::clamp(startTime, 0.0f, length);
    const float end = std::clamp(endTime, 0.0f, length);
    if (!(start < end)) return Unknown("Invalid time range. Start time must be less than end time.");
    // The first frame counts and the last does not: seconds 1 to 2 at a rate of 8000 are frames
    // 8000 to 15999. Times within the same frame leave a count of 0, which LevelOfFrames answers
    // with NaN.
    const auto frame = [&](float time) {
        return std::clamp(ToInt(std::floor(time * static_cast<float>(clip->Rate()))), 0, clip->Frames());
    };
    return LevelOfFrames(*clip, frame(start), frame(end) - frame(start));
}

float DSPHelper::CalculateAverageDB(const Asset<AudioClip>& clip) {
    return clip ? LevelOfFrames(*clip, 0, clip->Frames()) : Unknown("AudioClip is null!");
}

float DSPHelper::CalculateVolumeAdjustment(float sourceDB, float targetDB) {
    // Divided by 20 and not 10, because the gain multiplies amplitudes and not their squares: from
    // -20 to -26 dB it is about 0.501.
    return std::pow(10.f, (targetDB - sourceDB) / 20);
}

// The wanted loudness comes first here, while CalculateVolumeAdjustment takes it last.
float DSPHelper::CalculateGainToMatchLUFS(double lufs1, double lufs2) {
    return std::pow(10.f, static_cast<float>((lufs1 - lufs2) / 20));
}

double DSPHelper::CalculateLUFS(const Asset<AudioClip>& clip) {
    static constexpr float K_WEIGHTING_FILTER[] = {0, 0.1f, 0.2f, 0.3f, 0.4f};
    if (!clip) return Unknown("AudioClip is null!");
    const auto samples = AllSamplesOf(*clip);
    if (samples.empty()) return Unknown("Failed to get data from AudioClip.");
    const bool isStereo = clip->Channels() == 2;
    const std::size_t count = samples.size() / (isStereo ? 2 : 1);
    double squares = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const float sample = isStereo ? (samples[2 * i] + samples[2 * i + 1]) * 0.5f : samples[i];
        // The five weights repeat along the samples. Their squares average 0.06, so a steady
        // full-scale square wave comes out near -12.2.
        const double weighted = sample * K_WEIGHTING_FILTER[i % std::size(K_WEIGHTING_FILTER)];
        squares += weighted * weighted;
    }
    const double loudness = 10 * std::log10(squares / static_cast<double>(count));
    Log::Info(Format("[DSHelper] LUFS value from {0}: {1}", clip->Name(), loudness));
    return loudness;
}

Asset<AudioClip> DSPHelper::AdjustAudioClipLUFS(const Asset<AudioClip>& originalClip, double targetLUFS) {
    // Measured before the test for null, so that a missing clip leaves its line in the log.
    const float gain = CalculateGainToMatchLUFS(targetLUFS, CalculateLUFS(originalClip));
    if (!originalClip) return nullptr;
    auto samples = AllSamplesOf(*originalClip);
    // Silence measures minus infinity, which makes the gain infinite, and zero times infinity
    // would fill the copy with NaN. Such samples are left as they are.
    if (std::isfinite(gain))
        for (float& sample : samples) sample *= gain;
    return AudioClip::FromSamples(originalClip->Name() + " AdjustedClip", samples, originalClip->Channels(),
                                  originalClip->Rate());
}

}  // namespace songs
