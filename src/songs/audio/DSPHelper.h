// How loud sounds are, so that effects can follow the music. Levels are decibels below full scale; silence is minus
// infinity. Without anything to measure the answer is not a number, with a line in the log.
// Measuring reads all samples that it is about: do it once, and keep the result.
#pragma once
#include "engine/sound/AudioClip.h"
#include "songs/Room.h"

namespace songs {

class DSPHelper {
public:
    // Of all channels, between two seconds that are kept within the clip.
    static float CalculateAverageDB(const Asset<AudioClip>& clip, float startTime, float endTime);
    static float CalculateAverageDB(const Asset<AudioClip>& clip);
    // The gain that brings a sound from one level to the other.
    static float CalculateVolumeAdjustment(float sourceDB, float targetDB);

    // A loudness of the game's own, by fixed weights: good for comparing clips, and not that of a standard meter.
    static double CalculateLUFS(const Asset<AudioClip>& clip);
    static float CalculateGainToMatchLUFS(double lufs1, double lufs2);  // from the second to the first
    // A copy at that loudness. Silence stays silence; none for no clip.
    static Asset<AudioClip> AdjustAudioClipLUFS(const Asset<AudioClip>& originalClip, double targetLUFS);
};

}  // namespace songs
