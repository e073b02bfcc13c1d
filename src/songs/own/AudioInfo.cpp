/*
 * Measures the loudness of a sound along a grid of half beats and keeps the places where it rises.
 * TakeFormat and SetTempo must come first, since the grid rests on the tempo, the stroke and the
 * sample rate they store. GetSampleEvent then finds the start, moves it to the nearest stroke and
 * measures window after window, and GetPerfectPeakNote joins those that bring no rise. Indices
 * count the samples of all channels together, so times are got by dividing by rate times channels.
 */
#include "songs/own/AudioInfo.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/task/Worker.h"

namespace songs {

namespace {

constexpr float loudnessJump = 0.15f;
constexpr int leadSamples = 600;       // by which the first loud stroke is looked for too early
constexpr double leadSeconds = 0.005;  // by which the windows begin before the strokes

// An index outside the sound keeps its number and time, and has the value 0.
AudioInfo::SampleInfo SampleAt(const Waveform& data, int index, double sampleDuration) {
    float value = 0;
    if (index >= 0 && index < data.Size()) data.Read(index, {&value, 1});
    return {index, index * sampleDuration, value};
}

// Calls `visit` with one part after the other, for as long as it answers true.
template <class Visit>
void ForEachPart(const Waveform& data, int from, int to, Visit visit) {
    // Reading 4096 samples at a time spares a second copy of the whole music.
    std::array<float, 4096> buffer;
    for (; from < to; from += int(buffer.size())) {
        const auto part = std::span(buffer).first(std::min(buffer.size(), size_t(to - from)));
        data.Read(from, part);
        if (!visit(from, std::span<const float>(part))) return;
    }
}

}  // namespace

// ---- reading the clip

AudioInfo::AudioInfo(const std::string& path, const Asset<AudioClip>& clip) {
    TakeFormat(path, *clip);
    SetTempo(EstimateTempo(*Data));
}

Routine AudioInfo::Create(std::string path, Asset<AudioClip> clip) {
    co_await NextFrame();
    TakeFormat(path, *clip);
    // The worker holds its own pointer to the sound, and needs nothing of this object.
    SetTempo(co_await OnWorker([sound = Data] { return EstimateTempo(*sound); }));
}

void AudioInfo::TakeFormat(const std::string& path, const AudioClip& clip) {
    // A path without a slash is taken whole, because npos + 1 is 0.
    Name = path.substr(path.rfind('/') + 1);
    FilePath = path;
    Samples = SamplesEachChannel = clip.Frames();
    Channels = clip.Channels();
    Frequency = clip.Rate();
    SamplesPerSecond = float(Frequency);
    Duration = float(clip.Length());
    Data = clip.Wave();
}

// Folds once by two: 230 becomes 115, and 60 becomes 120. The windows go by the unrounded tempo:
// for 120.4, BPM is 120 but halfBeat is 30 / 120.4 = 0.2492 s, as a grid of exactly 120 would
// drift by a fifth of a second each minute. An estimate that rounds to 0 leaves halfBeat and
// StepSamples 0.
void AudioInfo::SetTempo(Tempo estimate) {
    const int whole = int(std::lround(estimate.beats));
    const double fold = whole > MAX_BPM_TO_GEN ? 0.5 : whole < MIN_BPM_TO_GEN ? 2 : 1;
    BPM = int(whole * fold);
    BPS = float(BPM) / 60;
    DurationBeat = BPM > 0 ? 60 / float(BPM) : 0;
    halfBeat = BPM > 0 ? 30 / (estimate.beats * fold) : 0;
    stroke = estimate.stroke;
    StepSamples = ToInt(halfBeat * SamplesPerSecond);
}

std::string AudioInfo::ToString() const {
    return Format("Channels: {0}, Samples: {1}, Frequency: {2}, Duration: {3}, BPM: {4}, FilePath: {5}", Channels,
                  Samples, Frequency, Duration, BPM, FilePath);
}

// ---- peaks

AudioInfo::Peaks AudioInfo::GetPerfectPeakNote(const Waveform& data, int channels, bool firstBPM, float minBeat) {
    Peaks peaks;
    for (const auto& window : GetSampleEvent(data, channels, firstBPM)) {
        // The first window has nothing to be merged into, so it always begins a peak.
        if (!peaks.empty() && CanCombinePeaks(data, window, minBeat))
            peaks.back().CombinePeak(window);
        else
            peaks.push_back(window);
    }
    return peaks;
}

AudioInfo::Peaks AudioInfo::GetSampleEvent(const Waveform& data, int channels, bool firstBPM) {
    Peaks windows;
    if (StepSamples <= 0 || channels <= 0) return windows;
    const double samplesPerSecond = double(SamplesPerSecond) * channels, sampleDuration = 1 / samplesPerSecond;
    // Empty sound makes `last` -1, and the loop below then never runs.
    const int firstSound = GetFirstWave(data, MIN_BEAT_LEVEL), last = int(data.Size()) - 1;
    // The 3000 segments of 30 samples cover about one second of stereo at 44.1 kHz. Without a jump
    // in them, GetFirstBPM falls back to the first loud sample.
    const int start =
        NearestStroke(firstBPM ? std::max(GetFirstBPM(data, 30, 3000) - leadSamples, 0) : firstSound, samplesPerSecond);
    TimeAppearFirstBPM = float(start * sampleDuration);
    TimeAppearFirstBeat = float(firstSound * sampleDuration);

    // Sound that comes well before the start gets one window of its own, however long it is.
    if (start - firstSound >= StepSamples) AddPeak(data, firstSound, start, sampleDuration, windows);
    // Each border is counted from the start: whole samples, added up, would lose a tenth of a second in 20 minutes.
    const auto border = [&](int number) { return start + ToInt(number * halfBeat * samplesPerSecond); };
    for (int number = 0; border(number) <= last; ++number)
        AddPeak(data, border(number), std::min(border(number + 1), last), sampleDuration, windows);
    return windows;
}

// Loudness may first jump anywhere in a beat, and windows that begin between the strokes would miss them all.
int AudioInfo::NearestStroke(int index, double samplesPerSecond) const {
    // With a stroke at 0.105 s and half beats of 0.25 s, windows may begin at 0.1, 0.35, 0.6; an
    // index at 0.46 s goes to 0.35. Rounding goes back by half a step at most, so one step added
    // is enough to get above zero.
    const double first = stroke - leadSeconds;
    const double seconds = first + std::round((index / samplesPerSecond - first) / halfBeat) * halfBeat;
    return ToInt((seconds < 0 ? seconds + halfBeat : seconds) * samplesPerSecond);
}

bool AudioInfo::AddPeak(const Waveform& data, int beginIndex, int endIndex, double sampleDuration, Peaks& result) {
    const int from = std::max(beginIndex, 0), to = std::min(endIndex, int(data.Size()));
    double sum = 0, squares = 0;
    ForEachPart(data, from, to, [&](int, std::span<const float> part) {
        for (const float sample : part) {
            sum += std::fabs(double(sample));
            squares += sample * sample;
        }
        return true;
    });
    // Catches the empty window as well, which would otherwise divide by zero below.
    if (!(sum > 0)) return false;
    // Every eighth window added gets hasChanceDual. They are counted before merging, so the peaks
    // that keep the mark need not be eight apart.
    result.push_back({.begin = SampleAt(data, beginIndex, sampleDuration),
                      .end = SampleAt(data, endIndex, sampleDuration),
                      .avgPeak = float(sum / (to - from)),
                      .volume = float(std::sqrt(squares / (to - from))),
                      .hasChanceDual = result.size() % 8 == 7});
    return true;
}

// Compares the quarter beat after the window's beginning with the one before it: 0.15 after 0.2 is
// merged, 0.3 after 0.1 begins a new peak, and so does equal loudness. With too little sound
// before it to compare, a window is merged.
bool AudioInfo::CanCombinePeaks(const Waveform& data, const PeakSampleInfo& peak, float minBeat) const {
    const int reach = StepSamples / 2, at = peak.begin.index;
    if (at < reach) return true;
    const float after = GetAvgValueBuffer(data, at, at + reach, 0);
    return after < minBeat || GetAvgValueBuffer(data, at - reach, at, 0) > after;
}

// Gives 0 for sound that is quiet throughout, just as for sound that is loud from its first
// sample.
int AudioInfo::GetFirstWave(const Waveform& data, float minBeat) {
    int first = 0;
    ForEachPart(data, 0, int(data.Size()), [&](int from, std::span<const float> part) {
        const auto loud = std::ranges::find_if(part, [minBeat](float sample) { return std::abs(sample) >= minBeat; });
        if (loud == part.end()) return true;
        first = from + int(loud - part.begin());
        return false;
    });
    return first;
}

int AudioInfo::GetFirstBPM(const Waveform& data, int sampleEachSegment, int segmentCount) {
    const int first = GetFirstWave(data, MIN_BEAT_LEVEL), size = int(data.Size());
    if (size == 0 || sampleEachSegment <= 0) return first;
    float before = float(SampleAt(data, first, 0).waveValue);
    // Each segment is compared with the one just before, not with the beginning: a mean that goes
    // from 0.1 to 0.3 is a jump, while a slow swell from 0.1 to 0.5 in small steps is none.
    for (int at = first; segmentCount > 0 && at < size; --segmentCount, at += sampleEachSegment) {
        const float level = GetAvgValueBuffer(data, at, std::min(at + sampleEachSegment, size), 0);
        if (level - std::exchange(before, level) > loudnessJump) return at;
    }
    return first;
}

float AudioInfo::GetAvgValueBuffer(const Waveform& data, int from, int to, float minValue) {
    // A range that touches the end of the sound counts as silent, too.
    if (from < 0 || to >= int(data.Size())) return 0;
    double sum = 0;
    int count = 0;
    ForEachPart(data, from, to, [&](int, std::span<const float> part) {
        for (const float sample : part) {
            const double level = std::fabs(double(sample));
            if (level >= minValue) sum += level, ++count;
        }
        return true;
    });
    return count > 0 ? float(sum / count) : 0;
}

// The beginning, the volume and hasChanceDual stay those of the first window, so GetDuration spans
// all that were merged while avgPeak tells of the last one only.
void AudioInfo::PeakSampleInfo::CombinePeak(const PeakSampleInfo& other) {
    end = other.end;
    min = other.min;
    max = other.max;
    avgPeak = other.avgPeak;
    avgRange = other.avgRange;
}

void AudioInfo::PeakSampleInfo::Calculate(const Waveform& data, double sampleDuration) {
    const int from = std::max(begin.index, 0), to = std::min(end.index, int(data.Size()));
    // An empty range has no lowest or highest sample to point at, so min and max stay unset.
    if (from >= to) return;
    std::vector<float> samples(to - from);
    data.Read(from, samples);
    const auto [lowest, highest] = std::ranges::minmax_element(samples);
    min = SampleAt(data, from + int(lowest - samples.begin()), sampleDuration);
    max = SampleAt(data, from + int(highest - samples.begin()), sampleDuration);
    avgRange = *highest - *lowest;
}

std::string AudioInfo::PeakSampleInfo::ToString() const {
    return Format("{0} to {1}: avgPeak {2}, avgRange {3}, volume {4}", begin.timeAppear, end.timeAppear, avgPeak,
                  avgRange, volume);
}

}  // namespace songs
