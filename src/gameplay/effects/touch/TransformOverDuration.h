// Scales an object along three curves and colours its pictures along a gradient, all read at a time from 0 to 1. That
// time is moved by one pulse between two of its points (PulseFromTo), or by a pattern like "1010", in which each "1"
// begins one transformation. Only a template starts the pattern, with StartOnAwake and IsPulsing.
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

struct GradientPresets {
    static Gradient White() { return {Color::White, Color::White}; }
};

struct SingleCurve {
    Curve curve = Curve::Linear(0, 1, 1, 1);
    static void Describe(TypeBuilder<SingleCurve>& t);
};

struct SingleGradient {
    Gradient gradient = GradientPresets::White();
    static void Describe(TypeBuilder<SingleGradient>& t);
};

class TransformOverDuration : public Component {
public:
    bool StartOnAwake = false;
    bool IsPulsing = false;                          // the pattern runs
    float durationMin = 0.25f, durationMax = 0.25f;  // seconds of one transformation
    float timeScaleDuration = 0.5f;                  // seconds for each character
    std::string loopingPattern = "1010";
    std::vector<float> loopingPatternDurationMultiplier{1, 1, 1, 1};  // below 0: backwards
    std::vector<float> loopingPatternAmplifierMultiplier{1, 1, 1, 1};
    bool isRepeatLoopingPattern = false;
    SingleCurve sizeXOverDuration, sizeYOverDuration, sizeZOverDuration;
    SingleGradient colorOverDuration;
    std::vector<Ref<SceneObject>> colorApplyTo;

    // Without the pause it ends at the scale of this moment, and in the colours that it was made with.
    void PulseFromTo(float startPoint, float endPoint, float duration, bool isPausingAfterEnd);
    void PausePulsing() { IsPulsing = false; }
    void StartPulsingIsRepeatLoopingPattern(bool repeat) { isRepeatLoopingPattern = repeat; }
    void testPulsingFirstHalf() { PulseFromTo(0, 0.5f, 0.25f, true); }
    void testPulsingSecondHalf() { PulseFromTo(0.5f, 1, 0.1f, true); }
    void ResetTransformationState();
    Vector3 GetScaledValueFromCurves(float normalizedTime, Vector3 baseScale, float amplifier) const;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<TransformOverDuration>& t);

private:
    struct RendererData {
        Ref<SpriteRenderer> spriteRenderer;
        Ref<Image> image;
        Color originalColor;

        Color* Shown() const;  // null once the picture has gone
    };
    struct Pulse {
        float startPoint, endPoint, duration;
        bool isPausingAfterEnd;
        Vector3 originalScale;
        float timer = 0;
    };

    void FindRenderers();
    void ApplyColorToTargets(std::optional<Color> color) const;  // none: their own
    Color GetCurrentAverageColor() const;
    void ShowAt(float time, float amplifier);
    void StepPulse(float seconds);
    void StepPattern(float seconds);
    void StepTransformation(float seconds);
    void ProcessPatternPosition();
    float FactorOf(const std::vector<float>& factors, std::string_view name) const;

    Vector3 _playModeInitialLocalScale = Vector3::One;
    std::vector<RendererData> _playModeInitialRendererData;
    std::optional<Pulse> pulse;

    float _loopingTimer = 0;
    int _currentPatternIndex = 0;
    float _transformationTimer = 0;
    float _currentTransformationCalculatedDuration = 0;
    float _activeScaleAmplifier = 1;
    bool _isTransformationActive = false;
    bool _isTransitioning = false;  // from where the transformation before was cut off
    Vector3 _previousTargetLocalScale;
    Color _previousTargetColor;
};

}  // namespace gameplay
