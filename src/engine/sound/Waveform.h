// Decoded sound in memory: what a file becomes, what clips hold and what the mixer plays. It never
// changes once it's made, so the sound thread reads it without locks. Places in it are counted in
// frames; a frame is one sample for each channel. Songs are minutes long, so a sample takes 16 bits.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace engine {

class Waveform {
public:
    // The samples of all channels lie side by side, frame after frame. Finds the attacks, which costs
    // some 0.7 ms for each second of sound: make long ones on a worker.
    Waveform(int rate, int channels, std::vector<int16_t> samples);
    // What is louder than 1 is cut off, and what is no number is silence.
    Waveform(int rate, int channels, std::span<const float> samples);
    static void Append(std::vector<int16_t>& samples, std::span<const float> more);

    int Rate() const { return rate; }
    int Channels() const { return channels; }
    int64_t Frames() const { return frames; }
    double Seconds() const { return double(frames) / rate; }
    int64_t Size() const { return int64_t(samples.size()); }  // samples of all channels
    void Read(int64_t fromSample, std::span<float> into) const;

    // Where notes are struck, in order. A change of speed keeps these places exact.
    std::span<const int64_t> Attacks() const { return attacks; }

    // Fills `stereo` (two samples a frame) from frame `from` on. What lies before the start or beyond
    // the end is silence, or with `loop` the same sound again.
    void Copy(int64_t from, int count, bool loop, float* stereo) const;

private:
    void CopyPart(int64_t from, int count, float* stereo) const;

    int rate;
    int channels;
    int64_t frames;
    std::vector<int16_t> samples;
    std::vector<int64_t> attacks;
};

using WaveformPointer = std::shared_ptr<const Waveform>;

}  // namespace engine
