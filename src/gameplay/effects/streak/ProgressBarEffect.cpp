/*
 * Shows a value as a share of _maxValue on two sets of bars: the preview glides to the new share
 * at once, and the fill follows after a wait. UpdateLoop polls Check, which calls Aim when the
 * value has changed; from there MovePreview, WaitThenFill and MoveFill start one another. Each
 * step keeps its handle, so that a newer value can replace it. When no change has come for a
 * while, UpdateLoop starts FadeOut, which clears the _isVisible that Check had set.
 */
#include "gameplay/effects/streak/ProgressBarEffect.h"

#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/task/Wait.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace gameplay {

namespace {
using Bars = std::vector<Ref<RectTransform>>;

std::vector<float> WidthsOf(const Bars& bars) {
    std::vector<float> widths;
    // An unset bar still takes a place, so that bars and widths share their indices in
    // ApplyWidths.
    for (const auto& bar : bars) widths.push_back(bar ? bar->Width() : 0);
    return widths;
}

void ApplyWidths(const Bars& bars, const std::vector<float>& widths, float share) {
    for (std::size_t i = 0; i < bars.size(); ++i)
        if (bars[i]) bars[i]->SetWidth(widths[i] * share);
}

Routine Glide(float from, float to, float seconds, std::function<void(float)> set) {
    // A duration of 0 skips the loop, so there is no division by it, and the end value is set at
    // once. The set after the loop lands exactly on the end, which the steps need not hit.
    for (float time = Time::Delta(); time < seconds; time += Time::Delta()) {
        set(Lerp(from, to, time / seconds));
        co_await NextFrame();
    }
    set(to);
}
}  // namespace

void ProgressBarEffect::OnCreate() {
    if (!_currentValueProvider) {
        for (const auto& bar : _fillBars)
            if (bar) bar->Object()->SetActive(false);
        return Object()->SetActive(false);
    }
    group = Object()->GetOrAddComponent<CanvasGroup>();
    group->alpha = 0;
    if (_fillBarParticleSystem) {
        // With no rate and no bursts, particles come only from the Emit in SetFill.
        _fillBarParticleSystem->rate = 0;
        _fillBarParticleSystem->bursts.clear();
        _fillBarParticleSystem->most = MAX_PARTICLES_PER_EMIT;
    }
    // The full widths have to be measured before SetPreview(0) and SetFill(0) below shrink the
    // bars, since each later width is a share of them.
    _fillBarOriginalWidths = WidthsOf(_fillBars);
    _previewBarOriginalWidths = WidthsOf(_previewBars);
    _lastFlashTime = Time::Game();  // none for laying them out
    SetPreview(0);
    SetFill(0);
}

Routine ProgressBarEffect::RaiseCanvas() {
    co_await NextFrame();
    co_await FrameEnd();
    if (const auto canvas = GetComponent<Canvas>()) canvas->sortingOrder = 11;
}

void ProgressBarEffect::OnEnable() {
    // Still unset when OnCreate found no provider and switched the object off.
    if (!group) return;
    ForceInitialUpdate();
    RunRoutine(UpdateLoop());
    Check();
}

Routine ProgressBarEffect::UpdateLoop() {
    while (_currentValueProvider) {
        Check();
        if (_isVisible && _lastNoteActivityTime >= 0 &&
            Time::Game() - _lastNoteActivityTime >= _inactivityTimeBeforeFade) {
            fading.Stop();
            fading = RunRoutine(FadeOut());
        }
        co_await Seconds(_isVisible ? INACTIVITY_CHECK_INTERVAL_SECONDS : UPDATE_INTERVAL_SECONDS);
    }
}

