// Fills the silences of one channel of a level file with the onsets of another that matters less.
#pragma once
#include "songs/levelbot/LevelBotGenerator.h"

namespace songs::LevelBot {

// Of all these the merge reads only the second and the fourth. Times are in seconds.
struct OnsetCombineSettings {
    float MinSilenceTimeToConsiderMerging = 0.1f;
    float MinTimeDistanceToHighPriorityNoteAfterMerge = 0.1f;
    float MaxHighPriorityNoteDuration = 3;
    static constexpr float MinNoteDuration = 0.2f;
    static constexpr float MinOverlapDurationPre = 0.7f, MinOverlapDurationPost = 0.7f;
    bool IsAlsoCombineBeatTracking = false;
    bool IsSyncNotePowerWithBeatPower = true;
    float MinValidBeatPowerDB = 20;

    bool operator==(const OnsetCombineSettings&) const = default;
    int GetHashCode() const;
};

// `main` gets copies; both lists are in the order of their times. The end of the song is asked of the generator, and
// NoteGeneratorException is thrown when it does not know.
class OnsetCombiner {
public:
    static constexpr int DrumMidi = 40;

    // A first onset that comes long enough before `main` is put in front, too.
    static void CombineWithLowerPriority(LevelBotGenerator& generator, Onsets& main, const Onsets* second,
                                         const OnsetCombineSettings& settings, int priority);
    // What it adds has the pitch DrumMidi.
    static void CombineDrumOrInstrusment(LevelBotGenerator& generator, Onsets& main, const Onsets* second,
                                         const OnsetCombineSettings& settings, int priority);

    static std::optional<size_t> GetNextIdxAfterTime(float startTime, const Onsets& notes, size_t firstIndex);
    static Onsets DeepCopyAllNoteData(const Onsets& notes);
};

}  // namespace songs::LevelBot
