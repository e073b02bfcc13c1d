/*
 * Shows and breaks a tile that vanishes while fever lasts. Setup makes a used tile whole again and
 * a fever message changes isFeverMode; both end in SetCorrectState, which switches picture and hit
 * box together. A hit and a shield hit share DoHitEffect, but only the hit marks the tile as
 * played.
 */
#include "gameplay/tiles/short/TileShortRed.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

// The picture stays hidden until Setup has placed the tile. A tile made in the middle of fever has
// missed the message, so the core is asked as well. Without a sprite neither happens.
void TileShortRed::OnCreate() {
    TileBase::OnCreate();
    if (!sprite) return;
    sprite->SetEnabled(false);
    app::MessageBus::Subscribe(app::MessageBusType::FeverModeColor, {this, &TileShortRed::OnFeverModeActivate});
    const auto core = GamePlayCore::Instance();
    isFeverMode = core && core->IsInFeverMode();
}

void TileShortRed::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                         float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    SetSize(sizeX, sizeY);
    if (particle) particle->SetActive(false);
    trans->SetPosition(Vector2{x, y});
    if (sprite) {
        // A tween left from the last use could change the alpha again after it is set.
        KillTweens(sprite);
        sprite->SetAlpha(1);
    }
    SetCorrectState();
}

void TileShortRed::SetSize(float sizeX, float sizeY) {
    // With scaleTileY 1.5 and a tile height of 4 the picture is 6 high.
    if (sprite) app::CorHelpers::SetSize(sprite, PictureWidth(sizeX, sizeY), scaleTileY * sizeY);
}

void TileShortRed::SetCorrectState() {
    if (sprite) sprite->SetEnabled(!isFeverMode);
    SetEnableHitbox(!isFeverMode);
}

void TileShortRed::OnFeverModeActivate(const app::Message& message) {
    if (ignoreFeverMess) return;
    isFeverMode = IsFeverColor(message);
    SetCorrectState();
}

// The base class's Hit isn't called, so the flags, the rank, the event and the completion are all
// handled here. The flags are set before listeners hear of it.
void TileShortRed::Hit(Vector3 position) {
    isHit = isEntered = true;
    isShieldHit = false;
    if (hit_box) hit_box->rank = HitRank::Done;
    DoHitEffect(position);
    OnTileHit_PointerDown.Raise(this, position);
    HapticFeedbackController::Instance()->PlayHaptic();
    songs::AudioEffectManager::Instance()->PlayBreakNote();
    OnHitCompleted();
}

// Leaves isHit and the rank as they are and completes nothing; it only looks broken.
void TileShortRed::ShieldHit(Vector3 position) {
    isShieldHit = true;
    DoHitEffect(position);
    OnShieldHit.Raise(this, position);
}

void TileShortRed::DoHitEffect(Vector3) {
    if (sprite) sprite->SetAlpha(0.2f);
    if (particle) particle->SetActive(true);
}

void TileShortRed::Describe(TypeBuilder<TileShortRed>& t) {
    t.Base<TileBase>();
    t.Fields<&TileShortRed::scaleTileY, &TileShortRed::particle>();
}
REGISTER_COMPONENT(TileShortRed);

}  // namespace gameplay
