#include "songs/own/AudioInfo.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/sound/Tempo.h"
#include "engine/task/Worker.h"

namespace songs {

namespace {

constexpr float loudnessJump = 0.15f;
constexpr int leadSamples = 600;  // by which the grid lies before the strokes

struct SampleCopies {
    std::vector<float> interleaved;
    std::vector<std::vector<float>> channels;  // still silent
};

std::unique_ptr<SampleCopies> CopySamples(const Waveform& sound) {
    auto copies = std::make_unique<SampleCopies>();
    copies->interleaved.resize(sound.Size());
    sound.Read(0, copies->interleaved);
    for (int channel = 0; channel < sound.Channels(); ++channel) copies->channels.emplace_back(sound.Frames());
    return copies;
}

AudioInfo::SampleInfo SampleAt(AudioInfo::Interleaved data, int index, double sampleDuration) {
    return {index, index * sampleDuration, index >= 0 && index < int(data.size()) ? data[index] : 0};
}

}  // namespace

// ---- reading the clip

AudioInfo::AudioInfo(const std::string& path, const Asset<AudioClip>& clip) {
    TakeFormat(path, *clip);
    SetTempo(EstimateTempo(*clip->Wave()));
    if (StepSamples <= 0) return;
    const auto copies = CopySamples(*clip->Wave());
    Data = std::move(copies->interleaved);
    ChannelsData = std::move(copies->channels);
    CopyToChannels(0, Samples);
}

Routine AudioInfo::Create(std::string path, Asset<AudioClip> clip) {
    co_await NextFrame();
    TakeFormat(path, *clip);
    const auto sound = clip->Wave();
    SetTempo(co_await OnWorker([sound] { return EstimateTempo(*sound); }));
    if (StepSamples <= 0) co_return;
    // Merely to touch so much new memory takes several frames.
    const auto copies = co_await OnWorker([sound] { return CopySamples(*sound); });
    Data = std::move(copies->interleaved);
    ChannelsData = std::move(copies->channels);

    constexpr int framesAtOnce = 16384;
    double began = Time::Real();
    for (int frame = 0; frame < Samples; frame += framesAtOnce) {
        CopyToChannels(frame, std::min(frame + framesAtOnce, Samples));
        if (Time::Real() - began <= 1 / 60.) continue;
        co_await NextFrame();
        began = Time::Real();
    }
}

void AudioInfo::TakeFormat(const std::string& path, const AudioClip& clip) {
    Name = path.substr(path.rfind('/') + 1);
    FilePath = path;
    Samples = SamplesEachChannel = clip.Frames();
    Channels = clip.Channels();
    Frequency = clip.Rate();
    SamplesPerSecond = float(Frequency);
    Duration = float(clip.Length());
}

void AudioInfo::SetTempo(int estimate) {
    BPM = estimate > MAX_BPM_TO_GEN ? estimate / 2 : estimate < MIN_BPM_TO_GEN ? estimate * 2 : estimate;
    BPS = float(BPM) / 60;
    DurationBeat = BPM > 0 ? 60 / float(BPM) : 0;
    StepSamples = ToInt(DurationBeat * 0.5f * SamplesPerSecond);
}

void AudioInfo::CopyToChannels(int fromFrame, int toFrame) {
    for (int channel = 0; channel < Channels; ++channel) {
        const float* from = Data.data() + channel;
        float* to = ChannelsData[channel].data();
        for (int frame = fromFrame; frame < toFrame; ++frame) to[frame] = from[frame * Channels];
    }
}

std::string AudioInfo::ToString() const {
    return Format("Channels: {0}, Samples: {1}, Frequency: {2}, Duration: {3}, BPM: {4}, FilePath: {5}", Channels,
                  Samples, Frequency, Duration, BPM, FilePath);
}

// ---- peaks

AudioInfo::Peaks AudioInfo::GetPerfectPeakNote(Interleaved data, int channels, bool firstBPM, float minBeat) {
    Peaks peaks;
    for (const auto& window : GetSampleEvent(data, channels, firstBPM)) {
        if (!peaks.empty() && CanCombinePeaks(data, window, minBeat))
            peaks.back().CombinePeak(window);
        else
            peaks.push_back(window);
    }
    return peaks;
}

AudioInfo::Peaks AudioInfo::GetSampleEvent(Interleaved data, int channels, bool firstBPM) {
    Peaks windows;
    const int width = StepSamples * channels, last = int(data.size()) - 1;
    if (width <= 0) return windows;
    const double sampleDuration = 1 / (double(SamplesPerSecond) * channels);
    const int firstSound = GetFirstWave(data, MIN_BEAT_LEVEL);
    const int start = firstBPM ? std::max(GetFirstBPM(data, 30, 3000) - leadSamples, 0) : firstSound;
    TimeAppearFirstBPM = float(start * sampleDuration);
    TimeAppearFirstBeat = float(firstSound * sampleDuration);

    if (start - firstSound >= StepSamples) AddPeak(data, firstSound, start, sampleDuration, windows);
    for (int begin = start; begin <= last; begin += width)
        AddPeak(data, begin, std::min(begin + width, last), sampleDuration, windows);
    return windows;
}

bool AudioInfo::AddPeak(Interleaved data, int beginIndex, int endIndex, double sampleDuration, Peaks& result) {
    const int from = std::max(beginIndex, 0), to = std::min(endIndex, int(data.size()));
    const float* samples = data.data();
    double sum = 0, squares = 0;
    for (int i = from; i < to; ++i) {
        sum += std::fabs(double(samples[i]));
        squares += samples[i] * samples[i];
    }
    if (!(sum > 0)) return false;
    result.push_back({.begin = SampleAt(data, beginIndex, sampleDuration),
                      .end = SampleAt(data, endIndex, sampleDuration),
                      .avgPeak = float(sum / (to - from)),
                      .volume = float(std::sqrt(squares / (to - from))),
                      .hasChanceDual = result.size() % 8 == 7});
    return true;
}

bool AudioInfo::CanCombinePeaks(Interleaved data, const PeakSampleInfo& peak, float minBeat) const {
    const int reach = StepSamples / 2, at = peak.begin.index;
    if (at < reach) return true;
    const float after = GetAvgValueBuffer(data, at, at + reach, 0);
    return after < minBeat || GetAvgValueBuffer(data, at - reach, at, 0) > after;
}

int AudioInfo::GetFirstWave(Interleaved data, float minBeat) {
    const auto loud = std::ranges::find_if(data, [minBeat](float sample) { return std::abs(sample) >= minBeat; });
    return loud == data.end() ? 0 : int(loud - data.begin());
}

int AudioInfo::GetFirstBPM(Interleaved data, int sampleEachSegment, int segmentCount) {
    const int first = GetFirstWave(data, MIN_BEAT_LEVEL), size = int(data.size());
    if (data.empty() || sampleEachSegment <= 0) return first;
    float before = data[first];
    for (int at = first; segmentCount > 0 && at < size; --segmentCount, at += sampleEachSegment) {
        const auto segment = data.subspan(at, std::min(sampleEachSegment, size - at));
        float level = 0;
        for (const float sample : segment) level += std::abs(sample);
        level /= float(segment.size());
        if (level - std::exchange(before, level) > loudnessJump) return at;
    }
    return first;
}

float AudioInfo::GetAvgValueBuffer(Interleaved data, int from, int to, float minValue) {
    if (from < 0 || to >= int(data.size())) return 0;
    const float* samples = data.data();
    double sum = 0;
    int count = 0;
    for (int i = from; i < to; ++i) {
        const double level = std::fabs(double(samples[i]));
        if (level >= minValue) sum += level, ++count;
    }
    return count > 0 ? float(sum / count) : 0;
}

void AudioInfo::PeakSampleInfo::CombinePeak(const PeakSampleInfo& other) {
    end = other.end;
    min = other.min;
    max = other.max;
    avgPeak = other.avgPeak;
    avgRange = other.avgRange;
}

void AudioInfo::PeakSampleInfo::Calculate(Interleaved data, double sampleDuration) {
    const int from = std::max(begin.index, 0), to = std::min(end.index, int(data.size()));
    if (from >= to) return;
    const auto [lowest, highest] = std::minmax_element(data.begin() + from, data.begin() + to);
    min = SampleAt(data, int(lowest - data.begin()), sampleDuration);
    max = SampleAt(data, int(highest - data.begin()), sampleDuration);
    avgRange = *highest - *lowest;
}

std::string AudioInfo::PeakSampleInfo::ToString() const {
    return Format("{0} to {1}: avgPeak {2}, avgRange {3}, volume {4}", begin.timeAppear, end.timeAppear, avgPeak,
                  avgRange, volume);
}

}  // namespace songs
