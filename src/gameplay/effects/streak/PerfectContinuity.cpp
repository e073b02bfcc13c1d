/*
 * Draws the streak as digit sprites and colours them through shader values. ShowPerfect splits the
 * number and ShowArc deals the digits out to the slots, while the events of _comboProgress drive
 * the colours. NextColorGradient and SkipColorGradient change only the state, so a FillProgress
 * has to follow before the slots show the new colours. OnFrame merely moves the gradient's offset
 * along.
 */
#include "gameplay/effects/streak/PerfectContinuity.h"

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/effects/streak/Digits.h"

namespace gameplay {

void PerfectContinuity::OnCreate() { _currentUnfilled = {_unfilledColor, _unfilledColor, _unfilledColor}; }

void PerfectContinuity::OnEnable() {
    if (!_comboProgress) return;
    _comboProgress->OnProgressChanged.Add(this, &PerfectContinuity::FillProgress);
    _comboProgress->OnGradientAdvanced.Add(this, &PerfectContinuity::NextColorGradient);
    _comboProgress->OnGradientSkipped.Add(this, &PerfectContinuity::SkipColorGradient);
    _comboProgress->OnProgressReset.Add(this, &PerfectContinuity::ResetColorGradient);
    // Fetches the present progress at once, as the event brings only later changes.
    FillProgress(_comboProgress->CurrentProgress());
}

void PerfectContinuity::OnDisable() {
    if (!_comboProgress) return;
    _comboProgress->OnProgressChanged.Remove(this, &PerfectContinuity::FillProgress);
    _comboProgress->OnGradientAdvanced.Remove(this, &PerfectContinuity::NextColorGradient);
    _comboProgress->OnGradientSkipped.Remove(this, &PerfectContinuity::SkipColorGradient);
    _comboProgress->OnProgressReset.Remove(this, &PerfectContinuity::ResetColorGradient);
}

// --- the number

void PerfectContinuity::ShowPerfect(int add) {
    if (add > 9999) return;
    numSplit = SplitDigits(add);
    ShowArc();
}

void PerfectContinuity::ShowArc() {
    constexpr int Trailing = 10;
    const int digits = static_cast<int>(numSplit.size()), slots = static_cast<int>(_mainRendr.size());
    // Centring halves the free slots: 3 digits in 7 slots start at slot 2, fill 2 to 4, and leave
    // slot 5 for the trailing sign. With more digits than slots the start is 0 and the highest
    // digits are dropped.
    const int start = _centerAlign ? std::max((slots - digits) / 2, 0) : 0;
    for (int i = 0; i < slots; ++i) {
        const int place = i - start;
        const bool isEmpty = digits == 0 || place < 0 || place > digits;
        if (_mainRendr[i])
            _mainRendr[i]->sprite = isEmpty ? nullptr : SpriteAt(_phase_1, place < digits ? numSplit[place] : Trailing);
    }
}

// --- its colours

void PerfectContinuity::FillProgress(float progressValue) {
    if (_colorGradients.empty()) return Log::Warning("No color gradients defined!");
    // The list can be set in the template, so the index is brought within its bounds before it is
    // used.
    _currentColorIndex = std::clamp(_currentColorIndex, 0, static_cast<int>(_colorGradients.size()) - 1);
    // A progress of 45 fills 0.45 of the digits; once the last gradient has been completed they
    // stay full whatever the progress.
    fill = _isAtMaxGradient ? 1 : Clamp01(progressValue / 100);
    const auto& filled = _colorGradients[_currentColorIndex];
    for (const auto& slot : _mainRendr) {
        if (!slot) continue;
        auto& values = slot->values;
        values.SetFloat("_FillAmount", fill);
        values.SetColor("_FillColorBottom", filled.bottomColor);
        values.SetColor("_FillColorMiddle", filled.middleColor);
        values.SetColor("_FillColorTop", filled.topColor);
        values.SetColor("_UnfilledColorBottom", _currentUnfilled.bottomColor);
        values.SetColor("_UnfilledColorMiddle", _currentUnfilled.middleColor);
        values.SetColor("_UnfilledColorTop", _currentUnfilled.topColor);
    }
    WriteOffset();
}

void PerfectContinuity::WriteOffset() {
    for (const auto& slot : _mainRendr) {
        if (!slot) continue;
        slot->values.SetFloat("_GradientOffset",
                              _currentColorIndex >= _animatedGradientStartIndex ? _gradientOffset : 0);
        slot->values.SetFloat("_GradientScale", _gradientScale);
    }
}

void PerfectContinuity::NextColorGradient() {
    if (_colorGradients.empty()) return;
    // The colour that has been filling becomes the ground, and has to be taken before the index
    // moves on.
    _currentUnfilled = _colorGradients[_currentColorIndex];
    SkipColorGradient();
}

void PerfectContinuity::SkipColorGradient() {
    // With five gradients, four calls bring the index from 0 to 4. The fifth leaves it there and
    // sets the flag that holds the fill at 1 until a reset.
    if (_currentColorIndex + 1 < std::ssize(_colorGradients)) {
        ++_currentColorIndex;
    } else {
        _isAtMaxGradient = true;
    }
}

void PerfectContinuity::ResetColorGradient() {
    _currentColorIndex = 0;
    _gradientOffset = 0;
    _currentUnfilled = {_unfilledColor, _unfilledColor, _unfilledColor};
    _isAtMaxGradient = false;
    // Comes last, because it writes the state set above to the slots.
    FillProgress(0);
}

void PerfectContinuity::OnFrame() {
    // Gradients before the start index stand still: with a start of 2, those at 0 and 1.
    if (_currentColorIndex < _animatedGradientStartIndex) return;
    // Wrapped at 100, so that the float does not grow until small steps are lost in it: 99.9 plus
    // 0.2 goes on from 0.1.
    _gradientOffset = std::fmod(_gradientOffset + OffsetStep(), 100.0f);
    WriteOffset();
}

float PerfectContinuity::OffsetStep() const {
    switch (_animationMode) {
        case AnimationMode::SmoothScroll:
            return Time::Delta() * _gradientAnimationSpeed;
        case AnimationMode::Wave:
            // The sine is negative for half of each cycle, so the gradient sways back and forth;
            // at 2 radians a second a cycle takes about 3.14 seconds.
            return Time::Delta() * _waveAmplitude * static_cast<float>(std::sin(Time::Game() * _waveFrequency));
        case AnimationMode::Pulse:
            // The curve scales the scroll speed and is read at the fraction of the current cycle:
            // at 1.5 cycles a second, 1 second of game time gives 1.5 and so reads it at 0.5.
            return _pulseCurve.At(static_cast<float>(std::fmod(Time::Game() * _pulseSpeed, 1))) * Time::Delta() *
                   _gradientAnimationSpeed;
        case AnimationMode::None:
            break;
    }
    return 0;
}

void Describe(EnumBuilder<PerfectContinuity::AnimationMode>& e) {
    using enum PerfectContinuity::AnimationMode;
    e.Values<None, SmoothScroll, Wave, Pulse>();
}

void PerfectContinuity::ColorGradient::Describe(TypeBuilder<ColorGradient>& t) {
    t.Fields<&ColorGradient::bottomColor, &ColorGradient::middleColor, &ColorGradient::topColor>();
}

void PerfectContinuity::Describe(TypeBuilder<PerfectContinuity>& t) {
    using P = PerfectContinuity;
    t.Base<Component>();
    t.Fields<&P::_phase_1, &P::_mainRendr, &P::_centerAlign, &P::test, &P::_unfilledColor, &P::_colorGradients,
             &P::_animatedGradientStartIndex, &P::_animationMode, &P::_gradientAnimationSpeed, &P::_gradientScale,
             &P::_waveAmplitude, &P::_waveFrequency, &P::_pulseSpeed, &P::_pulseCurve>();
    t.Operations<&P::testFun, &P::ShowPerfect, &P::FillProgress, &P::NextColorGradient, &P::ResetColorGradient>();
    t.InjectOptional<&P::_comboProgress>();
}
REGISTER_COMPONENT(PerfectContinuity);

}  // namespace gameplay
