// Sound as it is made for the game: stereo at the rate of its output, evened out in loudness and
// written as Ogg Vorbis. Faults are thrown as std::runtime_error.
#pragma once
#include <string>
#include <vector>

namespace sounds {

constexpr int Rate = 48000;

struct Recording {
    std::vector<float> samples;  // left and right in turn

    size_t Frames() const { return samples.size() / 2; }
    double Seconds() const { return double(Frames()) / Rate; }
};

// Brings the whole to a loudness (LUFS) and keeps peaks below -1.5 dB without a hard edge.
// Of sounds too short for a measure of the whole, the loudest moment counts.
void EvenOut(Recording& recording, double loudness);

void FadeOut(Recording& recording, double seconds);

// Seconds until the sound has died away: below -55 dB of full loudness to its end.
double EndOfSound(const Recording& recording);

// Under a temporary name first, so that a reader never meets half a file.
void WriteOgg(const std::string& path, const Recording& recording);
void WriteFile(const std::string& path, const std::string& bytes);
std::string ReadFile(const std::string& path);

}  // namespace sounds
