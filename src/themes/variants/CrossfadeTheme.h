#pragma once
#include "themes/variants/ThemeWithCover.h"

namespace themes {

// The old background fades over the new one; then only the objects of that mood are left.
class CrossfadeTheme : public ThemeWithCover {
public:
    static constexpr float FADE_DURATION = 3;

    std::vector<Ref<SceneObject>> _effectsPhase;  // by mood; stars bring the second and the third early
    Ref<SpriteRenderer> _blurRender;              // above the background
    Ref<SpriteRenderer> _bgTrial;

    void OnEnable() override;
    void ChangeBgMainSprite(int index) override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override;
    static void Describe(TypeBuilder<CrossfadeTheme>& t);
};

class ThemeChina : public CrossfadeTheme {};
class ThinkingOutLoudTheme : public CrossfadeTheme {};
class LetItGoTheme : public CrossfadeTheme {};
class XmasTheme : public CrossfadeTheme {};

}  // namespace themes
