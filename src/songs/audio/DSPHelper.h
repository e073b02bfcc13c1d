// How loud sounds are, so that effects can follow the music.
// Stub: it measures stretches of a sound; gains and whole sounds come later.
#pragma once
#include "engine/sound/AudioClip.h"
#include "songs/Room.h"

namespace songs {

class DSPHelper {
public:
    // Decibels below full scale, of all channels between two seconds; silence is minus infinity. Without anything to
    // measure it is not a number, with a line in the log.
    static float CalculateAverageDB(const Asset<AudioClip>& clip, float startTime, float endTime);
};

}  // namespace songs
