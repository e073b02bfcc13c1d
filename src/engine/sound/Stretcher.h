// Plays a waveform faster or slower with its pitch kept: lays out pieces of it at their own speed, each
// where it fits best to the one before, and fades from one to the next. A struck note always begins
// exactly when it's due, for the tiles wait for nobody. At speed 1 the samples pass unchanged.
// Used by the sound thread: nothing here allocates after the constructor.
#pragma once
#include "engine/sound/Waveform.h"

namespace engine {

class Stretcher {
public:
    Stretcher();

    // From the next frame on, plays from `place`, counted in frames of the sound. What is heard now fades
    // over into it; out of silence a sound that starts at 0 keeps its first stroke whole. The waveform
    // must live until the next Begin, Stop or the end.
    void Begin(const Waveform& sound, double place, double speed, bool loop);
    void Stop();

    // Writes the next frames, two samples each; silence when nothing plays.
    void Read(float* stereo, int count);

    bool Playing() const { return wave; }  // false after Stop, and at the end of the sound
    bool Silent() const { return !wave && tailAt >= tailLength; }

private:
    int Frames(double milliseconds) const;
    void KeepTail(double milliseconds);
    void MixTail(float* stereo, int count);
    void ChoosePiece();
    int64_t BestFit(double wanted) const;
    double NextAttack(double from) const;

    const Waveform* wave = nullptr;
    int rate = 48000;  // of the sound that was played last
    bool loop = false;
    double place = 0, speed = 1;
    int64_t done = 0;  // frames written since Begin
    int64_t from = 0;  // the frame of the sound that is written next
    int64_t left = 0;  // frames until the next piece

    // What would have sounded next: it fades out while its successor fades in.
    std::vector<float> tail, spare;
    int tailAt = 0, tailLength = 0;
};

}  // namespace engine
