/*
 * Turns the perfect streak into a scale and a tilt of the target transform. A tile hit or
 * TriggerEffect leads to Grow, which raises two stored offsets and lets Pop play a short swell, or
 * to Reset, which clears both. OnFrame shrinks the offsets and writes them to the transform, but
 * leaves the scale to the pop while that plays.
 */
#include "gameplay/effects/stages/StreakTextEffect.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"

namespace gameplay {

void StreakTextEffect::OnCreate() {
    if (!_targetTransform) _targetTransform = Object();
}

// With the last value at 0, the first hit after enabling counts the whole streak as growth: a
// streak of 7 grows by 7.
void StreakTextEffect::OnEnable() {
    _lastValue = 0;
    NoteHitPrecisionLogic::OnTileHit_PointerDown.AddOnce(this, &StreakTextEffect::OnTileHit);
}

void StreakTextEffect::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &StreakTextEffect::OnTileHit);
}

// Growth is at least 1, so a call with an unchanged or smaller streak still pops; from 4 to 10 it
// is 6.
void StreakTextEffect::TriggerEffect(int streak) {
    if (!_targetTransform) _targetTransform = Object();  // it may never have been shown
    const auto value = static_cast<float>(streak);
    streak == 0 ? Reset() : Grow(value, std::max(value - _lastValue, 1.0f));
}

void StreakTextEffect::OnTileHit(const OnTileHit_PointerDownArgs&) {
    const auto value = static_cast<float>(*Counter::current_perfect_streak);
    if (value == 0) return Reset();
    // A loss ends the streak without a hit; the next one would not pop until it had outgrown the old.
    if (value < _lastValue) Reset();
    // An unchanged streak neither pops nor restarts the idle time.
    if (value > _lastValue) Grow(value, value - _lastValue);
}

// Both offsets are capped per axis. With the defaults, a growth of 5 adds 0.05 to the scale and 5
// degrees about z. The random factor comes after the clamp, so a tilt held at 15 ends between 12
// and 18, and the next growth clamps it again.
void StreakTextEffect::Grow(float value, float growth) {
    _timeSinceLastUpdate = 0;
    _lastValue = value;
    for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        auto &scale = _currentScaleMultiplier.*axis, &turn = _currentRotation.*axis;
        scale = std::min(scale + _scaleMultiplierAddOnValueChange.*axis * growth, _maxScaleMultiplier.*axis);
        turn = Clamp(turn + _rotationAddOnValueChange.*axis * growth, -(_maxRotation.*axis), _maxRotation.*axis) *
               Random::Float(1 - _randomAmountPercentage, 1 + _randomAmountPercentage);
    }
    Pop();
}

// The old sequence is ended first, so that two never drive the scale together. With an offset of
// 0.05 the defaults go from 1.05 up to 1.575 in 0.1 seconds and back in another 0.1.
void StreakTextEffect::Pop() {
    _popupSequence.Kill(true);
    const Vector3 base = _initalScale + _currentScaleMultiplier;
    _targetTransform->SetLocalScale(base);
    _popupSequence =
        Sequence(this)
            .Append(ScaleTo(_targetTransform, base * _popUpScaleMultiplier, _popUpDuration / 2).With(_popUpCurve))
            .Append(ScaleTo(_targetTransform, base, _popUpDuration / 2).With(_popDownCurve));
}

void StreakTextEffect::Reset() {
    _popupSequence.Kill(true);
    _currentScaleMultiplier = _currentRotation = Vector3::Zero;
    _timeSinceLastUpdate = _lastValue = 0;
    _targetTransform->SetLocalScale(_initalScale);
    _targetTransform->SetLocalRotation(Vector3::Zero);
}

void StreakTextEffect::OnFrame() {
    _timeSinceLastUpdate += Time::Delta();
    // Squaring makes the fade start gently: with a delay of 2 seconds, one second without growth
    // gives 0.5 and so a quarter of the full speed. The clamp on the next line keeps a long frame
    // from turning the offsets negative.
    const float idle = Clamp01(_timeSinceLastUpdate / _decayDelay);
    const float kept = 1 - Clamp01(Time::Delta() * idle * idle * _multiplierDecaySpeed);
    _currentScaleMultiplier = _currentScaleMultiplier * kept;
    _currentRotation = _currentRotation * kept;
    if (!_popupSequence.IsPlaying()) _targetTransform->SetLocalScale(_initalScale + _currentScaleMultiplier);
    _targetTransform->SetLocalRotation(_currentRotation);
}

void StreakTextEffect::Describe(TypeBuilder<StreakTextEffect>& t) {
    using S = StreakTextEffect;
    t.Base<Component>();
    t.Fields<&S::_targetTransform, &S::_initalScale, &S::_scaleMultiplierAddOnValueChange, &S::_maxScaleMultiplier,
             &S::_decayDelay, &S::_multiplierDecaySpeed, &S::_popUpScaleMultiplier, &S::_popUpDuration, &S::_popUpCurve,
             &S::_popDownCurve, &S::_rotationAddOnValueChange, &S::_maxRotation, &S::_randomAmountPercentage>();
    t.Operation<&S::TriggerEffect>();
}
REGISTER_COMPONENT(StreakTextEffect);

}  // namespace gameplay
