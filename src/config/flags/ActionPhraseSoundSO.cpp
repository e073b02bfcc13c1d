/*
 * Describes the asset of sounds to the engine: the asset holds a single SFXSoundClass, whose clips
 * are listed by its own Describe, so a new sound needs an entry there and none in the asset.
 */
#include "config/flags/ActionPhraseSoundSO.h"

#include "engine/sound/AudioClip.h"

namespace config {

void SFXSoundClass::Describe(TypeBuilder<SFXSoundClass>& t) {
    using S = SFXSoundClass;
    t.Fields<&S::StartBtnSound, &S::MoodChangeOccurSound, &S::SongFinishSound, &S::ReviveCountDownSound,
             &S::EndlessCountDownSound, &S::BottomTapSound, &S::ScreenTapSound>();
}

void ActionPhraseSoundSO::Describe(TypeBuilder<ActionPhraseSoundSO>& t) {
    t.Base<SettingsAsset>();
    t.Field<&ActionPhraseSoundSO::SFXSound>();
}
REGISTER_TYPE(ActionPhraseSoundSO);

}  // namespace config
