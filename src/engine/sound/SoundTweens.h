// Tweens of what is heard; see Tween.h.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class AudioSource;

Tween VolumeTo(const Ref<AudioSource>& source, float volume, float seconds);

}  // namespace engine
