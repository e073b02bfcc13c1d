/*
 * Spreads effects over a ring of audio sources so that a new one need not cut off the last.
 * MakeAudioSource fills the ring; while it is empty, requests to play are dropped. Each request
 * takes a source from Next, gives it the clip and starts it at once or after a delay.
 */
#include "songs/audio/MultipleAudioSource.h"

namespace songs {

REGISTER_COMPONENT(MultipleAudioSource);

void MultipleAudioSource::Describe(TypeBuilder<MultipleAudioSource>& t) {
    using M = MultipleAudioSource;
    t.Base<Component>();
    t.Fields<&M::sfxPlayers, &M::maxSFXStream, &M::m_Volume, &M::m_Pitch>();
}

void MultipleAudioSource::MakeAudioSource() {
    sfxPlayers.resize(std::max(int(sfxPlayers.size()), maxSFXStream));
    for (int i = 0; i < maxSFXStream; ++i) sfxPlayers[i] = Object()->AddComponent<AudioSource>();
    // The new sources know nothing of a volume or pitch set earlier, so the kept values are
    // applied again.
    SetVolume(m_Volume);
    SetPitch(m_Pitch);
}

void MultipleAudioSource::PlayClipWitdDelay(const Asset<AudioClip>& clip, float delay) {
    const auto source = Next();
    if (!source) return;
    source->SetClip(clip);
    if (delay > 0) {
        RunRoutine(PlayLater(source, delay));
    } else {
        source->Play();
    }
}

Routine MultipleAudioSource::PlayLater(Ref<AudioSource> source, float delay) {
    co_await Seconds(delay);
    source->Play();
}

Ref<AudioSource> MultipleAudioSource::Next() {
    const int count = std::min(int(sfxPlayers.size()), maxSFXStream);
    if (count <= 0) return {};
    // With three sources and 2 used last, the probes go 0, 1, 2. If all are busy the index is back
    // at 2, and the step after the loop stops and takes 0, the one whose turn is longest ago.
    for (int probes = 0; probes < count; ++probes) {
        idxPlaying = (idxPlaying + 1) % count;
        if (!sfxPlayers[idxPlaying]->IsPlaying()) return sfxPlayers[idxPlaying];
    }
    idxPlaying = (idxPlaying + 1) % count;
    sfxPlayers[idxPlaying]->Stop();
    return sfxPlayers[idxPlaying];
}

void MultipleAudioSource::ReleaseClips() {
    for (const auto& source : sfxPlayers) {
        source->Stop();
        // Lets go of the clips as well, so that idle sources do not hold on to them.
        source->SetClip(nullptr);
    }
}

void MultipleAudioSource::SetVolume(float volume) {
    m_Volume = volume;
    for (const auto& source : sfxPlayers) source->SetVolume(volume);
}

void MultipleAudioSource::SetPitch(float pitch) {
    m_Pitch = pitch;
    for (const auto& source : sfxPlayers) source->SetPitch(pitch);
}

}  // namespace songs
