// What a theme may bring besides its pictures. Ask the applied theme: theme.As<IThemeSFXProvider>().
#pragma once
#include "engine/base/Color.h"
#include "gameplay/effects/TapEffects.h"
#include "themes/Room.h"

namespace themes {

class IThemeTapEffectProvider {
public:
    virtual ~IThemeTapEffectProvider() = default;
    virtual Color GetTapEffectColor(int type) const = 0;
    virtual Asset<gameplay::GameplayTapEffectConfig> GetTapEffectConfig() const = 0;  // none: the game's own
    virtual std::vector<gameplay::TapEffectType> GetExcludedTapEffectTypes() const = 0;
};

class IThemeSFXProvider {
public:
    using MoodSounds = Dictionary<int, gameplay::MoodChangeTapAudioData>;

    virtual ~IThemeSFXProvider() = default;
    virtual const MoodSounds* GetMoodChangeSFX() const = 0;
    virtual Asset<AudioClip> GetStartBtnSound() const = 0;
    virtual Asset<AudioClip> GetSongFinishSound() const = 0;
};

}  // namespace themes
