/*
 * Looks up a key in a map of clips and their volumes, and hands what it finds to the shared effect
 * manager to be played once over.
 */
#include "songs/audio/SFXTrigger.h"

#include "songs/audio/AudioEffectManager.h"

namespace songs {

REGISTER_COMPONENT(SFXTrigger);

void AudioTriggerData::Describe(TypeBuilder<AudioTriggerData>& t) {
    t.Fields<&AudioTriggerData::Clip, &AudioTriggerData::Volume>();
}

void SFXTrigger::Describe(TypeBuilder<SFXTrigger>& t) {
    t.Base<Component>();
    t.Field<&SFXTrigger::_audioDataMap>();
    t.Operation<&SFXTrigger::PlayAudioClip>();
}

void SFXTrigger::PlayAudioClip(const std::string& key) {
    if (const auto* effect = _audioDataMap.Find(key)) {
        AudioEffectManager::Instance()->PlaySoundOneShot(effect->Clip, effect->Volume);
    }
}

}  // namespace songs
