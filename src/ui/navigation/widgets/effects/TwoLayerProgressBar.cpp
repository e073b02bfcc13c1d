/*
 * Watches a provider's value and moves two layers of bars to its share of the maximum. OnFrame
 * compares both numbers with those last seen: a new maximum empties the layers, a new value only
 * aims them again. Aim starts a chain of routines, preview move, pause and fill move, in which
 * each step starts the next, and the stored handles let a newer value break it. Nothing moves
 * unless OnCreate has found a provider.
 */
#include "ui/navigation/widgets/effects/TwoLayerProgressBar.h"

#include "app/LogV2.h"
#include "engine/base/Number.h"
#include "engine/base/Time.h"

namespace navigation {

using app::LogV2;

REGISTER_COMPONENT(TwoLayerProgressBar);

void TwoLayerProgressBar::Describe(TypeBuilder<TwoLayerProgressBar>& t) {
    using P = TwoLayerProgressBar;
    t.Base<Component>();
    t.Fields<&P::_currentValueProviderObject, &P::_maxValue, &P::_fillBars, &P::_previewBars,
             &P::_previewBarFillUpDuration, &P::_fillBarWaitTime, &P::_fillBarFillUpSpeed>();
    t.Operation<&P::SetMaxValue>();
}

namespace {

bool IsSameAmount(float a, float b) {
    // The margin grows with the values: near 100 it is 0.0001. The tiny second term makes two
    // zeros count as equal, since the comparison is strict.
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

}  // namespace

void TwoLayerProgressBar::Layer::Take(const std::vector<Ref<RectTransform>>& from) {
    for (const auto& bar : from) {
        if (!bar) LogV2::LogWarning("ProgressBarEffect: A bar RectTransform in the list is null.");
        // The full width is read before ApplyWidths(0) empties the bar, so Take may run only once
        // for a layer: a second run would measure 0.
        bars.emplace_back(bar, bar ? bar->Width() : 0);
    }
    ApplyWidths(0);
}

void TwoLayerProgressBar::Layer::ApplyWidths(float newShare) {
    share = Clamp01(newShare);
    for (const auto& [bar, width] : bars)
        if (bar) bar->SetWidth(share * width);
}

void TwoLayerProgressBar::OnCreate() {
    if (!_currentValueProviderObject) {
        LogV2::LogError(
            "ProgressBarEffect: CurrentValueProviderObject is not assigned. Please assign a GameObject with an "
            "IValueProvider component.");
        return SetEnabled(false);
    }
    _currentValueProvider = _currentValueProviderObject->GetComponent<IValueProvider>();
    if (!_currentValueProvider) {
        LogV2::LogError("ProgressBarEffect: The assigned CurrentValueProviderObject '" +
                        _currentValueProviderObject->Name() + "' does not have an IValueProvider component.");
        return SetEnabled(false);
    }
    fill.Take(_fillBars);
    preview.Take(_previewBars);
    _isInitialized = true;
}

void TwoLayerProgressBar::OnEnable() {
    // No maximum above 0 equals -1, so the OnFrame below takes the Reset path and the bars start
    // from empty each time this is enabled.
    _lastCheckedValue = _lastCheckedMaxValue = -1;
    OnFrame();
}

void TwoLayerProgressBar::OnFrame() {
    if (!_isInitialized || !_currentValueProvider) return;
    // The maximum is checked first because Reset ends in Aim, which reads the value as well.
    if (!IsSameAmount(_maxValue, _lastCheckedMaxValue)) return Reset();
    if (!IsSameAmount(_currentValueProvider->Value(), _lastCheckedValue)) Aim();
}

void TwoLayerProgressBar::SetMaxValue(float newMaxValue) {
    if (newMaxValue <= 0) return LogV2::LogError("ProgressBarEffect: MaxValue must be greater than 0.");
    _maxValue = newMaxValue;
    if (_isInitialized && _currentValueProvider) Reset();
}

void TwoLayerProgressBar::Reset() {
    _lastCheckedMaxValue = _maxValue;
    // Running moves are stopped first, or one of them would write its own width over the zero.
    StopRoutines();
    fill.ApplyWidths(0);
    preview.ApplyWidths(0);
    Aim();
}

// Fill bars that are on their way go on.
void TwoLayerProgressBar::Aim() {
    _lastCheckedValue = _currentValueProvider->Value();
    _targetNormalizedValue = Clamp01(_lastCheckedValue / _maxValue);
    preview.motion.Stop();
    fillWait.Stop();
    preview.motion = RunRoutine(MovePreview());
}

Routine TwoLayerProgressBar::Move(Layer* layer, float seconds) {
    // Both ends are fixed at the start, so a fill under way keeps its old target when Aim changes
    // the field. WaitAndFill later stops it and starts another from the share it has reached.
    const float from = layer->share, to = _targetNormalizedValue;
    // With seconds at 0 the loop is skipped and the bars jump to the target.
    for (float time = Time::Delta(); time < seconds; time += Time::Delta()) {
        layer->ApplyWidths(Lerp(from, to, time / seconds));
        co_await NextFrame();
    }
    layer->ApplyWidths(to);
}

Routine TwoLayerProgressBar::MovePreview() {
    co_await Move(&preview, _previewBarFillUpDuration);
    if (!IsSameAmount(fill.share, _targetNormalizedValue)) fillWait = RunRoutine(WaitAndFill());
}

Routine TwoLayerProgressBar::WaitAndFill() {
    co_await Seconds(_fillBarWaitTime);
    fill.motion.Stop();
    // The time follows from the way, so the speed stays the same: from 0.2 to 0.7 at 0.5 a second
    // takes 1 s.
    const float way = std::abs(_targetNormalizedValue - fill.share);
    fill.motion = RunRoutine(Move(&fill, _fillBarFillUpSpeed > 0 ? way / _fillBarFillUpSpeed : 0));
}

}  // namespace navigation
