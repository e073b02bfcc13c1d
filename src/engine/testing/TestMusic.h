// Music of an exact tempo, and sounds as the files that a player has.
#pragma once
#include <string>

#include "engine/testing/TestSounds.h"

namespace engine::test_sounds {

// From 0.5 s on: bass drum and snare on the beats in turn, a hi-hat between them. Stereo.
Piece DrumPattern(double beatsPerMinute, double seconds, int rate = 44100);

std::string SoundFileOf(const Waveform& sound, int format);  // one of libsndfile
std::string Mp3File(const Waveform& sound);                  // at least 1 MB for each 30 s

}  // namespace engine::test_sounds
