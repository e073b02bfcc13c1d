// Changes the speed of one piece of stereo music and keeps its pitch, a hop at a time, for AudioScript. Making one
// begins its session, and letting it go ends it.
#pragma once
#include "engine/sound/Waveform.h"
#include "songs/Room.h"

namespace songs {

class TimeScaler {
public:
    static constexpr float Slowest = 0.25f, Fastest = 4;  // the scale is the speed

    static std::unique_ptr<TimeScaler> Make(WaveformPointer music, int hop);
    static WaveformPointer ResampleMulti(const WaveformPointer& music, int targetRate);

    virtual ~TimeScaler() = default;
    // Writes what becomes of the hop that begins at that frame, up to four hops of it, and gives the number of samples.
    // It neither waits nor allocates.
    virtual int Process(std::int64_t frame, std::span<float> out, float scale) = 0;
};

}  // namespace songs
