// What a theme sets besides its pictures: effects of taps, sounds, where the score stands.
#pragma once
#include "gameplay/tiles/TileLongDissolveConfig.h"
#include "themes/ThemeProviders.h"

namespace engine {
class SceneObject;
}
namespace gameplay {
class ComboVisualHandler;
}

namespace themes {

class ThemeConfig : public SettingsAsset {
public:
    using MoodSounds = IThemeSFXProvider::MoodSounds;

    Vector2 ScoreIngameOffset;
    Asset<AudioClip> _startBtnSound;
    Asset<AudioClip> _songFinishSound;
    Color _tapEffectColor = Color::White;
    Asset<gameplay::GameplayTapEffectConfig> _tapEffectConfig;
    std::vector<gameplay::TapEffectType> _excludedTapEffectTypes;  // those that the theme switches off
    std::optional<gameplay::TileLongDissolveConfig> _tileLongDissolveConfig;
    Ref<gameplay::ComboVisualHandler> _comboVisualHandler;  // templates
    Ref<SceneObject> _comboEffect;

    // By mood. A feature flag of the game tells which of the two is heard.
    MoodSounds _tapSFXDict;
    MoodSounds _tapSFXDictOld;
    Vector2 _tapSFXSampleRange{0, 0.8f};  // seconds of a sound whose level is measured

    const MoodSounds& GetActiveSFXDictionary() const;
    void CacheTapSFXAudioVariables();  // measures how loud they are

    static void Describe(TypeBuilder<ThemeConfig>& t);
};

}  // namespace themes
