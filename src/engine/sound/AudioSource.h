// Plays clips: one at a time that can be paused, moved and changed while it sounds, and beside it any number of short
// ones to the end. Both fall silent when the object is hidden.
#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"
#include "engine/sound/Playback.h"

namespace engine {

class AudioSource : public Component {
public:
    // A new clip begins at its start and waits for Play.
    void SetClip(const Asset<AudioClip>& newClip);
    const Asset<AudioClip>& Clip() const { return clip; }

    void Play();  // from Time(); what plays already begins anew
    void Pause();
    void Unpause();  // only after Pause
    void Stop();     // back to the start, short ones too
    // The clip from its start, at once, beside what plays; follows the source's volume.
    void PlayOneShot(const Asset<AudioClip>& shot, float shotVolume = 1);
    bool IsPlaying() const;  // short ones count

    // In seconds of the clip, playing or not.
    double Time() const { return playback.Position(); }
    void SetTime(double seconds) { playback.Seek(seconds); }

    float Volume() const { return volume; }
    void SetVolume(float newVolume);
    float Pitch() const { return pitch; }
    void SetPitch(float newPitch);  // and speed
    bool Loop() const { return loop; }
    void SetLoop(bool on);
    const Ref<AudioGroup>& Group() const { return group; }
    void SetGroup(const Ref<AudioGroup>& newGroup);
    // Of the clip, not of the short ones. The one before is let go on the main thread, once it has been heard out.
    void SetFilter(std::shared_ptr<AudioFilter> filter) { playback.SetFilter(std::move(filter)); }

    bool playOnAwake = false;  // each time the object appears

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<AudioSource>& t);

private:
    struct OneShot {
        std::unique_ptr<Playback> playback;
        float volume;
    };
    void ApplyPitch();

    Asset<AudioClip> clip;
    Ref<AudioGroup> group;
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    bool paused = false;
    Playback playback;
    std::vector<OneShot> shots;
};

}  // namespace engine
