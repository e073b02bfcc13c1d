// Finds where the notes of a player's own music lie. From its first loud stroke on, the music is cut into windows of
// half a beat; a window at whose beginning it grows no louder is merged into the one before. What is left are the
// "peaks", and each becomes a note. The grid is rigid: it fits music of a steady tempo, and follows no other.
//
//     co_await info.Create(path, clip);
//     const auto peaks = info.GeneratePeaks(info.Data, info.Channels, true);
//
// It holds two copies of the music as floats, 170 MB for four minutes: let it go soon.
#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/task/Routine.h"
#include "songs/Room.h"

namespace songs {

class AudioInfo : public Tracked {
public:
    static constexpr float MIN_BEAT_LEVEL = 0.05f;  // from here on a sample counts as sound
    static constexpr int MAX_BPM_TO_GEN = 200;
    static constexpr int MIN_BPM_TO_GEN = 80;

    using Interleaved = std::span<const float>;

    struct SampleInfo {
        int index = 0;  // among the samples of all channels
        double timeAppear = 0;
        double waveValue = 0;
    };
    struct PeakSampleInfo {
        SampleInfo begin, end;
        std::optional<SampleInfo> min, max;  // these two and avgRange only after Calculate
        float avgPeak = 0;                   // mean of the absolute samples
        float avgRange = 0;
        float volume = 0;  // root mean square
        bool hasChanceDual = false;

        double GetDuration() const { return end.timeAppear - begin.timeAppear; }
        void CombinePeak(const PeakSampleInfo& other);
        void Calculate(Interleaved data, double sampleDuration);
        std::string ToString() const;
    };
    using Peaks = std::vector<PeakSampleInfo>;

    AudioInfo() = default;
    AudioInfo(const std::string& path, const Asset<AudioClip>& clip);  // as Create, at once
    // Music without a tempo leaves ChannelsData empty.
    Routine Create(std::string path, Asset<AudioClip> clip);

    Peaks GeneratePeaks(Interleaved data, int channels, bool findFirstBPM) {
        return GetPerfectPeakNote(data, channels, findFirstBPM, 0);
    }
    Peaks GetPerfectPeakNote(Interleaved data, int channels, bool firstBPM, float minBeat);
    Peaks GetSampleEvent(Interleaved data, int channels, bool firstBPM);  // the windows, unmerged
    bool CanCombinePeaks(Interleaved data, const PeakSampleInfo& peak, float minBeat) const;
    // False for a window that is empty or silent.
    static bool AddPeak(Interleaved data, int beginIndex, int endIndex, double sampleDuration, Peaks& result);
    static int GetFirstWave(Interleaved data, float minBeat);
    static int GetFirstBPM(Interleaved data, int sampleEachSegment,
                           int segmentCount);  // where the loudness first jumps
    static float GetAvgValueBuffer(Interleaved data, int from, int to, float minValue);
    // Sets BPM, folded between its two limits, and what follows from it.
    void SetTempo(int estimate);
    std::string ToString() const;

    std::string Name, FilePath;
    int BPM = 0;
    float Duration = 0;
    int Frequency = 0;
    int Channels = 0;
    int Samples = 0;  // of one channel
    int SamplesEachChannel = 0;
    float SamplesPerSecond = 0;
    float BPS = 0;
    float DurationBeat = 0;
    int StepSamples = 0;            // frames of half a beat
    float TimeAppearFirstBPM = 0;   // seconds until the first window
    float TimeAppearFirstBeat = 0;  // and until the first loud sample
    std::vector<std::vector<float>> ChannelsData;
    std::vector<float> Data;

private:
    void TakeFormat(const std::string& path, const AudioClip& clip);
    void CopyToChannels(int fromFrame, int toFrame);
};

}  // namespace songs
