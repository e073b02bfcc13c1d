/*
 * Drives a hold by time. The press notes the start, the full height and the duration; each update
 * then takes the progress, moves the wipe, cuts the mesh if the tile shrinks, and completes the
 * tile at 1.
 */
#include "gameplay/tiles/drag/TileDragClocked.h"

#include "engine/draw/Camera.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"

namespace gameplay {

namespace {

double PlayClock() {
    const auto core = GamePlayCore::Instance();
    return core ? core->elapsedTime : Time::Game();
}

}  // namespace

void TileDragClocked::DoHitEffect(Vector3 position) {
    _holdStartTime = PlayClock() - holdStartTimeOffset;
    _originalHeight = Renderer()->Height();
    // 19.2 units at speed 9.6 last 2 s, and with a lead of 0.075 s the clock is through 1.925 s
    // after the press. Without speed the duration is 0 and `ClockFraction` stays 0.
    _noteDuration = cameraSpeed > 0 ? _originalHeight / cameraSpeed : 0;
    TileDragBase::DoHitEffect(position);
}

float TileDragClocked::ClockFraction() const {
    return isHit && _noteDuration > 0 ? Clamp01(static_cast<float>(PlayClock() - _holdStartTime) / _noteDuration) : 0;
}

void TileDragClocked::DoUpdateHitEffect() {
    // Whichever is further counts, the clock or the place of the press on the sinking body.
    const float pc = std::max(ClockFraction(), CalcProgressPercent(WorldYOf(_screenPosOnHit)));
    const bool shrinks = ShrinksWhileHeld();
    UpdateProgress(pc, !shrinks);
    PlayHoldParticleSystem();
    // Last, for a new wipe may build the whole mesh again.
    if (shrinks) Renderer()->GenerateShrinkingMesh((1 - pc) * _originalHeight);
    if (pc >= 1) CompleteTile();
}

void TileDragClocked::UpdateRenderer(float progress) { Renderer()->SetHoldHeight(Renderer()->Height() * progress); }

void TileDragClocked::PlayHoldParticleSystem() {
    const float y = ShowHeldPlace(WorldYOf(_screenPosOnHit));
    if (!CurrentCamera) return;
    // A quarter up the screen gives (0.5 - 1) * -1.3 = 0.65.
    Renderer()->SetWipeYPos((CurrentCamera->WorldToViewport({0, y, 0}).y * 2 - 1) * -1.3f);
    Renderer()->UpdateMaterial();  // the body has moved under it
}

// What shrinks away counts however early it is let go.
void TileDragClocked::OnPointerUp(const PointerEvent& event) {
    const bool completes = _shouldUpdateHitEffect && IsPressedBy(event) && ShrinksWhileHeld();
    if (!completes) return TileDragBase::OnPointerUp(event);
    // Passes over the drag version, which would end the hold without its bonus.
    TileBase::OnPointerUp(event);
    CompleteTile();
}

void TileDragClocked::OnUnused() {
    TileDragBase::OnUnused();
    _holdStartTime = _noteDuration = _originalHeight = 0;
}

}  // namespace gameplay
