/*
 * Runs a tile that is pressed at its lower end and then followed along its path. Setup lays body,
 * touch area and wick. A press goes through OnHit to Hit; if it counts, OnLateFrame turns the
 * finger's last place on the screen into progress until the path is complete, left or released.
 * These ends meet in EndHitEffect, after which _hasExited refuses presses until the next Setup.
 * _shouldUpdateHitEffect marks a counted hold that is running, while a press that did not count
 * holds without progress.
 */
#include "gameplay/tiles/drag/TileDragBase.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Tween.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/ISnapPosition.h"
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"
#include "player/session/GlobalService.h"

namespace gameplay {

bool TileDragBase::ShrinksWhileHeld() { return app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled(); }

// --- its form

void TileDragBase::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                         float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    _manualContentSpeed = manualContentSpeed;
    // Duration 2 at speed 6 and scale 1 is 12 long; with sizeY 2 and a manual speed of 1.5, 1 is
    // taken off. The result is never shorter than sizeY.
    const float length = note ? note->durationScaleApplied * speed / scale - sizeY * (manualContentSpeed - 1) : 0;
    contentSize.y = std::max(length, sizeY);
    trans->SetPosition(Vector2{x, y});
    _progress = 0;
    _hasExited = _shouldUpdateHitEffect = isUnderFinger = false;
    if (_scoreBonus) _scoreBonus->ResetMe(true);
    if (_holdParticleSystem) _holdParticleSystem->StopAndClear();
    // The fade from the last hold would otherwise go on and overwrite the full alpha set next.
    KillTweens(this);
    SetAlpha(1);
    SetRank(false);
    Renderer()->SetHoldHeight(0);
    SetSize(sizeX, contentSize.y);
    SetupNoteMesh();
    // Touch area and wick are read off the body, so they come after its height and width are set.
    UpdateCollider();
    if (wick) wick->Object()->SetActive(true);
    Show(burning, false);
    LayWick(tileSizeY / 2);
}

void TileDragBase::SetSize(float sizeX, float sizeY) {
    const auto body = Renderer();
    body->SetHeight(sizeY);
    body->SetNoteWidth(sizeX);
    body->UpdateMesh();
}

void TileDragBase::UpdateCollider() {
    constexpr std::size_t Steps = 40;
    if (!_polygonCollider) return;
    const auto body = Renderer();
    auto& corners = _polygonCollider->points;
    const auto* shape = dynamic_cast<const IShapeProvider*>(body.Get());
    if (!shape) {
        // A body without a shape of its own gets an upright box: width 2 with a multiplier of 1.5
        // reaches from -1.5 to 1.5.
        const float half = body->NoteWidth() * _colliderWidthMultiplier / 2;
        corners = {{-half, 0}, {half, 0}, {half, body->Height()}, {-half, body->Height()}};
        return;
    }
    // Up the left edge and down the right one.
    corners.resize(2 * (Steps + 1));
    Vector2 way = Vector2::Up;
    for (std::size_t i = 0; i <= Steps; ++i) {
        const auto [middle, width] = shape->GetShapeAt(static_cast<float>(i) / Steps);
        const Vector2 onward = shape->GetShapeAt(static_cast<float>(std::min(i + 1, Steps)) / Steps).position - middle;
        // At the last step, and where points coincide, there is no way onward, so the direction
        // before it is kept.
        if (onward.Length() > 1e-5f) way = onward.Normalized();
        // The way turned to its right: straight up (0, 1) gives (1, 0). The left edge fills the
        // list from the front and the right one from the back, which closes the loop without a
        // crossing.
        const Vector2 side = Vector2{way.y, -way.x} * (_colliderWidthMultiplier * width / 2);
        corners[i] = middle - side;
        corners[corners.size() - 1 - i] = middle + side;
    }
}

Vector2 TileDragBase::PointAt(float localY) const {
    const auto body = Renderer();
    return body->GetPositionAtHeight(body->Height() > 0 ? Clamp01(localY / body->Height()) : 0);
}

void TileDragBase::LayWick(float from) {
    // Long paths get wider steps, which bounds the number of points: at a length of 300 they are
    // 0.75 apart.
    constexpr float Step = 0.3f, MostSteps = 400;
    const float to = contentSize.y - RingBelowTop;
    if (flame) flame->SetLocalPosition(PointAt(std::min(from, to)));
    if (ring) ring->SetLocalPosition(PointAt(to));
    if (!wick) return;
    wick->points.clear();
    // Counted from the ring, so that the points stay where they are while it burns down.
    for (float y = to; y > from; y -= std::max(Step, to / MostSteps)) wick->points.push_back(WithZ(PointAt(y), 0));
    if (from < to) wick->points.push_back(WithZ(PointAt(from), 0));
}

float TileDragBase::GetPosXByY(float y) const { return trans->Position().x + PointAt(y - trans->Position().y).x; }
float TileDragBase::GetPosXofTail() const { return Renderer()->GetPositionAtHeight(1).x; }

