// Kinds of themes that differ in how one background follows another.
#pragma once
#include "themes/variants/ThemeNormal.h"

namespace gameplay {
class ISceneController;
}

namespace themes {

class ScrollTransitionSprite;

// The new one is wiped in, from the hit line on.
class ThemeNewDefault : public ThemeNormal {
public:
    Ref<ScrollTransitionSprite> _scrollTransitionSprite;
    float _transitionDuration = 1.5f;  // seconds
    Ref<SpriteRenderer> _blurDecor;
    std::vector<Color> _blurDecorColors;  // by background

    void OnStart() override;
    void ChangeBgMainSprite(int index) override;
    void OnSyncLineChanged(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeNewDefault>& t);

private:
    Ref<gameplay::ISceneController> _sceneController;
};

// Each has a material of its own, and the theme has its own sounds. It hears neither of fever nor of stars nor of the
// hit line.
class ThemeHalloween : public ThemeNormal, public ConfiguredSounds {
public:
    std::vector<Asset<Material>> _halloweenMaterials;

    void SetHalloweenVisual(int index);  // the first for one outside

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ThemeHalloween>& t);

private:
    Asset<themes::ThemeConfig> Config() const override { return _themeConfig; }
    void OnChangeSprite(const app::Message& message);
};

// They come in their order, whichever mood is announced.
class SequentialMoodChangeThemeController : public ThemeController {
public:
    bool _wrapAround = true;  // else the last one stays
    int _startMoodIndex = 0;

    void ResetMoodIndex() { _currentMoodIndex = _startMoodIndex; }
    void SetMoodIndex(int index);
    int GetCurrentMoodIndex() const { return _currentMoodIndex; }  // of the next one

    void OnCreate() override;
    void OnMoodChange(const app::Message& message) override;
    static void Describe(TypeBuilder<SequentialMoodChangeThemeController>& t);

private:
    int _currentMoodIndex = 0;
};

}  // namespace themes
