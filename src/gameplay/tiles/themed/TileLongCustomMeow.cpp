/*
 * Plays a held tile whose body is eaten from below while the finger stays on it. DoHitEffect keeps
 * the press as a point on the screen and sets shouldUpdateEffect; OnFrame then works out the lower
 * edge, moves the head and the bursts there, shortens the body and calls CompleteTile at the end.
 * Release and completion share EndHitEffect, but only completion plays the closing burst. The
 * haptic pulses run beside this in a routine of their own until a release clears isPlayingHaptic.
 */
#include "gameplay/tiles/themed/TileLongCustomMeow.h"

#include "app/kit/CorHelpers.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/GMTool.h"
#include "engine/device/Haptics.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"

namespace gameplay {

using app::CorHelpers;

void TileLongCustomMeow::OnCreate() {
    TileLong::OnCreate();
    showDebugLine = devtools::GMTool::isShowDebugLine;
}

// The burst hangs on the camera, and would outlive its theme there.
void TileLongCustomMeow::OnDestroy() {
    if (FxHitTileLongEnd) Destroy(FxHitTileLongEnd->Object());
}

void TileLongCustomMeow::SetSize(float sizeX, float sizeY) {
    TileLong::SetSize(sizeX, sizeY);
    const float width = PictureWidth(sizeX, sizeY);
    // The glows are widened by adding, so this may happen only once for a tile, however often it
    // gets a new size. A body scaled by 1.3 adds 0.3.
    if (!std::exchange(checkSetSizeTile, true))
        for (const auto& glow : {CatGlow1, CatGlow2})
            if (glow) glow->widthFactor += spriteLong->Object()->LocalScale().x - 1;
    if (feverSprite) CorHelpers::SetSizeX(feverSprite, width);
    if (FxHitTileLongEnd && CurrentCamera) FxHitTileLongEnd->Object()->SetParent(CurrentCamera->Object());
    if (headTile) {
        CorHelpers::SetSizeX(headTile, width);
        CorHelpers::SetLocalY(headTile->Object(), 0);
        headTile->SetAlpha(1);
    }
    if (!spriteEffectOverLay) return;
    // A fade still running from an earlier press would overwrite the alpha set below.
    KillTweens(spriteEffectOverLay);
    CorHelpers::SetSize(spriteEffectOverLay, sizeX, 30);
    spriteEffectOverLay->SetAlpha(0);
}

// The body hangs from its upper end, which is put at the tile's length. Shortening it later
// therefore takes from the lower end and leaves the top in place, and the middle of the hit box
// lies below that point: at -5 for a length of 10.
void TileLongCustomMeow::SetLengthSpriteLong(float length) {
    spriteEffect->SetLocalPosition(Vector3::Zero);
    CorHelpers::SetLocalY(spriteLong->Object(), length);  // first, for marks on the tile hear of the new length
    TileLong::SetLengthSpriteLong(length);
    if (feverSprite) CorHelpers::SetSizeY(feverSprite, length);
    if (_colliderLongSprite) _colliderLongSprite->offset.y = -length / 2;
}

// --- held

void TileLongCustomMeow::Hit(Vector3 position) {
    TileLong::Hit(position);
    // While a routine is pulsing, a further hit must not start a second one beside it.
    if (!isHit || !config::ConfigManager::Instance()->UseLongNoteHaptic() || isPlayingHaptic) return;
    isPlayingHaptic = true;
    RunRoutine(C_TransientHaptic());
}

Routine TileLongCustomMeow::C_TransientHaptic() {
    // Read once for each routine; the first pulse comes one interval after the hit.
    const auto pulse = config::ConfigManager::Instance()->configsFrb->GetLongNoteHapticSetting();
    while (isPlayingHaptic) {
        co_await Seconds(pulse.interval);
        Haptics::Current().Pulse(pulse.intensity, pulse.sharpness);
    }
}

void TileLongCustomMeow::DoHitEffect(Vector3 position) {
    if (CurrentCamera) posScreen = CurrentCamera->WorldToScreen(position).XY();
    FadeOverlay(1);
    if (FxHitTile) {
        FxHitTile->Object()->SetActive(true);
        FxHitTile->Play();
    }
    lastUpdatePos = trans->Position();
    shouldUpdateEffect = true;
}

void TileLongCustomMeow::FadeOverlay(float alpha) {
    if (!spriteEffectOverLay) return;
    KillTweens(spriteEffectOverLay);
    FadeTo(spriteEffectOverLay, alpha, 0.15f);
}

void TileLongCustomMeow::OnFrame() {
    if (!shouldUpdateEffect || !CurrentCamera) return;
    const auto finger = CurrentCamera->ScreenToWorld(WithZ(posScreen, 0));
    const auto anchor = spriteEffect->Position();
    // Zero stands for not yet measured. The first frame of a hold keeps how far the finger is
    // above the anchor, and later frames take that off, so eating starts at the anchor wherever
    // the tile was pressed. With the anchor at 2 and the finger at 3 it keeps 1; when the finger's
    // point reaches 5, the edge is at 4 and 2 units are eaten.
    if (distanceStartEffectNote == 0) distanceStartEffectNote = finger.y - anchor.y;
    const Vector2 edge{anchor.x, finger.y - distanceStartEffectNote};
    for (const auto& rider : std::initializer_list<Ref<Component>>{FxHitTile, FxHitTileLongEnd, headTile})
        if (rider) rider->Object()->SetPosition(edge);
    if (const float eaten = edge.y - anchor.y; eaten > 0) {
        // Taken each time from the full length, not from the size of the last frame, so that the
        // loss does not add up twice.
        spriteLong->size.y = std::max(SizeSpriteLong.y - eaten, 0.0f);
        FillFever(eaten, distanFillNoteWithTouch, SizeSpriteLong.y);
    }
    lastUpdatePos = {finger.x, edge.y, finger.z};
    if (GetYTop() <= edge.y) CompleteTile();
}

// --- let go, or held to its end

void TileLongCustomMeow::OnPointerUp(const PointerEvent& event) {
    const bool wasHeld = IsPressedBy(event);
    TileLong::OnPointerUp(event);
    if (!wasHeld || !isHit) return;
    EndHitEffect(false);
    Haptics::Current().Stop();
    isPlayingHaptic = false;
}

void TileLongCustomMeow::EndHitEffect(bool endTile) {
    if (endTile && FxHitTileLongEnd) {
        FxHitTileLongEnd->Object()->SetActive(true);
        FxHitTileLongEnd->Play();
    }
    FadeOverlay(0);
    // Back to not measured, so that the next hold takes its own distance.
    distanceStartEffectNote = 0;
    shouldUpdateEffect = false;
    if (!FxHitTile) return;
    FxHitTile->Stop();
    FxHitTile->Object()->SetActive(false);
}

// Raises the completion itself and does not go on to the base's OnHitCompleted, so listeners hear
// of it once and no bonus is added here. EndHitEffect comes first, since it keeps OnFrame from
// calling this again.
void TileLongCustomMeow::CompleteTile() {
    EndHitEffect(true);
    spriteLong->SetAlpha(0);
    if (headTile) headTile->SetAlpha(0);
    UpdateColors();
    OnTileHit_Completed.Raise(this);
    CompleteFever();
}

void TileLongCustomMeow::OnFeverModeActivate(const app::Message& message) {
    TileLong::OnFeverModeActivate(message);
    if (!ignoreFeverMess && feverSprite) ShowFever();
}

void TileLongCustomMeow::Describe(TypeBuilder<TileLongCustomMeow>& t) {
    using T = TileLongCustomMeow;
    t.Base<TileLong>();
    t.Fields<&T::spriteEffect, &T::distanFillNoteWithTouch, &T::FxHitTile, &T::FxHitTileLongEnd, &T::CatGlow1,
             &T::CatGlow2, &T::headTile, &T::spriteEffectOverLay>();
}
REGISTER_COMPONENT(TileLongCustomMeow);

}  // namespace gameplay