int TileDragBase::GetCorrectEndLane() const {
    // The tail's offset is rounded to whole lanes: from lane 1, a tail 2.1 lane widths to the
    // right ends in lane 3, or in the last lane if there are fewer.
    return tileSizeX > 0 ? Clamp(lane + RoundToInt(GetPosXofTail() / tileSizeX), 0, GamePlayCore::MAX_LANE - 1) : lane;
}

bool TileDragBase::IsTouchableAreaOutOfScreen(float bottomY) const {
    // Position is the lower end, the only place where a press counts, so a long body still in view
    // does not matter.
    return trans->Position().y < bottomY - MISS_BOTTOM_OFFSET;
}

void TileDragBase::SetRank(bool isDone) {
    const auto rank = isDone ? HitRank::Done : HitRank::Normal;
    if (hit_box) hit_box->rank = rank;
    if (_polygonCollider) _polygonCollider->rank = rank;
}

void TileDragBase::SetAlpha(double alpha) {
    Renderer()->SetMainAlpha(static_cast<float>(alpha));
    Renderer()->SetHoldAlpha(static_cast<float>(alpha));
}

// --- the press

void TileDragBase::OnPointerDown(const PointerEvent& event) {
    // Asked before the check below, so a tile that was hit resumes the game even if it takes no
    // more presses.
    if (const auto core = GamePlayCore::Instance(); core && isHit) core->UnPauseInterup();
    if (!_hasExited) TileBase::OnPointerDown(event);
}

void TileDragBase::OnHit(const PointerEvent& event) {
    const auto core = GamePlayCore::Instance();
    if (isHit || (core && core->isEnded)) return;
    Hit(event.press.world);
    // Only here is a finger known to be on the tile. After a direct call of Hit it stays false,
    // and OnLateFrame does not test the path.
    isUnderFinger = isHit;
}

// It counts at the lower end only. Ticks begin either way, as they do on a long tile.
void TileDragBase::Hit(Vector3 position) {
    if (isHit || isShieldHit || player::GlobalService::Instance()->isBlockOnFreeRevive) return;
    isEntered = true;
    // A tile at 5 with tileSizeY 2 takes presses below 7. A press further up leaves isHit false,
    // so the tile can be pressed again.
    isHit = position.y < trans->Position().y + tileSizeY &&
            (!checkHitTileCustomLogic || checkHitTileCustomLogic->ShoudBeCountAsHit(this, position));
    if (CurrentCamera) _screenPos = _screenPosOnHit = CurrentCamera->WorldToScreen(position).XY();
    _holdPosition = position;
    SetPositionOnHit(PositionAtPress());
    if (isHit) {
        SetRank(true);
        if (_signalBus && ShrinksWhileHeld())
            _signalBus->Fire(app::StartCameraZoomSignal{_zoomInPercentage, _zoomDuration});
        DoHitEffect(position);
        OnTileHit_PointerDown.Raise(this, position);
    }
    OnHoldStop();  // of an earlier press that did not count
    SetIsHold(true);
    if (config::ConfigManager::Instance()->UseLongNoteHaptic()) pulses = RunRoutine(C_TransientHaptic());
    ticks = RunRoutine(HoldTick());
}

Routine TileDragBase::C_TransientHaptic() {
    const auto pulse = config::ConfigManager::Instance()->configsFrb->GetLongNoteHapticSetting();
    while (true) {
        // The wait comes first, so a very short hold gives no pulse. The loop ends only when
        // OnHoldStop stops it.
        co_await Seconds(pulse.interval);
        Haptics::Current().Pulse(pulse.intensity, pulse.sharpness);
    }
}

// The first step follows in this frame, once the press has been graded.
void TileDragBase::DoHitEffect(Vector3 position) {
    _shouldUpdateHitEffect = true;
    Show(burning, true);
    OnDoHitEffect.Raise(position);
}

// --- the hold

void TileDragBase::OnDrag(const PointerEvent& event) {
    OnTileDragEvent.Raise(event);
    // Listeners get each drag, but only the finger that pressed the tile moves the hold.
    if (!_shouldUpdateHitEffect || !IsPressedBy(event)) return;
    _screenPos = event.now.screen;
    if (Distance(event.now.world.XY(), _holdPosition.XY()) >= 0.1f) _holdPosition = event.now.world;
}

void TileDragBase::OnLateFrame() {
    if (_shouldUpdateHitEffect) DoUpdateHitEffect();
    // The update may just have completed the tile and cleared the flag. Without the second test a
    // finished tile could also be reported as left.
    if (!_shouldUpdateHitEffect || !isUnderFinger || !CurrentCamera) return;
    // No event tells of this once another tile has come between finger and path.
    const auto finger = CurrentCamera->ScreenToWorld(WithZ(_screenPos, 0));
    if (!IsOnPath(finger.XY())) LeavePath(finger);
}

float TileDragBase::WorldYOf(Vector2 screen) const {
    return CurrentCamera ? CurrentCamera->ScreenToWorld(WithZ(screen, 0)).y : _holdPosition.y;
}

