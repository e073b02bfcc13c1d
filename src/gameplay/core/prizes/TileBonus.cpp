/*
 * Keeps a bonus box beside one tile of the board until it is tapped, removed or scrolled off the
 * bottom. Setup sets the tile and isSetup, ResetTile clears both, and the other steps ask them
 * first, so a box without a tile neither follows nor answers. A tap dims the box and raises an
 * event but leaves the object active, while Hide switches it off.
 */
#include "gameplay/core/prizes/TileBonus.h"

#include "analytics/AnalyticsHelper.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/prizes/BonusTileManager.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void TileBonus::Setup(const Ref<TileBase>& tile) {
    tileFocus = tile;
    Place();
    sprite->SetAlpha(1);
    bonusSprite->SetAlpha(1);
    sprite->GetComponent<HitBox>()->rank = HitRank::Normal;
    Object()->SetActive(true);
    isSetup = true;
}

void TileBonus::Place() {
    const auto core = GamePlayCore::Instance();
    app::CorHelpers::SetSize(sprite, TileBase::PictureWidth(core->tileSizeX, core->tileSizeY), core->tileSizeY);
    Object()->SetPosition(
        Vector3{core->GetXByLane(GamePlayCore::GetDualLane(tileFocus->lane)), tileFocus->trans->Position().y, 0});
}

bool TileBonus::Follows(const Ref<TileBase>& tile) const {
    // Tiles are matched by globalIndex, not by reference; the tile passed in must not be null once
    // the box has one.
    return isSetup && tileFocus && tileFocus->globalIndex == tile->globalIndex;
}

void TileBonus::CheckMeForChangeFos(const Ref<TileBase>& tile) {
    if (Follows(tile)) Place();
}

void TileBonus::CheckMeRemove(const Ref<TileBase>& tile) {
    if (Follows(tile)) Hide();
}

void TileBonus::ResetTile() {
    tileFocus = nullptr;
    isSetup = false;
}

void TileBonus::Hide() {
    ResetTile();
    Object()->SetActive(false);
}

// Its tile is destroyed when the board takes another theme.
void TileBonus::OnFrame() {
    const auto core = GamePlayCore::Instance();
    // One tileSizeX of slack lets the box sink out of sight first: with the bottom at -5 and a
    // size of 1.5 it hides below -6.5.
    if (isSetup && (!tileFocus || core->bottom->Position().y > Object()->Position().y + core->tileSizeX)) Hide();
}

void TileBonus::OnPointerDown(const PointerEvent&) {
    if (!isSetup || !GamePlayCore::Instance()->isPlaying) return;
    analytics::AnalyticsHelper::LogNormalAnalytic("EventBox_Click");
    sprite->SetAlpha(0.2f);
    bonusSprite->SetAlpha(0.2f);
    sprite->GetComponent<HitBox>()->rank = HitRank::Done;
    // Raised before ResetTile, while the box is still set up; afterwards a second tap ends at the
    // first check.
    BonusTileManager::OnTileBonus_Hit.Raise(this);
    ResetTile();
}

void TileBonus::Describe(TypeBuilder<TileBonus>& t) {
    t.Base<Component>();
    t.Fields<&TileBonus::sprite, &TileBonus::bonusSprite>();
}
REGISTER_COMPONENT(TileBonus);

}  // namespace gameplay
