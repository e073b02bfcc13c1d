/*
 * Makes an object grow, pop and tilt as the perfect streak rises through taps on a TileSpam.
 * OnTileHit adds to a stored growth and tilt and starts the pop, and OnFrame shrinks both during
 * the tap phase. The pop and the decay both write the object's scale, so the decay leaves it alone
 * while a pop is alive. The tilt reaches the object through the decay alone.
 */
#include "gameplay/effects/rapid/SpamNoteVisualHandler.h"

#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/tiles/wide/TileSpam.h"

namespace gameplay {

void SpamNoteVisualHandler::OnEnable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.AddOnce(this, &SpamNoteVisualHandler::OnTileHit);
}

// The tile comes again for another note.
void SpamNoteVisualHandler::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &SpamNoteVisualHandler::OnTileHit);
    ResetScaleAndRotation();
    // Has to follow the reset, which stores the running streak here. From 0, the first tap after
    // the tile returns counts the whole streak: at 30 it grows by 0.3 at once.
    _lastValue = 0;
}

void SpamNoteVisualHandler::OnTileHit(const OnTileHit_PointerDownArgs& args) {
    if (!args.Tile.As<TileSpam>()) return;
    const auto streak = static_cast<float>(*Counter::current_perfect_streak);
    if (streak == 0) return ResetScaleAndRotation();
    // The streak may have risen by more than one since the last step, and each point counts. If it
    // has not risen, nothing changes.
    const float steps = streak - _lastValue;
    if (steps <= 0) return;
    _lastValue = streak;
    _timeSinceLastUpdate = 0;
    for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        float &grown = _currentScaleMultiplier.*axis, &tilt = _currentRotation.*axis;
        // Five steps of 0.01 add 0.05. The growth is capped at 2, which on an initial scale of 1
        // makes 3 at most.
        grown = std::min(grown + _scaleMultiplierAddOnValueChange.*axis * steps, _maxScaleMultiplier.*axis);
        // The random factor comes after the clamp, so a tilt of 15 degrees ends between 12 and 18.
        tilt = Clamp(tilt + _rotationAddOnValueChange.*axis * steps, -(_maxRotation.*axis), _maxRotation.*axis) *
               Random::Float(1 - _randomAmountPercentage, 1 + _randomAmountPercentage);
    }
    StartScalePopSequence();
}

void SpamNoteVisualHandler::StartScalePopSequence() {
    StopScalePopSequence();
    // The growth is added to the initial scale, not multiplied. With 1 + 0.05 the pop rises to
    // 1.575 and settles at 1.05, each half taking 0.1 seconds.
    const Vector3 rest = _initalScale + _currentScaleMultiplier;
    _popupSequence = Sequence(this);
    _popupSequence.Append(ScaleTo(Object(), rest * _popUpScaleMultiplier, _popUpDuration / 2).With(Ease::OutQuad))
        .Append(ScaleTo(Object(), rest, _popUpDuration / 2).With(Ease::OutQuad));
}

void SpamNoteVisualHandler::OnFrame() {
    if (_tileSpam && _tileSpam->IsInTapPhase()) DecayScaleAndRotation();
}

void SpamNoteVisualHandler::DecayScaleAndRotation() {
    _timeSinceLastUpdate += Time::Delta();
    // Squared below: one second into a delay of two gives 0.5, hence a quarter of the full speed.
    // A delay of 0 means full speed at once.
    const float idle = _decayDelay > 0 ? Clamp01(_timeSinceLastUpdate / _decayDelay) : 1;
    // The clamp keeps this between 0 and 1, so a very long frame ends at zero instead of turning
    // the signs.
    const float kept = 1 - Clamp01(Time::Delta() * _multiplierDecaySpeed * idle * idle);
    _currentScaleMultiplier *= kept;
    _currentRotation *= kept;
    if (!_popupSequence.IsAlive()) Object()->SetLocalScale(_initalScale + _currentScaleMultiplier);
    Object()->SetLocalRotation(_currentRotation);
}

void SpamNoteVisualHandler::ResetScaleAndRotation() {
    // The pop must end before the scale is written below, or it would overwrite it.
    StopScalePopSequence();
    _currentScaleMultiplier = _currentRotation = Vector3::Zero;
    _timeSinceLastUpdate = 0;
    _lastValue = static_cast<float>(*Counter::current_perfect_streak);
    Object()->SetLocalScale(_initalScale);
    Object()->SetLocalRotation(Vector3::Zero);
}

void SpamNoteVisualHandler::Describe(TypeBuilder<SpamNoteVisualHandler>& t) {
    using H = SpamNoteVisualHandler;
    t.Base<Component>();
    t.Fields<&H::_tileSpam, &H::_initalScale, &H::_scaleMultiplierAddOnValueChange, &H::_maxScaleMultiplier,
             &H::_rotationAddOnValueChange, &H::_maxRotation, &H::_randomAmountPercentage, &H::_decayDelay,
             &H::_multiplierDecaySpeed, &H::_popUpScaleMultiplier, &H::_popUpDuration>();
}
REGISTER_COMPONENT(SpamNoteVisualHandler);

}  // namespace gameplay
