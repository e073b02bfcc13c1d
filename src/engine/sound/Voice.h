// One sound as the sound thread plays it, course after course. The main thread reaches a voice only through
// the mixer; it may set `volume` and read `ended` at any time.
#pragma once
#include <array>
#include <utility>

#include "engine/sound/AudioFilter.h"
#include "engine/sound/HandOver.h"
#include "engine/sound/Stretcher.h"

namespace engine {

class Voice;

// What a voice does from one sample of the output on, until its next course begins.
struct Course {
    static constexpr int64_t atOnce = -1;

    WaveformPointer sound;  // none: silence
    double place = 0;       // in the sound at the sample `at`, in seconds
    double speed = 1;       // seconds of the sound for each second heard
    double pitch = 1;       // of what is heard, against the sound's own
    bool loop = false;
    int64_t at = atOnce;  // where that sample has gone by already, the voice begins further into the sound
    int64_t number = 0;
    bool last = false;  // fall silent, then leave the mixer
    std::shared_ptr<AudioFilter> filter;

    Voice* voice = nullptr;
    Course* next = nullptr;
};

class Voice {
public:
    Voice(int outputRate, float volume);
    ~Voice();

    void Add(Course* course);
    // Adds the next frames to what is there; `now` is the first one's sample. Hands back done courses.
    void Mix(float* stereo, int count, int64_t now, HandOver<Course>& done);
    bool Left() const { return current && current->last && Silent(); }
    Course* TakeLast() { return std::exchange(current, nullptr); }

    std::atomic<float> volume;
    std::atomic<int64_t> ended = -1;  // number of the newest course whose sound has come to its end

    Voice* next = nullptr;
    bool mixed = false;

private:
    bool Silent() const;
    void Begin(const Course& course, int64_t now);
    void Play(float* stereo, int count);
    void Resample(float* stereo, int count);
    void Filter(float* stereo, int count);
    void Fetch(int count);

    const int outputRate;
    Course* current = nullptr;
    Course* waiting = nullptr;
    Stretcher stretcher;
    float gain;

    // Frames from the stretcher around the point `at`, which is heard next.
    std::vector<float> window;
    int filled = 0;
    double at = 0, step = 1;
    int silentFrames;
    std::vector<float> part;

    // A whole buffer from the filter, of which the last frames are not heard yet.
    std::array<float, AudioFilter::frames * AudioFilter::channels> filtered;
    int filteredLeft = 0;
};

}  // namespace engine
