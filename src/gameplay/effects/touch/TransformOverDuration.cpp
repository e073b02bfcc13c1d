/*
 * Scales its object along curves and colours a list of targets along a gradient. There are two
 * drivers, and both draw through ShowAt: a single pulse between two points, and a pattern of
 * characters read at a fixed beat, where each '1' starts a transformation. OnCreate records the
 * scale that the curves multiply and the colours to return to, so it has to run before anything is
 * shown. A pulse goes before the pattern and disables the component when it ends.
 */
#include "gameplay/effects/touch/TransformOverDuration.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace gameplay {

void SingleCurve::Describe(TypeBuilder<SingleCurve>& t) { t.Field<&SingleCurve::curve>(); }
void SingleGradient::Describe(TypeBuilder<SingleGradient>& t) { t.Field<&SingleGradient::gradient>(); }

// Points into the living component, the sprite renderer before the image, so it is fetched anew
// for each use and not kept.
Color* TransformOverDuration::RendererData::Shown() const {
    return spriteRenderer ? &spriteRenderer->color : image ? &image->color : nullptr;
}

void TransformOverDuration::OnCreate() {
    FindRenderers();
    _playModeInitialLocalScale = Object()->LocalScale();
    // Otherwise a pattern switched on in the template is held back until IsPulsing is set later;
    // the component stays enabled so that this alone will start it.
    if (StartOnAwake) return;
    SetEnabled(true);
    IsPulsing = false;
}

void TransformOverDuration::FindRenderers() {
    for (const auto& target : colorApplyTo) {
        if (!target) continue;
        RendererData entry{target->GetComponent<SpriteRenderer>(), target->GetComponent<Image>(), Color::White};
        if (!entry.Shown()) {
            app::LogV2::LogWarning(target->Name() + " has no sprite renderer and no image to be coloured.");
            continue;
        }
        // Taken before any gradient is applied; this is the colour that a pulse goes back to.
        entry.originalColor = *entry.Shown();
        _playModeInitialRendererData.push_back(entry);
    }
}

void TransformOverDuration::OnFrame() {
    // The pattern's timers stand still while a pulse runs.
    if (pulse) return StepPulse(Time::Delta());
    if (IsPulsing) StepPattern(Time::Delta());
}

Vector3 TransformOverDuration::GetScaledValueFromCurves(float normalizedTime, Vector3 baseScale,
                                                        float amplifier) const {
    // The amplifier stretches the distance from 1, not the value itself: a curve value of 1.5 with
    // amplifier 2 gives 2, and a value of 1 stays 1 whatever the amplifier.
    const auto factor = [&](const SingleCurve& axis) { return (axis.curve.At(normalizedTime) - 1) * amplifier + 1; };
    return {baseScale.x * factor(sizeXOverDuration), baseScale.y * factor(sizeYOverDuration),
            baseScale.z * factor(sizeZOverDuration)};
}

// Without a colour each target gets its own original back.
void TransformOverDuration::ApplyColorToTargets(std::optional<Color> color) const {
    for (const auto& entry : _playModeInitialRendererData)
        if (auto* shown = entry.Shown()) *shown = color.value_or(entry.originalColor);
}

Color TransformOverDuration::GetCurrentAverageColor() const {
    // Reads the first target alone, which stands for the others once ShowAt has given them all one
    // colour; white if there is none.
    const auto* first = _playModeInitialRendererData.empty() ? nullptr : _playModeInitialRendererData.front().Shown();
    return first ? *first : Color::White;
}

void TransformOverDuration::ShowAt(float time, float amplifier) {
    Object()->SetLocalScale(GetScaledValueFromCurves(time, _playModeInitialLocalScale, amplifier));
    ApplyColorToTargets(colorOverDuration.gradient.At(time));
}

// --- one pulse

void TransformOverDuration::PulseFromTo(float startPoint, float endPoint, float duration, bool isPausingAfterEnd) {
    if (_playModeInitialRendererData.empty()) FindRenderers();
    // A pulse that is still running is replaced. The scale kept here is the one at this moment,
    // which need not be the one from OnCreate.
    pulse = Pulse{Clamp01(startPoint), Clamp01(endPoint), duration, isPausingAfterEnd, Object()->LocalScale()};
    // The end of an earlier pulse has disabled the component, and no frame would reach this one.
    SetEnabled(true);
}

void TransformOverDuration::StepPulse(float seconds) {
    pulse->timer += seconds;
    // A duration of 0 fails this test in the first step, so the pulse goes straight to its end and
    // nothing is divided by zero.
    if (pulse->timer < pulse->duration)
        return ShowAt(Lerp(pulse->startPoint, pulse->endPoint, pulse->timer / pulse->duration), 1);
    if (pulse->isPausingAfterEnd) {
        ShowAt(pulse->endPoint, 1);
    } else {
        Object()->SetLocalScale(pulse->originalScale);
        ApplyColorToTargets(std::nullopt);
    }
    pulse.reset();
    SetEnabled(false);
}

