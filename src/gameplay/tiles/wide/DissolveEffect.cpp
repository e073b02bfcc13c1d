/*
 * Moves an amount between 0 and 1 by a step per frame and writes it through a curve to the
 * sprite's own material. Setup has to fetch that material first, else the amount runs on without
 * being shown. Starting and reversing only set flags, so a change of direction goes on from the
 * amount reached.
 */
#include "gameplay/tiles/wide/DissolveEffect.h"

namespace gameplay {

void DissolveEffect::Setup() {
    if (_spriteRenderer) _material = _spriteRenderer->OwnMaterial();
}

void DissolveEffect::OnEnable() {
    if (_dissolveOnEnable) RunRoutine(StartLater());
}

Routine DissolveEffect::StartLater() {
    co_await Seconds(_dissolveDelay);
    Setup();
    StartDissolve();
}

void DissolveEffect::StartDissolve() {
    _isDissolving = true;
    _isReversing = false;
}

void DissolveEffect::ReverseDissolve() { _isDissolving = _isReversing = true; }

void DissolveEffect::Reset() {
    _isDissolving = false;
    _currentDissolveAmount = 0;
    if (_material) _material->SetFloat(CUT_OFF_AMOUNT_SHADER_PROPERTY, 0);
}

void DissolveEffect::HandleDissolve() {
    if (!_isDissolving) return;
    const float end = _isReversing ? 0 : 1;
    // A duration of 0.5 and a frame of 0.1 seconds give a step of 0.2; a duration of 0 or less
    // finishes in one frame.
    const float step = _dissolveDuration > 0 ? Time::Delta() / _dissolveDuration : 1;
    _currentDissolveAmount = MoveTowards(_currentDissolveAmount, end, step);
    _isDissolving = _currentDissolveAmount != end;
    if (_material) _material->SetFloat(CUT_OFF_AMOUNT_SHADER_PROPERTY, _dissolveAmountCurve.At(_currentDissolveAmount));
}

void DissolveEffect::Describe(TypeBuilder<DissolveEffect>& t) {
    using D = DissolveEffect;
    t.Base<Component>();
    t.Fields<&D::_spriteRenderer, &D::_dissolveOnEnable, &D::_dissolveDelay, &D::_dissolveDuration,
             &D::_dissolveAmountCurve>();
}
REGISTER_COMPONENT(DissolveEffect);

}  // namespace gameplay
