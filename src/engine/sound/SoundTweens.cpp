/*
 * Ties TweenTo to a source's volume, with one function that reads it and one that sets it.
 */
#include "engine/sound/SoundTweens.h"

#include "engine/sound/AudioSource.h"

namespace engine {

Tween VolumeTo(const Ref<AudioSource>& source, float volume, float seconds) {
    return TweenTo(
        source, volume, seconds, [](const AudioSource& s) { return s.Volume(); },
        [](AudioSource& s, float v) { s.SetVolume(v); });
}

}  // namespace engine
