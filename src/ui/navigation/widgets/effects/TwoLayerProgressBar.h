// Shows a value in two layers of bars: the preview bars go there almost at once, and the fill bars follow after a
// pause. It asks its provider in every frame.
#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Routine.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/Room.h"

namespace navigation {

class IValueProvider {
public:
    virtual ~IValueProvider() = default;
    virtual float Value() const = 0;
    virtual void SetValue(float value) = 0;
};

class TwoLayerProgressBar : public Component {
public:
    void SetMaxValue(float newMaxValue);  // above 0; the bars begin anew

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<TwoLayerProgressBar>& t);

    Ref<SceneObject> _currentValueProviderObject;
    std::vector<Ref<RectTransform>> _fillBars, _previewBars;
    float _previewBarFillUpDuration = 0.05f;  // seconds
    float _fillBarWaitTime = 2;
    float _fillBarFillUpSpeed = 0.5f;  // lengths of the bar in a second

private:
    struct Layer {
        std::vector<std::pair<Ref<RectTransform>, float>> bars;  // with their full widths
        float share = 0;
        RoutineHandle motion;

        void Take(const std::vector<Ref<RectTransform>>& from);
        void ApplyWidths(float newShare);
    };

    void Reset();
    void Aim();
    Routine Move(Layer* layer, float seconds);
    Routine MovePreview();
    Routine WaitAndFill();

    float _maxValue = 100;
    Ref<IValueProvider> _currentValueProvider;
    Layer fill, preview;
    RoutineHandle fillWait;
    float _lastCheckedValue = -1, _lastCheckedMaxValue = -1, _targetNormalizedValue = 0;
    bool _isInitialized = false;
};

}  // namespace navigation