// --- the pattern

void TransformOverDuration::ResetTransformationState() {
    // Only the bookkeeping is reset; scale and colour stay as last shown.
    _loopingTimer = _transformationTimer = 0;
    _currentPatternIndex = 0;
    _isTransformationActive = _isTransitioning = false;
}

void TransformOverDuration::StepPattern(float seconds) {
    _loopingTimer += seconds;
    // A long frame catches up on each position it passed: with a beat of 0.5, 1.2 seconds handle
    // two and leave 0.2 in the timer.
    while (_loopingTimer >= timeScaleDuration) {
        _loopingTimer -= timeScaleDuration;
        ProcessPatternPosition();
        const bool isOver = !isRepeatLoopingPattern && _currentPatternIndex >= std::ssize(loopingPattern);
        // A beat of 0 or less would never leave this loop, so it handles one position per frame.
        if (timeScaleDuration <= 0 || (isOver && !_isTransformationActive)) break;
    }
    if (_isTransformationActive) StepTransformation(seconds);
}

void TransformOverDuration::StepTransformation(float seconds) {
    _transformationTimer += seconds;
    // The sign gives the direction: with -0.25 the transformation takes 0.25 seconds and runs from
    // point 1 back to 0.
    const float length = std::abs(_currentTransformationCalculatedDuration);
    // A length of 0 counts as done at once, which also avoids the division.
    const float done = _transformationTimer >= length ? 1 : _transformationTimer / length;
    ShowAt(_currentTransformationCalculatedDuration < 0 ? 1 - done : done, _activeScaleAmplifier);
    if (done >= 1) _isTransformationActive = _isTransitioning = false;
    if (!_isTransitioning) return;
    // Blends from the look at the cut-off towards the one ShowAt has just set, so ShowAt must come
    // first. From 2.5, with 3 as the present target and half the time gone, the scale is 2.75.
    Object()->SetLocalScale(Lerp(_previousTargetLocalScale, Object()->LocalScale(), done));
    ApplyColorToTargets(Lerp(_previousTargetColor, GetCurrentAverageColor(), done));
}

float TransformOverDuration::FactorOf(const std::vector<float>& factors, std::string_view name) const {
    // A list may be shorter than the pattern: the positions beyond it get the factor 1 and a
    // warning.
    if (_currentPatternIndex < std::ssize(factors)) return factors[static_cast<std::size_t>(_currentPatternIndex)];
    const std::string lack = factors.empty()
                                 ? "list is empty or null"
                                 : Format("does not have enough elements for index {0}", _currentPatternIndex);
    app::LogV2::LogWarning(
        Format("LoopingPattern{0}Multiplier {1}. Defaulting {2} multiplier to 1.", name, lack, Lower(name)));
    return 1;
}

void TransformOverDuration::ProcessPatternPosition() {
    if (_currentPatternIndex >= std::ssize(loopingPattern)) {
        // A pattern that does not repeat stays at its end. An empty one has to stop here too, as
        // there is no character to read.
        if (!isRepeatLoopingPattern || loopingPattern.empty()) return;
        _currentPatternIndex = 0;
    }
    // Both factors are looked up before the index moves on below, since FactorOf reads the current
    // index.
    const float length = FactorOf(loopingPatternDurationMultiplier, "Duration");
    const float amplitude = FactorOf(loopingPatternAmplifierMultiplier, "Amplifier");
    // Any other character is a rest: it starts nothing, and a transformation still under way runs
    // on.
    if (loopingPattern[static_cast<std::size_t>(_currentPatternIndex++)] != '1') return;
    _previousTargetLocalScale = Object()->LocalScale();
    _previousTargetColor = GetCurrentAverageColor();
    // A blend is needed only if the one before was still running; the exchange reads that and
    // marks the new one active in a single step.
    _isTransitioning = std::exchange(_isTransformationActive, true);
    _currentTransformationCalculatedDuration = length * Random::Float(durationMin, durationMax);
    _transformationTimer = 0;
    _activeScaleAmplifier = amplitude;
}

void TransformOverDuration::Describe(TypeBuilder<TransformOverDuration>& t) {
    using T = TransformOverDuration;
    t.Base<Component>();
    // Settings only; the timers, the pattern index and the running pulse are left out as state of
    // the moment.
    t.Fields<&T::StartOnAwake, &T::IsPulsing, &T::durationMin, &T::durationMax, &T::timeScaleDuration,
             &T::loopingPattern, &T::loopingPatternDurationMultiplier, &T::loopingPatternAmplifierMultiplier,
             &T::isRepeatLoopingPattern, &T::sizeXOverDuration, &T::sizeYOverDuration, &T::sizeZOverDuration,
             &T::colorOverDuration, &T::colorApplyTo>();
    t.Operations<&T::PausePulsing, &T::StartPulsingIsRepeatLoopingPattern, &T::testPulsingFirstHalf,
                 &T::testPulsingSecondHalf>();
}
REGISTER_COMPONENT(TransformOverDuration);

}  // namespace gameplay
