/*
 * Plays the clip on one Playback of its own and each short sound on another, held in `shots` until
 * it has ended and the next one is added, or until Stop. Volume and pitch are kept here and passed
 * on to all of them. Starting needs an active, enabled component; `paused` remembers a Pause, so
 * that only then Unpause resumes.
 */
#include "engine/sound/AudioSource.h"

namespace engine {

void AudioSource::SetClip(const Asset<AudioClip>& newClip) {
    // Setting the same clip again leaves it sounding where it is.
    if (newClip == clip) return;
    clip = newClip;
    playback.Pause();
    playback.Seek(0);
    playback.SetSound(clip ? clip->Wave() : nullptr);
    paused = false;
}

void AudioSource::Play() {
    if (!clip || !IsActiveAndEnabled()) return;
    paused = false;
    playback.SetSound(clip->Wave());
    if (playback.IsPlaying()) playback.Seek(0);
    playback.Play();
}

void AudioSource::Pause() {
    paused = true;
    playback.Pause();
    for (auto& shot : shots) shot.playback->Pause();
}

void AudioSource::Unpause() {
    // The mark is cleared even while the source is inactive, so a later Unpause does nothing.
    if (!std::exchange(paused, false) || !IsActiveAndEnabled()) return;
    // At position 0 the clip stays silent: a Pause while only short ones sounded must not start
    // it.
    if (playback.Position() > 0) playback.Play();
    for (auto& shot : shots) {
        if (!shot.playback->HasEnded()) shot.playback->Play();
    }
}

void AudioSource::Stop() {
    paused = false;
    shots.clear();
    playback.Pause();
    playback.Seek(0);
}

void AudioSource::PlayOneShot(const Asset<AudioClip>& shot, float shotVolume) {
    if (!shot || !IsActiveAndEnabled()) return;
    if (std::isnan(shotVolume)) shotVolume = 1;  // the level of a silent clip is no number
    std::erase_if(shots, [](const OneShot& old) { return old.playback->HasEnded(); });
    auto& added = shots.emplace_back(std::make_unique<Playback>(), shotVolume);
    added.playback->SetSound(shot->Wave());
    added.playback->SetVolume(volume * shotVolume);
    // The new shot is in the list already, so it gets its speed before it starts.
    ApplyPitch();
    added.playback->PlayAtOnce();
}

bool AudioSource::IsPlaying() const {
    const auto plays = [](const OneShot& shot) { return shot.playback->IsPlaying(); };
    return playback.IsPlaying() || std::any_of(shots.begin(), shots.end(), plays);
}

void AudioSource::SetVolume(float newVolume) {
    volume = newVolume;
    playback.SetVolume(volume);
    for (auto& shot : shots) shot.playback->SetVolume(volume * shot.volume);
}

void AudioSource::SetPitch(float newPitch) {
    pitch = newPitch;
    ApplyPitch();
}

void AudioSource::SetLoop(bool on) {
    loop = on;
    playback.SetLoop(on);
}

void AudioSource::SetGroup(const Ref<AudioGroup>& newGroup) {
    if (group) group->OnChange.Remove(this, &AudioSource::ApplyPitch);
    group = newGroup;
    if (group) group->OnChange.AddOnce(this, &AudioSource::ApplyPitch);
    ApplyPitch();
}

void AudioSource::ApplyPitch() {
    // At pitch 1.25 in a group at 0.8, the speed is 1.25 and the heard pitch 1.
    const double heard = group ? pitch * group->Pitch() : pitch;
    playback.SetSpeed(pitch, heard);
    for (auto& shot : shots) shot.playback->SetSpeed(pitch, heard);
}

// Describe exposes `group` as a plain field, so a file fills it without SetGroup; this subscribes
// to its changes.
void AudioSource::OnCreate() { SetGroup(group); }  // set by the file

void AudioSource::OnEnable() {
    if (playOnAwake) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Describe(TypeBuilder<AudioSource>& t) {
    t.Base<Component>();
    t.Property<&AudioSource::Clip, &AudioSource::SetClip>("clip");
    t.Field<&AudioSource::group>();
    t.Property<&AudioSource::Volume, &AudioSource::SetVolume>("volume");
    t.Property<&AudioSource::Pitch, &AudioSource::SetPitch>("pitch");
    t.Property<&AudioSource::Loop, &AudioSource::SetLoop>("loop");
    t.Field<&AudioSource::playOnAwake>();
    t.Operations<&AudioSource::Play, &AudioSource::Pause, &AudioSource::Unpause, &AudioSource::Stop>();
}
REGISTER_COMPONENT(AudioSource);

}  // namespace engine
