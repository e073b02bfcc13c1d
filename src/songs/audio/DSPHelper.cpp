#include "songs/audio/DSPHelper.h"

#include <numeric>

namespace songs {

namespace {

float Unknown(const char* why) {
    Log::Error(std::string("[DSHelper] ") + why);
    return std::numeric_limits<float>::quiet_NaN();
}

}  // namespace

float DSPHelper::CalculateAverageDB(const Asset<AudioClip>& clip, float startTime, float endTime) {
    if (!clip) return Unknown("AudioClip is null!");
    const auto length = static_cast<float>(clip->Length());
    const float start = std::clamp(startTime, 0.0f, length);
    const float end = std::clamp(endTime, 0.0f, length);
    if (!(start < end)) return Unknown("Invalid time range. Start time must be less than end time.");
    const auto frame = [&](float time) {
        return std::clamp(ToInt(std::floor(time * static_cast<float>(clip->Rate()))), 0, clip->Frames());
    };
    const int first = frame(start);
    const int count = frame(end) - first;
    if (count < 1) return Unknown("No samples found in the specified range.");
    std::vector<float> samples(static_cast<std::size_t>(count) * static_cast<std::size_t>(clip->Channels()));
    if (!clip->Read(samples, first)) return Unknown("Failed to get data from AudioClip.");
    const float squares = std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0f);
    return 20 * std::log10(std::sqrt(squares / static_cast<float>(samples.size())));
}

}  // namespace songs
