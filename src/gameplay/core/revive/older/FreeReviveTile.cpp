/*
 * Lays a tile of its own over the lowest note and, when tapped, hits that note from where the tile
 * stands. Show raises the block on wrong taps, and Claim lifts it and records in the settings that
 * the offer is used up, after which Show returns at once.
 */
#include "gameplay/core/revive/older/FreeReviveTile.h"

#include "app/kit/CorHelpers.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/revive/older/ReviveTile.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace gameplay {

namespace {

void BlockWrongTaps(bool isBlocked) { player::GlobalService::Instance()->isBlockOnFreeRevive = isBlocked; }

}  // namespace

bool FreeReviveTile::IsClaimed() { return Settings::GetInt(PREFS_KEY) == 1; }
// The flag is kept as 1 or 0, so passing false makes the offer available again.
void FreeReviveTile::SetClaimed(bool isClaimed) { Settings::SetInt(PREFS_KEY, isClaimed); }

void FreeReviveTile::Show() {
    if (IsClaimed()) return;
    if (!player::PlayerDataService::Instance()->isTutorialDone()) return BlockWrongTaps(true);
    const auto core = GamePlayCore::Instance();
    const auto loseLogic = GamePlayLoseLogic::Instance();
    // If the board or the lose logic is absent the list stays empty, and the call ends below
    // before it blocks or shows a thing.
    const auto lowest = core && loseLogic ? loseLogic->GetDualLowestTile() : std::vector<Ref<TileBase>>();
    if (lowest.empty()) return;  // without a tile to touch, nothing would lift the block
    BlockWrongTaps(true);
    _targetTile = lowest.front();
    Object()->SetActive(true);
    // The tile stands half its height below the hit line: with the line at y = -2 and a height of
    // 3, it is placed at -3.5.
    Object()->SetPosition(
        Vector3{core->GetXByLane(LaneOfOffer(_targetTile)), core->perfectLine->Position().y - core->tileSizeY / 2, -1});
    app::CorHelpers::SetSize(_tileSprite, core->tileSizeX, core->tileSizeY);
    _canvas->camera = core->cam;
    _canvas->sortingOrder = 26;
}

void FreeReviveTile::Claim() {
    // The block goes first, so it is lifted even when there is no board; in that case the offer is
    // not marked as used.
    BlockWrongTaps(false);
    if (!GamePlayCore::Instance()) return;
    Object()->SetActive(false);
    SetClaimed(true);
}

void FreeReviveTile::OnPointerClick(const PointerEvent&) {
    // Claiming comes before the hit, so the block is already off when the note reacts.
    Claim();
    if (_targetTile) _targetTile->Hit(Object()->Position());
}

void FreeReviveTile::Describe(TypeBuilder<FreeReviveTile>& t) {
    t.Base<Component>();
    t.Fields<&FreeReviveTile::_tileSprite, &FreeReviveTile::_canvas>();
}
REGISTER_COMPONENT(FreeReviveTile);

void ShowSkipTextForFreeStart::Describe(TypeBuilder<ShowSkipTextForFreeStart>& t) {
    t.Base<Component>();
    t.Field<&ShowSkipTextForFreeStart::timeOff>();
}
REGISTER_COMPONENT(ShowSkipTextForFreeStart);

}  // namespace gameplay
