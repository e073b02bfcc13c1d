// Kinds of themes with figures that move while tiles are played.
#pragma once
#include "engine/motion/Tween.h"
#include "themes/variants/ThemeNormal.h"

namespace engine {
class Animator;
}

namespace themes {

// The figure in one lane: at a press it runs through its frames and bounces, with a light on meanwhile.
class ThemeCapybaraAnimDecor : public Component {
public:
    Ref<ClipPlayer> _spriteAnimation;
    float frameRate = 8;               // of that clip; one way of the bounce lasts a frame
    Ref<SceneObject> _tweenAnimation;  // what bounces,
    Vector2 tweenScale{1.1f, 0.9f};    // to this share of its size and back,
    int tweenLoops = 2;                // so many ways
    Ref<SpriteRenderer> _lightEffect;

    void Play();
    void Stop();
    void SetLoop(bool loop);  // without end
    void SetLightEffectColor(Color color);
    bool IsPlaying() const { return bounce.IsAlive(); }

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ThemeCapybaraAnimDecor>& t);

private:
    void Rest();

    Vector3 _originalScale;
    bool isLooping = false;
    Tween bounce;
};

// A figure sits in each lane.
class ThemeCapybara : public ThemeNormal {
public:
    Ref<SpriteRenderer> _bottomBlur;
    std::vector<Color> _bottomBlurColors, _capyAnimHilightColors;  // for moods 0 to 3; others take the first
    std::vector<Ref<ThemeCapybaraAnimDecor>> _animDecors;

    virtual void OnTileHitStart(const Ref<gameplay::TileBase>& tile, Vector3 position);
    virtual void OnTileHitComplete(const Ref<gameplay::TileBase>& tile);
    virtual void OnTileHitEnd(const Ref<gameplay::TileBase>& tile, Vector3 position);

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void ChangeBgMainSprite(int index) override;
    static void Describe(TypeBuilder<ThemeCapybara>& t);

protected:
    Subscriptions heard;  // from the board, while it is enabled

private:
    void PlaceDecors();
    void EndHold(const Ref<gameplay::TileBase>& tile);
};

// One more on the shore has the states "Spinning" and "Neutral".
class ThemeMemeCat2 : public ThemeCapybara {
public:
    Ref<Animator> _backgroundCatAnimator;
    float _spinDuration = 0;  // seconds, at least

    void OnEnable() override;
    void OnTileHitStart(const Ref<gameplay::TileBase>& tile, Vector3 position) override;
    void OnTileHitComplete(const Ref<gameplay::TileBase>& tile) override;
    static void Describe(TypeBuilder<ThemeMemeCat2>& t);

private:
    void StopSpinning();

    double _lastPointerDownTime = 0;
    bool _isSpinning = false;
};

// Its figure is "Dancing" from a press on, freezes with a completed tile, and is told "IsSessionDone".
class ThemeRatDance : public ThemeNormal {
public:
    Ref<Animator> _backgroundRatAnimator;
    float _danceDuration = 0;  // seconds, at least

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ThemeRatDance>& t);

private:
    void Dance();
    void Freeze();
    void SetSessionDone(bool done);

    Subscriptions heard;
    double _lastPointerDownTime = 0;
    bool _isDancing = false;
};

}  // namespace themes
