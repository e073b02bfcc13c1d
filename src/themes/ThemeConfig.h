// What a theme sets besides its pictures: effects of taps, sounds, where the score stands.
#pragma once
#include "themes/ThemeProviders.h"

namespace themes {

class ThemeConfig : public SettingsAsset {
public:
    using MoodSounds = IThemeSFXProvider::MoodSounds;

    Vector2 ScoreIngameOffset;
    Asset<AudioClip> _startBtnSound;
    Asset<AudioClip> _songFinishSound;
    Color _tapEffectColor = Color::White;
    Asset<gameplay::GameplayTapEffectConfig> _tapEffectConfig;
    std::vector<gameplay::TapEffectType> _excludedTapEffectTypes;
    MoodSounds _tapSFXDict;
    MoodSounds _tapSFXDictOld;
    Vector2 _tapSFXSampleRange{0, 0.8f};  // seconds of a sound whose level is measured
    std::string _comboEffect;             // path of a template

    const MoodSounds& GetActiveSFXDictionary() const { return _tapSFXDict; }
    static void Describe(TypeBuilder<ThemeConfig>& t);
};

}  // namespace themes
