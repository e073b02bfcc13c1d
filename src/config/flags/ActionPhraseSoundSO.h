// Sounds of the moments around a run: start, change of mood, end, count-downs, taps.
#pragma once
#include "config/Room.h"
#include "engine/scene/Assets.h"

namespace engine {
class AudioClip;
}

namespace config {

struct SFXSoundClass {
    Asset<AudioClip> StartBtnSound;
    Asset<AudioClip> MoodChangeOccurSound;
    Asset<AudioClip> SongFinishSound;
    Asset<AudioClip> ReviveCountDownSound;
    Asset<AudioClip> EndlessCountDownSound;
    Asset<AudioClip> BottomTapSound;
    Asset<AudioClip> ScreenTapSound;
    static void Describe(TypeBuilder<SFXSoundClass>& t);
};

class ActionPhraseSoundSO : public SettingsAsset {
public:
    SFXSoundClass SFXSound;
    static void Describe(TypeBuilder<ActionPhraseSoundSO>& t);
};

}  // namespace config
