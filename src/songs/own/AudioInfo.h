// Finds where the notes of a player's own music lie. From its first loud stroke on, the music is cut into windows of
// half a beat; a window at whose beginning it grows no louder is merged into the one before. What is left are the
// "peaks", and each becomes a note. The grid is rigid: it fits music of a steady tempo, and follows no other.
//
//     co_await info.Create(path, clip);
//     const auto peaks = info.GeneratePeaks(*info.Data, info.Channels, true);
//
// Long music takes a tenth of a second to go through: a worker may do it, with a copy of the whole record.
#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/sound/Tempo.h"
#include "engine/task/Routine.h"
#include "songs/Room.h"

namespace songs {

class AudioInfo : public Tracked {
public:
    static constexpr float MIN_BEAT_LEVEL = 0.05f;  // from here on a sample counts as sound
    static constexpr int MAX_BPM_TO_GEN = 200;
    static constexpr int MIN_BPM_TO_GEN = 80;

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
        void Calculate(const Waveform& data, double sampleDuration);
        std::string ToString() const;
    };
    using Peaks = std::vector<PeakSampleInfo>;

    AudioInfo() = default;
    AudioInfo(const std::string& path, const Asset<AudioClip>& clip);  // as Create, at once
    // Music without a tempo leaves StepSamples 0, and has no peaks.
    Routine Create(std::string path, Asset<AudioClip> clip);

    Peaks GeneratePeaks(const Waveform& data, int channels, bool findFirstBPM) {
        return GetPerfectPeakNote(data, channels, findFirstBPM, 0);
    }
    Peaks GetPerfectPeakNote(const Waveform& data, int channels, bool firstBPM, float minBeat);
    Peaks GetSampleEvent(const Waveform& data, int channels, bool firstBPM);  // the windows, unmerged
    bool CanCombinePeaks(const Waveform& data, const PeakSampleInfo& peak, float minBeat) const;
    // False for a window that is empty or silent.
    static bool AddPeak(const Waveform& data, int beginIndex, int endIndex, double sampleDuration, Peaks& result);
    static int GetFirstWave(const Waveform& data, float minBeat);
    static int GetFirstBPM(const Waveform& data, int sampleEachSegment,
                           int segmentCount);  // where the loudness first jumps
    static float GetAvgValueBuffer(const Waveform& data, int from, int to, float minValue);
    // Sets BPM, folded between its two limits, and what follows from it. Only the windows have the exact tempo.
    void SetTempo(Tempo estimate);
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
    WaveformPointer Data;           // the clip's own

private:
    void TakeFormat(const std::string& path, const AudioClip& clip);
    int NearestStroke(int index, double samplesPerSecond) const;

    double halfBeat = 0;  // in seconds
    double stroke = 0;    // when one of the strokes comes
};

}  // namespace songs
