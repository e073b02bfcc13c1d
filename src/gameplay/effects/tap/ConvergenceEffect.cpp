/*
 * Keeps sparks on the spot where a held tile is touched, and hands over to a burst when that tile
 * is completed. SetUp listens to the tile's events; OnLateFrame then moves the sparks, or waits
 * for the burst to die. A release only stops the sparks: Complete comes later, once the tile has
 * left the board. The owner is expected to answer OnComplete with ResetState, which lets go of the
 * tile and takes the burst back.
 */
#include "gameplay/effects/tap/ConvergenceEffect.h"

#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/drag/TileDragBase.h"
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "ui/navigation/widgets/layout/SpriteAspect.h"

namespace gameplay {

void ConvergenceEffect::OnCreate() {
    if (!_convergenceParticle) _convergenceParticle = Object()->GetInChildren<ParticleSystem>();
    if (!_spriteAspect) _spriteAspect = GetComponent<navigation::SpriteAspect>();
}

// During its burst that hangs on the camera.
void ConvergenceEffect::OnDestroy() {
    if (_isPlayingEndEffect && _endEffect) Destroy(_endEffect->Object());
}

// The burst and the former tile are dropped before the subject is looked at, so handlers never
// pile up over repeated calls. An unfit subject leaves no tile, and the next OnLateFrame completes
// the effect.
void ConvergenceEffect::SetUp(const TapEffectSubject& subject) {
    ResetEndEffect();
    LeaveTile();
    const auto* args = std::get_if<OnTileHit_PointerDownArgs>(&subject);
    if (!args || !args->Tile) return;
    _currentTile = args->Tile;
    tileIndex = _currentTile->globalIndex;
    _currentTile->OnTileHit_Completed.Add(this, &ConvergenceEffect::OnTileCompleted);
    _currentTile->OnTileHit_PointerUp.Add(this, &ConvergenceEffect::OnTileReleased);
    _shouldFollowTile = true;
    Follow();
    if (_spriteAspect) FitToTile();
}

void ConvergenceEffect::FitToTile() {
    if (const auto held = _currentTile.As<TileLong>(); held && held->spriteLong) {
        _spriteAspect->SetSpriteParent(held->spriteLong);
        _spriteAspect->UpdateTransform();
    } else if (_currentTile.As<TileDragBase>()) {
        _spriteAspect->SetAspectType(navigation::SpriteAspectType::EnvelopParent);
        _spriteAspect->Object()->SetActive(true);
        const auto size = _currentTile->GetSizeRender();
        // Only the width comes from the ribbon. One that measures next to nothing both ways leaves
        // the size as it was.
        if (size.x > 0.01f || size.y > 0.01f) _spriteAspect->UpdateTransform({size.x, 1.2f});
    }
}

void ConvergenceEffect::Follow() {
    const auto drag = _currentTile.As<TileDragBase>();
    if (const Ref<TileDragBaseRenderer> ribbon = drag ? drag->Renderer() : nullptr) {
        // A ribbon without height counts as share 0. At share 0.25 of a height of 8 the sparks sit
        // 2 above its foot, in the ribbon's own space, hence ToWorld.
        const float share = ribbon->Height() > 0 ? drag->GetCompletePercent() : 0;
        const float x = ribbon->GetPositionAtHeight(Clamp01(share)).x;
        Object()->SetPosition(ribbon->Object()->ToWorld({x, share * ribbon->Height()}));
    } else if (const auto slide = _currentTile.As<SlideTile>()) {
        // Half way along a roundLength of 4 this adds 2. The x is read at this y, before _yOffset
        // lifts the sparks above the path.
        const float y = slide->trans->Position().y + Clamp01(slide->progress) * slide->roundLength;
        Object()->SetPosition(Vector2{slide->GetPosXByY(y), y + _yOffset});
    } else {
        Object()->SetPosition(_currentTile->trans->Position() + Vector3{0, _yOffset, 0});
    }
}

void ConvergenceEffect::PlayEffect(float) {
    if (!_convergenceParticle) return Complete();
    _isPlaying = true;
    _convergenceParticle->Object()->SetActive(true);
    _convergenceParticle->Play();
}

void ConvergenceEffect::OnLateFrame() {
    if (_isPlayingEndEffect) {
        if (_endEffect->IsAlive()) return;
        ResetEndEffect();
        return Complete();
    }
    // A tile that was let go, or lost, leaves the board without being complete.
    const bool isOnBoard = _currentTile && _currentTile->Object()->IsActive() && _currentTile->globalIndex == tileIndex;
    // A tile set up as 7 and handed out again as 12 fails the index test, though it is the same
    // active object.
    if (!isOnBoard) return StopEffect(true);
    if (_shouldFollowTile) Follow();
}

// --- its end

void ConvergenceEffect::OnTileReleased(const Ref<TileBase>& tile, Vector3) {
    if (tile == _currentTile) StopEffect(false);
}

void ConvergenceEffect::OnTileCompleted(const Ref<TileBase>& tile) {
    if (tile == _currentTile) TriggerEndEffect();
}

void ConvergenceEffect::TriggerEndEffect() {
    LeaveTile();
    // Not immediate, since Complete has to wait until OnLateFrame sees the burst die.
    StopEffect(false);
    if (!_endEffect) return Complete();
    const auto& burst = _endEffect->Object();
    if (const auto core = GamePlayCore::Instance(); core && core->trans) burst->SetParent(core->trans, Keep::World);
    burst->SetPosition(Object()->Position());
    burst->SetActive(true);
    _endEffect->Play();
    _isPlayingEndEffect = true;
}

void ConvergenceEffect::StopEffect(bool immediate) {
    _shouldFollowTile = false;
    // _isPlaying is set only where _convergenceParticle exists, so the particles need no null test
    // here.
    if (std::exchange(_isPlaying, false)) {
        _convergenceParticle->StopAndClear();
        _convergenceParticle->Object()->SetActive(false);
    }
    if (!immediate) return;
    ResetEndEffect();
    Complete();
}

void ConvergenceEffect::ResetEndEffect() {
    _isPlayingEndEffect = false;
    if (!_endEffect) return;
    const auto& burst = _endEffect->Object();
    _endEffect->StopAndClear();
    burst->SetActive(false);
    if (burst->Parent() == Object()) return;
    // Keep::World leaves the burst where it was, so its local position is zeroed afterwards.
    burst->SetParent(Object(), Keep::World);
    burst->SetLocalPosition(Vector3::Zero);
}

void ConvergenceEffect::LeaveTile() {
    const auto tile = std::exchange(_currentTile, nullptr);
    if (!tile) return;
    tile->OnTileHit_Completed.Remove(this, &ConvergenceEffect::OnTileCompleted);
    tile->OnTileHit_PointerUp.Remove(this, &ConvergenceEffect::OnTileReleased);
}

void ConvergenceEffect::ResetState() {
    ResetEndEffect();
    LeaveTile();
    // Immediate would call Complete, whose listener calls ResetState again, without end.
    StopEffect(false);
    GamePlayTapEffect::ResetState();
}

void ConvergenceEffect::Describe(TypeBuilder<ConvergenceEffect>& t) {
    using C = ConvergenceEffect;
    t.Base<GamePlayTapEffect>();
    t.Fields<&C::_convergenceParticle, &C::_endEffect, &C::_yOffset, &C::_spriteAspect>();
}
REGISTER_COMPONENT(ConvergenceEffect);

}  // namespace gameplay
