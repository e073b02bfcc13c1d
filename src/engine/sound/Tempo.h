// Hears how fast a piece of music goes. It is made for a steady tempo, and the answer may be the half or the double of
// what a listener would count. A minute of sound takes some 0.15 s: use a worker.
#pragma once
#include "engine/sound/Waveform.h"

namespace engine {

// Whole beats in a minute, 60 to 200; -1 when nothing is struck in it.
int EstimateTempo(const Waveform& sound);

}  // namespace engine
