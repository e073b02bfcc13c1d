/*
 * Stores the pitch before it raises OnChange, so listeners that read Pitch() get the new value.
 */
#include "engine/sound/AudioGroup.h"

namespace engine {

void AudioGroup::SetPitch(float newPitch) {
    pitch = newPitch;
    OnChange.Raise();
}

void AudioGroup::Describe(TypeBuilder<AudioGroup>& t) {
    t.Base<Component>();
    t.Property<&AudioGroup::Pitch, &AudioGroup::SetPitch>("pitch");
}
REGISTER_COMPONENT(AudioGroup);

}  // namespace engine
