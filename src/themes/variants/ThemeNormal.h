// The base of the newer kinds of themes. In a song without moods of its own the stars change its background; it gives
// the hit line the look of its A/B test, may dress the star bar, and tells tap effects their colour.
#pragma once
#include "engine/draw/Material.h"
#include "gameplay/tiles/IStarCrownBar.h"
#include "themes/ThemeProviders.h"
#include "themes/core/ThemeController.h"

namespace themes {

// What a theme's configuration says to tap effects; without one, the game's own look.
class ConfiguredTapEffects : public IThemeTapEffectProvider {
public:
    Color GetTapEffectColor(int type) const override;
    Asset<gameplay::GameplayTapEffectConfig> GetTapEffectConfig() const override;
    std::vector<gameplay::TapEffectType> GetExcludedTapEffectTypes() const override;

protected:
    virtual Asset<ThemeConfig> Config() const = 0;
};

// Likewise its sounds.
class ConfiguredSounds : public IThemeSFXProvider {
public:
    const MoodSounds* GetMoodChangeSFX() const override;
    Asset<AudioClip> GetStartBtnSound() const override;
    Asset<AudioClip> GetSongFinishSound() const override;

protected:
    virtual Asset<ThemeConfig> Config() const = 0;
};

class ThemeNormal : public ThemeController, public ConfiguredTapEffects {
public:
    Ref<navigation::VisualState> stateBg;  // state 1 in the A/B test AB_BG_ACTION_PHASE
    Ref<ClipPlayer> perfectLineAnim;       // else the first one below the hit line
    Ref<SceneObject> perfectLineInArea;    // shown in the A/B tests of the hit line,
    Asset<Material> perfectAreaMat;        // with this material
    bool useCustomProgressBar = false;
    gameplay::ProgressBarAssets customProgressBarAssets;

    void OnEnable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void InitThemeVisual() override;
    static void Describe(TypeBuilder<ThemeNormal>& t);

protected:
    Asset<themes::ThemeConfig> Config() const override { return _themeConfig; }

private:
    void SetUpPerfectLine();

    Ref<gameplay::IStarCrownBar> _starCrownBar;
};

}  // namespace themes
