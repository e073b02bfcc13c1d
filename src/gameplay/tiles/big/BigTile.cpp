/*
 * Lays a tile across two lanes and counts its taps down. Setup takes the number of taps from the
 * note and then sizes the tile; each tap runs through OnHit and Hit to DoHitEffect. The count of
 * taps drives both fill and number through ShowTaps, which also needs contentSize. Hit reports a
 * hit and a completion for each accepted tap, not just for the last.
 */
#include "gameplay/tiles/big/BigTile.h"

#include "app/kit/CorHelpers.h"
#include "devtools/GMTool.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/ICheckHitTile.h"

namespace gameplay {

using app::CorHelpers;

namespace {

// The number has to be read while the tile sinks, but not before the tile is seen.
constexpr int onTile = 12, aboveWater = 17;

}  // namespace

void BigTile::OnCreate() {
    TileBase::OnCreate();
    showDebugLine = devtools::GMTool::isShowDebugLine;
}

void BigTile::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
                    const Ref<SceneObject>& syncLine, int index, float) {
    // Half a lane to the right puts the middle on the border of two lanes: with lanes 2 wide, one
    // centred at 1 gives 2.
    TileBase::Setup(note, x + sizeX / 2, y, sizeX, sizeY, speed, scale, syncLine, index, 1);
    trans->SetPosition(Vector2{startX, startY});
    tapTime = 0;
    // Never below 1, since ShowTaps divides by it. It has to be set before SetSize, which calls
    // ShowTaps.
    tapsWanted = note ? std::max(note->numberOfTap, 1) : 1;
    for (const auto& part : {sprite, fillSprite}) {
        if (!part) continue;
        // The fade of an earlier last tap may still run and would pull the alpha down again.
        KillTweens(part);
        part->SetAlpha(1);
    }
    if (textTapCount) textTapCount->sortingOrder = onTile;
    ShowMainSpriteOutsideFever();
    SetSize(sizeX, sizeY);
}

// Given are those of a lane and of a short tile, by which it is judged, too.
void BigTile::SetSize(float sizeX, float sizeY) {
    contentSize = {2 * PictureWidth(sizeX, sizeY), 1.5f * sizeY};
    for (const auto& picture : {sprite, feverSprite})
        if (picture) CorHelpers::SetSize(picture, contentSize.x, scaleTileY * contentSize.y);
    ShowTaps();
    TileBase::SetSize(sizeX, sizeY);
}

// Up to the next tile, so that whoever goes on tapping at the line, in time, hits it while it sinks.
void BigTile::SetBoxSize(float sizeX, float sizeY, float offsetY) {
    // The box reaches from the lower edge of the given one up to the note's length. With sizeY 2,
    // offsetY 0.5 and length 6 it spans -0.5 to 6, so it is 6.5 high around 2.75.
    const float length = noteData ? noteData->durationScaleApplied * cameraSpeed / currentScale : 0;
    const float lower = offsetY - sizeY / 2, upper = std::max(length, contentSize.y);
    TileBase::SetBoxSize(2 * sizeX, upper - lower, (upper + lower) / 2);
}

bool BigTile::IsTotallyOutOfScreen(float bottomY) const {
    return TileBase::IsTotallyOutOfScreen(bottomY) && (!hit_box || hit_box->Bounds().Max().y < bottomY);
}

void BigTile::UpdateLanePos(int newLane, float newStartX) {
    // The same half lane as in Setup, or a change of lane would put the tile onto one lane.
    TileBase::UpdateLanePos(newLane, newStartX + tileSizeX / 2);
}

void BigTile::OnHit(const PointerEvent& event) {
    const auto core = GamePlayCore::Instance();
    if (core && core->IsInFeverMode() && effFeverMode) effFeverMode->SetActive(true);
    Hit(event.press.world);
}

void BigTile::Hit(Vector3 position) {
    if (isShieldHit) return;
    if (checkHitTileCustomLogic && !checkHitTileCustomLogic->ShoudBeCountAsHit(this, position)) return;
    // It is graded by its place above the line, which has climbed on since the first tap.
    const auto place = PositionAtPress(), line = syncPos->Position();
    // Only the first accepted tap measures the height. If the tile is then 0.3 above a line at 10,
    // a later tap with the line at 14 is placed at 14.3.
    if (!std::exchange(isHit, true)) heightOnHit = place.y - line.y;
    SetPositionOnHit(place.WithY(line.y + heightOnHit));
    isEntered = true;
    DoHitEffect(position);
    OnTileHit_PointerDown.Raise(this, position);
    OnHitCompleted();
}

void BigTile::DoHitEffect(Vector3) {
    if (feverSprite) feverSprite->SetAlpha(0.2f);
    // Taps beyond the number still count as hits, but the cap keeps the number at 0 and the fill
    // at full height.
    tapTime = std::min(tapTime + 1, tapsWanted);
    ShowTaps();
    if (particle) particle->Play();
    if (textTapCount) {
        textTapCount->sortingOrder = aboveWater;
        ScaleTo(textTapCount->Object(), 1, 0.18f).From(Vector3{1.3f, 1.3f, 1});
    }
    if (tapTime < tapsWanted) return;
    if (hit_box) hit_box->rank = HitRank::Done;
    for (const auto& part : {sprite, fillSprite})
        if (part) FadeTo(part, 0.2f, 0.08f);
}

void BigTile::ShowTaps() {
    if (fillSprite) {
        const float share = static_cast<float>(tapTime) / static_cast<float>(tapsWanted);
        // One tap of three fills a third of the height. With no taps the sprite is switched off.
        fillSprite->size = contentSize * Vector2{1, share};
        fillSprite->SetEnabled(tapTime > 0);
    }
    if (textTapCount) textTapCount->SetText(tapsWanted - tapTime);
}

void BigTile::OnFeverModeActivate(const app::Message& message) {
    TileBase::OnFeverModeActivate(message);
    ShowMainSpriteOutsideFever();
}

void BigTile::Describe(TypeBuilder<BigTile>& t) {
    t.Base<TileBase>();
    t.Fields<&BigTile::fillSprite, &BigTile::textTapCount, &BigTile::particle, &BigTile::scaleTileY>();
}
REGISTER_COMPONENT(BigTile);

}  // namespace gameplay
