// Lets an animation sound: its events call PlayAudioClip with the key of an effect.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "songs/Room.h"

namespace songs {

struct AudioTriggerData {
    Asset<AudioClip> Clip;
    float Volume = 1;
    static void Describe(TypeBuilder<AudioTriggerData>& t);
};

class SFXTrigger : public Component {
public:
    void PlayAudioClip(const std::string& key);  // an unknown key is silent
    static void Describe(TypeBuilder<SFXTrigger>& t);

    Dictionary<std::string, AudioTriggerData> _audioDataMap;
};

}  // namespace songs
