/*
 * Drives one BoundClip: PlayClip binds a clip and shows its beginning, and StepClip advances it
 * until it ends or something stops it.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/scene/Assets.h"

namespace engine {

// Without a clip, as after a failed load in PlayNamed, this ends what was playing and leaves the
// fields as they are.
void ClipPlayer::PlayClip(const Asset<AnimationClip>& other) {
    bound.Bind(other, Object());
    bound.Show();
    isPlaying = static_cast<bool>(other);
    BeginClip();
}

void ClipPlayer::PlayNamed(const std::string& path) {
    const auto found = Assets::Load<AnimationClip>(path);
    if (!found) Log::Warning("there is no clip " + path);
    PlayClip(found);
}

void ClipPlayer::Stop() {
    isPlaying = false;
    // The flag alone would not reach an Advance that is running: when an event calls Stop, this
    // makes it drop the events still due.
    bound.Interrupt();
}

void ClipPlayer::Rewind() {
    Stop();
    SetTime(0);
}

float ClipPlayer::Length() const {
    if (bound.Clip()) return static_cast<float>(bound.Length());
    return clip ? clip->length : 0;
}

void ClipPlayer::SetTime(float seconds) {
    // Lets a player that has never played show a moment of `clip`. Once something is bound, a new
    // `clip` counts from the next Play on.
    if (!bound.Clip()) bound.Bind(clip, Object());
    bound.SetTime(seconds);
}

void ClipPlayer::OnEnable() {
    ClipHost::OnEnable();
    if (playOnEnable) Play();
}

void ClipPlayer::OnDisable() {
    Stop();
    ClipHost::OnDisable();
}

void ClipPlayer::StepClip(double seconds) {
    if (isPlaying && !bound.Advance(seconds, *this)) isPlaying = false;
}

void ClipPlayer::Describe(TypeBuilder<ClipPlayer>& t) {
    t.Base<ClipHost>();
    t.Fields<&ClipPlayer::clip, &ClipPlayer::playOnEnable>();
    t.Operations<&ClipPlayer::Play, &ClipPlayer::PlayNamed, &ClipPlayer::Stop, &ClipPlayer::Rewind>();
}
REGISTER_COMPONENT(ClipPlayer);

}  // namespace engine
