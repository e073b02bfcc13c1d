// Hears how fast a piece of music goes, and where its strokes lie. It is made for a steady tempo, and the answer may be
// the half or the double of what a listener would count. A minute of sound takes some 0.15 s: use a worker.
#pragma once
#include "engine/sound/Waveform.h"

namespace engine {

struct Tempo {
    double beats = -1;  // in a minute, about 60 to 200; -1 when nothing is struck
    double stroke = 0;  // seconds until one of the places, half a beat apart, on which most strokes lie
};

Tempo EstimateTempo(const Waveform& sound);

}  // namespace engine