void TileDragBase::DoUpdateHitEffect() {
    // The height is worked out again from the screen, because a resting finger rises in the world
    // as the camera climbs.
    _holdPosition.y = WorldYOf(_screenPos);
    const float pc = CalcProgressPercent(_holdPosition.y);
    UpdateProgress(pc, true);
    PlayHoldParticleSystem();
    // The unrounded value decides: 0.9996 is already shown as 1, but does not complete the tile.
    if (pc >= 1) CompleteTile();
}

float TileDragBase::CalcProgressPercent(float worldY) const {
    // The ring counts as the end, not the top. If it lay 1 below the top of a path of 10, a finger
    // 4.5 above the lower end would be at 0.5.
    return Clamp01((worldY - trans->Position().y) / (contentSize.y - RingBelowTop));
}

void TileDragBase::UpdateProgress(float pc, bool updateRenderer) {
    const float rounded = Round(pc * 1000) / 1000;
    // Progress only grows, so sliding back undoes nothing, and changes lost in the rounding to
    // thousandths do not redraw the body.
    if (rounded <= _progress) return;
    _progress = rounded;
    if (updateRenderer) UpdateRenderer(_progress);
}

void TileDragBase::PlayHoldParticleSystem() {
    if (!ShrinksWhileHeld()) ShowHeldPlace(trans->Position().y + Renderer()->GetPositionAtHeight(_progress).y);
}

float TileDragBase::ShowHeldPlace(float worldY) {
    // A snap place replaces the finger's height, and the caller gets back the height that was
    // used.
    if (Vector3 snap; _snapPosition && noteData && _snapPosition->GetSnapPosition(this, snap)) worldY = snap.y;
    LayWick(std::max(worldY - trans->Position().y, tileSizeY / 2));
    if (!_holdParticleSystem) return worldY;
    _holdParticleSystem->Object()->SetPosition(Vector2{GetPosXByY(worldY), worldY});
    // Called in each frame of the hold, so particles that already play are not started again.
    if (!_holdParticleSystem->IsPlaying()) _holdParticleSystem->Play();
    return worldY;
}

// --- its end

bool TileDragBase::IsOnPath(Vector2 world) const {
    const auto holds = [world](const Ref<HitArea>& area) {
        return area && area->Contains(area->Object()->ToLocal(world));
    };
    return holds(_polygonCollider) || holds(hit_box);
}

void TileDragBase::OnPointerExit(const PointerEvent& event) {
    // The pointer also exits when something else comes in front, so the place itself is tested
    // before the hold is given up.
    if (IsPressedBy(event) && IsHold() && !IsOnPath(event.now.world.XY())) LeavePath(event.now.world);
}

void TileDragBase::LeavePath(Vector3 position) {
    SetIsHold(false);
    OnTileHit_PointerUp.Raise(this, position);
    // A press that did not count only stops holding here; _hasExited stays false and the tile can
    // be tried again.
    if (_shouldUpdateHitEffect) EndHitEffect();
}

void TileDragBase::OnPointerUp(const PointerEvent& event) {
    if (!IsPressedBy(event)) return;
    TileBase::OnPointerUp(event);
    if (_shouldUpdateHitEffect) EndHitEffect();
}

void TileDragBase::OnHoldStop() {
    ticks.Stop();
    pulses.Stop();
}

void TileDragBase::CompleteTile() {
    // Ends the hold first, so that the flag is down before bonus and completion are reported.
    EndHitEffect();
    if (_scoreBonus) bonus = _scoreBonus->AddAndShowScore(this);  // the score reads it when it hears of the end
    OnHitCompleted();
}

void TileDragBase::OnHitCompleted() {
    SetIsHold(false);
    HapticOfHeldTile();
    TileBase::OnHitCompleted();
}

void TileDragBase::EndHitEffect() {
    _shouldUpdateHitEffect = false;
    _hasExited = true;
    SetIsHold(false);
    Haptics::Current().Stop();
    if (_holdParticleSystem) _holdParticleSystem->Stop();
    if (wick) wick->Object()->SetActive(false);
    if (_signalBus) _signalBus->Fire(app::StopCameraZoomSignal{0.1f});
    // A shrinking tile vanishes at once; the other kind stays and dims to 0.2 within 0.08 seconds.
    if (ShrinksWhileHeld()) return trans->SetActive(false);
    TweenValue(this, 1, 0.2, 0.08f, &TileDragBase::SetAlpha);
}

void TileDragBase::OnUnused() {
    if (_shouldUpdateHitEffect) EndHitEffect();  // the board was cleared under the finger
    // A fade still running would carry over into the tile's next use.
    KillTweens(this);
}

void TileDragBase::Describe(TypeBuilder<TileDragBase>& t) {
    using T = TileDragBase;
    t.Base<TileBase>();
    t.Fields<&T::holdStartTimeOffset, &T::_polygonCollider, &T::_colliderWidthMultiplier, &T::_scoreBonus,
             &T::_holdParticleSystem, &T::wick, &T::flame, &T::ring, &T::burning, &T::_zoomInPercentage,
             &T::_zoomDuration>();
    // Both may be absent, so each use tests them first.
    t.InjectOptional<&T::_snapPosition>();
    t.InjectOptional<&T::_signalBus>();
}

}  // namespace gameplay
