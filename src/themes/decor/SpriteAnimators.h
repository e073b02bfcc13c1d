// Small components that animate one sprite, or all below an object.
#pragma once
#include "engine/base/Curve.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

// Runs the property "_Rate" of its own renderer's material each time it is shown, once the game has begun.
class SpriteDissolveEffect : public Component {
public:
    bool _reverse = false;  // from _maxRate to 0
    float _duration = 1;    // seconds
    float _maxRate = 3;
    Ref<SpriteRenderer> _mainSpriteRenderer;  // whose picture it takes; may be none
    Curve _dissolveCurve{{0, 0, 0, 0}, {1, 1.996246f, 2, 2}};

    void PlayDissolve();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SpriteDissolveEffect>& t);

private:
    Routine Dissolve();
    void OnGameStart(int) { playOnEnable = true; }

    bool playOnEnable = false;
    Asset<Material> material;
};

// One opacity for all sprites at and below its object, hidden ones too. Clips move it as "_alpha".
class SpriteGroupAlpha : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);

    void OnEnable() override { SetAlpha(_alpha); }
    static void Describe(TypeBuilder<SpriteGroupAlpha>& t);

private:
    float _alpha = 1;
};

// A sparkle that spins while it grows and shrinks, with a pause of its own between.
class RotateEffect : public Component {
public:
    float rotateSpeed = 1;  // degrees a second
    float scaleTo = 1;
    float scaleSpeed = 1;  // a second

    void ResetEffect();

    void OnEnable() override { ResetEffect(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<RotateEffect>& t);

private:
    float currentScale = 0;
    float direction = 1;
    float delay = 0, timer = 0;  // seconds
};

// A star that pops up, turns and vanishes, after ever new pauses.
class starEffect : public Component {
public:
    float duration = 0.5f;  // seconds for each way
    float scaleTo = 1.5f;

    void startEffect();

    void OnEnable() override { startEffect(); }
    void OnDisable() override;
    static void Describe(TypeBuilder<starEffect>& t);
};

}  // namespace themes
