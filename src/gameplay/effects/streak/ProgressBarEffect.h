// The combo as a bar on a canvas, in two layers: one jumps to each new value, the other follows after a pause, with
// sparks. It shows as soon as there is progress and fades when nothing happens. Without an IValueProvider it hides.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/combo/IValueProvider.h"

namespace engine {
class CanvasGroup;
class ParticleSystem;
class RectTransform;
}  // namespace engine

namespace gameplay {

class ProgressBarEffect : public Component {
public:
    void ForceInitialUpdate() { _lastCheckedValue = _lastCheckedMaxValue = -1; }  // the bars grow from nothing again

    void OnCreate() override;
    void OnStart() override { RunRoutine(RaiseCanvas()); }
    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }
    static void Describe(TypeBuilder<ProgressBarEffect>& t);

private:
    static constexpr float VALUE_CHANGE_THRESHOLD = 0.001f;
    static constexpr float DEFAULT_MAX_VALUE = 100;
    static constexpr double UPDATE_INTERVAL_SECONDS = 0.016;          // while it is hidden
    static constexpr double INACTIVITY_CHECK_INTERVAL_SECONDS = 0.1;  // while it is seen
    static constexpr double FLASH_COOLDOWN_SECONDS = 0.1;
    static constexpr int MAX_PARTICLES_PER_EMIT = 1;

    static bool Differs(float a, float b) { return std::abs(a - b) > VALUE_CHANGE_THRESHOLD; }
    Routine RaiseCanvas();
    Routine UpdateLoop();
    void Check();
    void Aim(float value);
    Routine MovePreview();
    Routine WaitThenFill();
    Routine MoveFill();
    Routine FadeOut();
    void SetPreview(float share);
    void SetFill(float share);

    Ref<ParticleSystem> _fillBarParticleSystem, _flashParticleSystem;
    float _maxValue = DEFAULT_MAX_VALUE;
    std::vector<Ref<RectTransform>> _fillBars, _previewBars;
    // Seconds.
    float _previewBarFillUpDuration = 0.05f;
    float _fillBarWaitTime = 2;
    float _inactivityTimeBeforeFade = 1;
    float _fadeOutDuration = 0.5f;
    float _fillBarFillUpSpeed = 0.5f;  // lengths of the bar a second

    Ref<IValueProvider> _currentValueProvider;
    Ref<CanvasGroup> group;
    std::vector<float> _fillBarOriginalWidths, _previewBarOriginalWidths;
    float _lastCheckedValue = -1, _lastCheckedMaxValue = -1;
    float _previewBarCurrentNormalizedValue = 0, _fillBarCurrentNormalizedValue = 0, _targetNormalizedValue = 0;
    float _lastEmittedParticleValue = -1;
    double _lastFlashTime = -1, _lastNoteActivityTime = -1;
    bool _isVisible = false;
    RoutineHandle previewing, waiting, filling, fading;
};

}  // namespace gameplay
