// For effects that follow each other so quickly that they overlap: sources that are taken in turn. When all are busy,
// the one that has played longest gives way.
#pragma once
#include "engine/sound/AudioSource.h"
#include "songs/Room.h"

namespace songs {

class MultipleAudioSource : public Component {
public:
    void MakeAudioSource();
    void PlayClip(const Asset<AudioClip>& clip) { PlayClipWitdDelay(clip, 0); }
    void PlayClipWitdDelay(const Asset<AudioClip>& clip, float delay);  // seconds
    void ReleaseClips();

    float Volume() const { return m_Volume; }
    void SetVolume(float volume);
    float Pitch() const { return m_Pitch; }
    void SetPitch(float pitch);
    bool MuteSFX = false;  // for callers to ask

    static void Describe(TypeBuilder<MultipleAudioSource>& t);

    std::vector<Ref<AudioSource>> sfxPlayers;
    int maxSFXStream = 32;

private:
    Ref<AudioSource> Next();
    Routine PlayLater(Ref<AudioSource> source, float delay);

    float m_Volume = 0.7f;
    float m_Pitch = 1;
    int idxPlaying = -1;  // the last one used
};

}  // namespace songs
