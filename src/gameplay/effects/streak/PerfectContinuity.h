// The length of the streak, a sprite for each digit. The digits fill with colour as the combo's bar rises; when it is
// full, that colour becomes their ground and the next one begins to fill them. The slots need a material with the
// shader "Sprite/DigitFill".
#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/tiles/IComboProgress.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class PerfectContinuity : public Component {
public:
    struct ColorGradient {
        Color bottomColor{1, 0.5f, 0}, middleColor{1, 0.8f, 0}, topColor{1, 0.92156863f, 0.015686275f};
        static void Describe(TypeBuilder<ColorGradient>& t);
    };
    enum class AnimationMode : int { None = 0, SmoothScroll = 1, Wave = 2, Pulse = 3 };

    void ShowPerfect(int add);  // below 1 clears it, above 9999 changes nothing
    void ShowArc();
    void FillProgress(float progressValue);  // 0 to 100
    void NextColorGradient();
    void SkipColorGradient();
    void ResetColorGradient();
    void testFun() { ShowPerfect(test); }

    float Fill() const { return fill; }  // 0 to 1
    int ColorIndex() const { return _currentColorIndex; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<PerfectContinuity>& t);

private:
    float OffsetStep() const;
    void WriteOffset();

    Ref<IComboProgress> _comboProgress;
    std::vector<Asset<Sprite>> _phase_1;          // the digits 0 to 9, then the sign that follows the last one
    std::vector<Ref<SpriteRenderer>> _mainRendr;  // the units come first, so they stand from right to left
    bool _centerAlign = false;
    std::vector<int> numSplit;
    int test = 199;
    Color _unfilledColor = Color::White;
    std::vector<ColorGradient> _colorGradients = {{},
                                                  {{0, 1, 0}, {0, 1, 0.5f}, {0, 1, 1}},
                                                  {{0, 0.5f, 1}, {0.5f, 0.25f, 1}, {1, 0, 1}},
                                                  {{1, 0, 0.5f}, {1, 0.3f, 0.3f}, {1, 0, 0}},
                                                  {{0.5f, 0, 1}, {0.8f, 0.2f, 0.8f}, {1, 0.5f, 0}}};
    int _animatedGradientStartIndex = 2;
    AnimationMode _animationMode = AnimationMode::SmoothScroll;
    float _gradientAnimationSpeed = 0.5f;
    float _gradientScale = 0.5f;
    float _waveAmplitude = 0.3f;
    float _waveFrequency = 2;  // radians a second
    float _pulseSpeed = 1.5f;  // cycles a second
    Curve _pulseCurve = Curve::EaseInOut(0, 0, 1, 1);

    int _currentColorIndex = 0;
    ColorGradient _currentUnfilled;
    float _gradientOffset = 0;
    bool _isAtMaxGradient = false;
    float fill = 0;
};

void Describe(EnumBuilder<PerfectContinuity::AnimationMode>& e);

}  // namespace gameplay
