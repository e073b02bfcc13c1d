// Mixes all voices into one stream of stereo samples. The sound thread asks for it block by block through Mix;
// tests and silent runs call the same, and measure what comes. Everything else belongs to the main thread, which
// says what a voice shall do from which sample on and never waits for the sound thread.
// The game plays through AudioSource and MusicPlayer, which reach the mixer by a Playback.
#pragma once
#include "engine/sound/Voice.h"

namespace engine {

class Mixer {
public:
    explicit Mixer(int rate) : rate(rate) {}
    ~Mixer();

    int Rate() const { return rate; }

    Voice* Add(float volume);
    void Send(Voice* voice, Course course);
    void Remove(Voice* voice);  // it fades out
    // Frees what the sound thread no longer needs.
    void Collect();

    void Mix(float* stereo, int frames);

private:
    const int rate;
    std::vector<std::unique_ptr<Voice>> voices;
    HandOver<Course> sent, done;

    Voice* first = nullptr;  // of those that are mixed
    int64_t mixed = 0;       // samples since the start
};

}  // namespace engine
