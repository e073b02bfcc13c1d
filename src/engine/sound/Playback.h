// One sound being played, as the main thread sees it. What is asked for counts at once for whoever reads it back,
// and is heard in time with the frame that asked: one buffer after the frame's own moment, to the sample.
// AudioSource and MusicPlayer play through this.
#pragma once
#include "engine/sound/Waveform.h"

namespace engine {

class AudioFilter;
class Voice;

class Playback {
public:
    Playback() = default;  // costs nothing until it plays
    ~Playback();           // fades out
    Playback(const Playback&) = delete;
    Playback& operator=(const Playback&) = delete;

    // Neither stops nor moves what plays: a sound that comes late is heard from where it should be by now.
    void SetSound(WaveformPointer newSound);
    // How long the sound will be, while only that is known of it.
    void SetLength(double seconds) { length = seconds; }
    const WaveformPointer& Wave() const { return sound; }
    double Length() const { return sound ? sound->Seconds() : length; }

    void Play();        // after the end, from the start
    void PlayAtOnce();  // with the next buffer, without waiting for the frame's moment
    void Pause();
    void Seek(double seconds);
    // Speed is seconds of the sound for each second heard; pitch 1 keeps the sound's own at any speed.
    void SetSpeed(double newSpeed, double newPitch);
    void SetVolume(float volume);  // what is no number changes nothing
    void SetLoop(bool on);
    void SetFilter(std::shared_ptr<AudioFilter> newFilter);

    bool IsPlaying() const { return isPlaying; }
    bool HasEnded() const { return hasEnded; }  // by itself, since the last Play or Seek
    // The place that is heard now; after Play and Seek the one asked for, until that is heard.
    double Position() const;

private:
    friend class Sound;

    struct Leg {
        int64_t at;  // sample of the output from which it holds
        double place;
        double speed;  // 0 while paused
    };
    int64_t NextSample() const;
    double PlaceAt(double sample) const;
    void Go(int64_t at, double place, bool atOnce = false);
    void Send(bool atOnce);
    void Stand(bool still);
    void TakeEnd();
    void Forget();  // the output has gone

    Voice* voice = nullptr;
    WaveformPointer sound;
    std::shared_ptr<AudioFilter> filter;
    std::vector<Leg> legs;  // the newest last
    int64_t number = 0;     // of the last course
    double length = 0;
    double speed = 1, pitch = 1;
    float volume = 1;
    bool loop = false;
    bool isPlaying = false;
    bool hasEnded = false;
    bool stands = false;
};

}  // namespace engine
