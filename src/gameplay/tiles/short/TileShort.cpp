/*
 * Runs a tile that a single tap completes. Setup readies it for a note; Hit lets the base decide
 * whether the tap counts, then plays the effect of its grade and reports completion. The grade
 * travels through a field and not through Hit: Haptic stores it and OnTap reads it, so Haptic has
 * to be called before OnTap. While it is NONE, neither effect is played.
 */
#include "gameplay/tiles/short/TileShort.h"

#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "devtools/GMTool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"

namespace gameplay {

using app::CorHelpers;

void TileShort::OnCreate() {
    TileBase::OnCreate();
    if (!sprite) return;
    ShowMainSprite(false);
    showDebugLine = devtools::GMTool::isShowDebugLine;
}

void TileShort::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                      float scale, const Ref<SceneObject>& syncLine, int index, float) {
    // The base is given a content speed of 1; the value the caller passes is dropped, also for
    // derived tiles that forward theirs.
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, 1);
    // Otherwise the grade of an earlier note could choose the effect for this one.
    grade = HitPrecision::NONE;
    SetSize(sizeX, sizeY);
    trans->SetPosition(Vector2{x, y});
    if (sprite) {
        // The fade that DoHitEffect starts has to end before the alpha is set, or it could pull
        // the new note's picture back towards 0.2.
        KillTweens(sprite);
        sprite->SetAlpha(1);
    }
    ShowMainSpriteOutsideFever();
    if (avtRer) avtRer->Object()->SetActive(false);
    if (objTileLine) objTileLine->SetActive(true);
    if (endHitEffect) endHitEffect->SetPosition(Vector2{endHitEffect->Position().x, GetYTop()});
    // Without a current camera both effects are set up with null.
    const auto camera = CurrentCamera ? CurrentCamera->Object() : nullptr;
    perfectAnim.Setup(camera);
    greatAnim.Setup(camera);
}

void TileShort::SetSize(float sizeX, float sizeY) {
    if (sprite) {
        // The height is a share of the slot: with scaleTileY at 0.5 a slot of 400 gives a picture
        // 200 high. The fever picture below gets the same size, but not the padding.
        CorHelpers::SetSize(sprite, PictureWidth(sizeX, sizeY), scaleTileY * sizeY);
        const auto& object = sprite->Object();
        if (isUsePadding) object->SetLocalScale(object->LocalScale() * Vector3{paddingTile.x, paddingTile.y, 1});
    }
    if (feverSprite) CorHelpers::SetSize(feverSprite, PictureWidth(sizeX, sizeY), scaleTileY * sizeY);
    if (centerEffectWhenHit) centerEffectWhenHit->Object()->SetPosition(trans->Position().XY() + Vector2{0, sizeY / 2});
}

void TileShort::ShowMainSprite(bool on) {
    if (sprite) sprite->SetEnabled(on);
}

void TileShort::Hit(Vector3 position) {
    if (isHit) return;
    TileBase::Hit(position);
    // The base sets isHit only for a tap that it accepts. Without this second check a rejected tap
    // would still show an effect and complete the tile.
    if (!isHit) return;
    OnTap(position);
    OnHitCompleted();
}

void TileShort::OnTap(Vector3) {
    // With DefaultTextEffect on, the tile's own effects for both grades stay out.
    if (app::Singleton::FeatureConfig()->DefaultTextEffect.IsEnabled()) return;
    if (grade == HitPrecision::PERFECT) perfectAnim.Hit(EffectPlace());
    if (grade == HitPrecision::GREAT) greatAnim.Hit(EffectPlace());
}

Vector3 TileShort::EffectPlace() const { return trans->Position() + Vector3{0, tileSizeX / 2, 0}; }

void TileShort::DoHitEffect(Vector3 position) {
    TileBase::DoHitEffect(position);
    // The fever picture drops to 0.2 at once, while the main one takes 0.08 seconds to get there.
    if (feverSprite) feverSprite->SetAlpha(0.2f);
    if (sprite) FadeTo(sprite, 0.2f, 0.08f);
}

// Called by the grading, while the press is still being dealt with.
void TileShort::Haptic(HitPrecision newGrade, std::optional<HapticTypes> type) {
    // Stored before the flag is looked at, because OnTap needs the grade even when vibration is
    // off.
    grade = newGrade;
    const auto& feature = app::Singleton::FeatureConfig()->NoteHapticFeedBack;
    if (!feature.IsEnabled()) return;
    using enum config::NoteHapticCondition;
    const auto wanted = feature.Config().HapticShortNote;
    // All lets every grade through and Perfect only a perfect tap; with any other setting a short
    // tile does not vibrate here.
    if (wanted == All || (wanted == Perfect && grade == HitPrecision::PERFECT)) TileBase::Haptic(grade, type);
}

void TileShort::OnFeverModeActivate(const app::Message& message) {
    TileBase::OnFeverModeActivate(message);
    ShowMainSpriteOutsideFever();
}

void TileShort::Describe(TypeBuilder<TileShort>& t) {
    t.Base<TileBase>();
    t.Fields<&TileShort::avtRer, &TileShort::objTileLine, &TileShort::scaleTileY, &TileShort::paddingTile,
             &TileShort::isUsePadding, &TileShort::greatAnim, &TileShort::perfectAnim>();
}
REGISTER_COMPONENT(TileShort);

}  // namespace gameplay