void ProgressBarEffect::Check() {
    if (!_currentValueProvider) return;
    const float value = _currentValueProvider->Value();
    // Shares of the old maximum no longer hold, so both sets of bars drop to 0 and grow to the
    // value again.
    if (Differs(_maxValue, _lastCheckedMaxValue)) {
        _lastCheckedMaxValue = _maxValue;
        filling.Stop();
        fading.Stop();
        SetPreview(0);
        SetFill(0);
        return Aim(value);
    }
    if (value > 0 && !std::exchange(_isVisible, true)) {
        fading.Stop();
        group->alpha = 1;
        // Without this, UpdateLoop would measure the idle time from before the bar was hidden and
        // could fade it again at once.
        _lastNoteActivityTime = Time::Game();
    }
    if (!Differs(value, _lastCheckedValue)) return;
    _lastCheckedValue = value;
    // A fall to 0 still moves the bars, but does not put off the fade.
    if (value > 0) _lastNoteActivityTime = Time::Game();
    Aim(value);
}

void ProgressBarEffect::Aim(float value) {
    _targetNormalizedValue = Clamp01(value / _maxValue);
    // Only the preview and the wait are cut short; a fill under way goes on to its old target
    // until WaitThenFill replaces it.
    previewing.Stop();
    waiting.Stop();
    previewing = RunRoutine(MovePreview());
}

Routine ProgressBarEffect::MovePreview() {
    co_await Glide(_previewBarCurrentNormalizedValue, _targetNormalizedValue, _previewBarFillUpDuration,
                   [this](float share) { SetPreview(share); });
    if (Differs(_fillBarCurrentNormalizedValue, _targetNormalizedValue)) waiting = RunRoutine(WaitThenFill());
}

Routine ProgressBarEffect::WaitThenFill() {
    co_await Seconds(_fillBarWaitTime);
    filling.Stop();
    filling = RunRoutine(MoveFill());
}

Routine ProgressBarEffect::MoveFill() {
    const float from = _fillBarCurrentNormalizedValue, to = _targetNormalizedValue;
    // The time follows from the distance, so the speed is the same for short and long moves: from
    // 0.2 to 0.7 at 0.5 a second takes 1 second.
    co_await Glide(from, to, std::abs(to - from) / _fillBarFillUpSpeed, [this](float share) { SetFill(share); });
}

Routine ProgressBarEffect::FadeOut() {
    co_await Glide(group->alpha, 0, _fadeOutDuration, [this](float alpha) { group->alpha = alpha; });
    // Set only after the whole glide, so a fade that is stopped midway leaves the bar counted as
    // visible.
    _isVisible = false;
}

void ProgressBarEffect::SetPreview(float share) {
    _previewBarCurrentNormalizedValue = share;
    ApplyWidths(_previewBars, _previewBarOriginalWidths, share);
}

void ProgressBarEffect::SetFill(float share) {
    _fillBarCurrentNormalizedValue = share;
    if (!Differs(share, _lastEmittedParticleValue)) return;
    _lastEmittedParticleValue = share;
    ApplyWidths(_fillBars, _fillBarOriginalWidths, share);
    if (_fillBarParticleSystem && share > 0) _fillBarParticleSystem->Emit(MAX_PARTICLES_PER_EMIT);
    // MoveFill comes through here frame after frame, so the cooldown keeps the flash from
    // restarting each time.
    if (!_flashParticleSystem || Time::Game() - _lastFlashTime <= FLASH_COOLDOWN_SECONDS) return;
    _lastFlashTime = Time::Game();
    _flashParticleSystem->StopAndClear();
    _flashParticleSystem->Play();
}

void ProgressBarEffect::Describe(TypeBuilder<ProgressBarEffect>& t) {
    using P = ProgressBarEffect;
    t.Base<Component>();
    t.Fields<&P::_fillBarParticleSystem, &P::_flashParticleSystem, &P::_maxValue, &P::_fillBars, &P::_previewBars,
             &P::_previewBarFillUpDuration, &P::_fillBarWaitTime, &P::_fillBarFillUpSpeed,
             &P::_inactivityTimeBeforeFade, &P::_fadeOutDuration>();
    t.InjectOptional<&P::_currentValueProvider>();
}
REGISTER_COMPONENT(ProgressBarEffect);

}  // namespace gameplay
