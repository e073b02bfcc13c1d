// Kinds of themes that fade from one phase into the next, and lay a cover over themselves when a trial has ended
// (ShowBlurBG), which reports at most once in the life of the theme.
#pragma once
#include "engine/motion/Tween.h"
#include "themes/core/ThemeController.h"

namespace themes {

class QuietSongCopy;
class AudioReact;

class ThemeWithCover : public ThemeController {
protected:
    void FadeCoverIn(const Ref<SpriteRenderer>& cover, float seconds, const Callback<>& done);
    void Report(const Callback<>& done);

private:
    bool canCallback = true;
};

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

// Its objects come a star later, or it has a look for each star.
class ThemeJapan : public CrossfadeTheme {
public:
    Ref<navigation::VisualState> stateEffectFollowStar;

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeJapan>& t);
};

// A picture for each star, which fades in over the one before.
class PhaseFadeTheme : public ThemeWithCover {
public:
    std::vector<Ref<SpriteRenderer>> effectsPhase;
    Ref<SpriteRenderer> blurEffect;  // shows the one before meanwhile
    Ref<SpriteRenderer> bgTrial;

    void OnEnable() override;
    static void Describe(TypeBuilder<PhaseFadeTheme>& t);

protected:
    void ShowPhase(int phase, float seconds);
    void Cover(float seconds, const Callback<>& done);

private:
    int curPhase = 0;
    Tween changeTween;
};

class ShapeOfYouTheme : public PhaseFadeTheme {
public:
    static constexpr float FADE_DURATION = 3;

    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override { Cover(1, done); }
};

// Changes its pictures quickly, and its particles follow the song's spectrum.
class VisualTheme : public PhaseFadeTheme {
public:
    int frame2Visual = 5;                   // frames between two readings
    int powerFFT = 700;                     // their gain
    std::vector<Ref<AudioReact>> auReacts;  // else all that there are

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override { Cover(0.1f, done); }
    static void Describe(TypeBuilder<VisualTheme>& t);

private:
    Ref<QuietSongCopy> song;
};

// At the first two stars a veil lifts, and its background takes another state.
class ThemeFaded : public ThemeWithCover {
public:
    static constexpr float FADE_DURATION = 2;

    Ref<navigation::VisualState> bgVS;
    std::vector<Ref<SceneObject>> effectsPhase;
    std::vector<Ref<SpriteRenderer>> blurEffect;
    std::vector<Ref<SpriteRenderer>> blurTrialThemes;

    void OnEnable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override;
    static void Describe(TypeBuilder<ThemeFaded>& t);
};

}  // namespace themes
