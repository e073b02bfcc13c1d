// Which notes become tiles, when, and in which lane.
#include "gameplay/core/GamePlayCore.h"

#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

GamePlayCore::Tiles GamePlayCore::GetTile(const Note& note, int& count) {
    count = 0;
    if (!TileProvider) return {};
    auto made = TileProvider->GetTile(note, count);
    for (const auto& tile : made) {
        tile->OnTileHit_PointerDown.Assign(this, &GamePlayCore::OnTileHit_Begin);
        tile->OnTileHit_PointerUp.Assign(this, &GamePlayCore::OnTileHit_End);
        tile->OnTileHit_Completed.Assign(this, &GamePlayCore::OnTileHit_Finish);
        tile->OnTileHit_Wrong.Assign(this, &GamePlayCore::OnTileHit_Wrong);
        tile->OnShieldHit.Assign(this, &GamePlayCore::OnShieldHit);
        tile->OnTileHold.Assign(this, &GamePlayCore::OnTileHold);
    }
    return made;
}

void GamePlayCore::ReuseTile(const Tile& tile) {
    const auto kept = tile;
    std::erase(activeTiles, kept);
    if (TileProvider && kept) TileProvider->ReuseTile(kept);
}

void GamePlayCore::CleanUpTiles() {
    recycledTiles = std::exchange(activeTiles, {});
    RecycleTiles();
    previousLanes = -1;
}

void GamePlayCore::ForceToSingleNote(const Note& note) {
    switch (note->type) {
        case NoteDataType::Dual_Single:
            note->type = NoteDataType::Single;
            break;
        case NoteDataType::Dual_Multi:
            note->type = NoteDataType::Multi;
            break;
        case NoteDataType::Dual_Slide:
            note->type = NoteDataType::Slide;
            break;
        case NoteDataType::Dual_Multi_Sfx:
            note->type = NoteDataType::Multi_Sfx;
            break;
        default:
            break;
    }
}

int GamePlayCore::GetDualLane(int lane) { return lane >= 0 && lane < MAX_LANE ? (lane + 2) % MAX_LANE : 0; }

void GamePlayCore::RemoveTileForSync(const Tile& tile) {
    const auto kept = tile;
    ReuseTile(kept);
    OnRemoveTileForSync.Raise(kept);
}

void GamePlayCore::OnSetNewPosForSync(const Tile& tile, float y) {
    tile->trans->SetPosition(tile->trans->Position().XY().WithY(y));
    OnChangePosTileForSync.Raise(tile);
}

void GamePlayCore::OnChangePosForSync(const Tile& tile, float dy) {
    OnSetNewPosForSync(tile, tile->trans->Position().y + dy);
}

// --- still to come

void GamePlayCore::SpawnNewTiles() {}
int GamePlayCore::GetLaneForTile(const Tile&, const Tile&, const Note&) { return 0; }
int GamePlayCore::CheckLaneForCompanion(const Tile&, bool) { return 0; }
void GamePlayCore::RemapLaneBeforeThisTile(const Tile&) {}
void GamePlayCore::ReshapeSliderTile(const Tile&, int) {}
float GamePlayCore::GetMaxYTop(int) const { return top ? top->Position().y : 0; }
bool GamePlayCore::isDualNote(const Tile&) const { return false; }
void GamePlayCore::SetNewLaneForTile(const Tile&, const Tile&) {}
void GamePlayCore::ReCaculateSync(const Tile&) {}
bool GamePlayCore::CheckShouldRemoveDual(const Tile&) const { return false; }
void GamePlayCore::OnBeforeChangeNoteFollowSyncLine() { previousHoldTile = nullptr; }
bool GamePlayCore::IsInHoldTile(const Tile&) const { return false; }

}  // namespace gameplay
