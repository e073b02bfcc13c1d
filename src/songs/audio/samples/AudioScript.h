// Plays the clip of an audio source at another speed with its pitch kept, as a filter of that source. The filter is
// heard only while the source plays: for a speed below 1 let the source loop. Nothing in the game uses it.
#pragma once
#include "engine/sound/AudioSource.h"
#include "songs/Room.h"

namespace songs::Corvelle {

class AudioScript : public Component {
public:
    static constexpr int nFFT = 2048;  // frames at the start that are not played
    static constexpr int Hop = 512;

    Ref<AudioSource> _audioSource;

    void InitAndPlay(float speedScale);
    void PlaySong(float speedScale);  // again, from the beginning
    void Restart();
    void Pause(bool pause);
    void Stop();

    // In seconds of the clip. A time at or beyond the length is not taken.
    float length() const;
    float time() const;
    void SetSourceTime(float seconds);

    void OnCreate() override;
    static void Describe(TypeBuilder<AudioScript>& t);

private:
    // What the sound thread works with. Each InitAndPlay makes a new one, so nothing is freed while it is heard.
    struct Session;
    std::shared_ptr<Session> session;
};

}  // namespace songs::Corvelle
