/*
 * Turns the two ways of losing that the board reports, a wrong click and a tile gone off the
 * screen, into the one static event OnGameLose. It sends the failed tile along with the lowest
 * tile still to be played, found by going through the board's active tiles.
 */
#include "gameplay/core/GamePlayLoseLogic.h"

#include "app/SignalBus.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

namespace {

bool MustBePlayed(const Ref<TileBase>& tile) {
    // Relies on the order of the enum: the types from Red_Tile_Single on do not have to be played.
    return tile && !tile->isHit && tile->noteData->type < NoteDataType::Red_Tile_Single;
}

}  // namespace

void GamePlayLoseLogic::OnCreate() {
    if (!gamePlay) return;
    gamePlay->OnGameEndTileGoOutOfScreen.Add(this, &GamePlayLoseLogic::GameEndTileGoOutOfScreen);
    gamePlay->OnGameEndClickWrong.Add(this, &GamePlayLoseLogic::GameEndClickWrong);
    gamePlay->OnGameStart.Add(this, &GamePlayLoseLogic::GameStarted);
}

void GamePlayLoseLogic::SetSpriteLose(const Ref<SpriteRenderer>& sprite) {
    spriteLose = sprite;
    if (sprite) sprite->Object()->SetParent(Object());
}

GamePlayLoseLogic::Tile GamePlayLoseLogic::GetLowestTile() const {
    // Takes the first match without comparing heights, so activeTiles has to be ordered from the
    // bottom up.
    const auto found = std::find_if(gamePlay->activeTiles.begin(), gamePlay->activeTiles.end(), MustBePlayed);
    return found == gamePlay->activeTiles.end() ? nullptr : *found;
}

std::vector<Ref<TileBase>> GamePlayLoseLogic::GetDualLowestTile() const {
    std::vector<Tile> found;
    if (const auto lowest = GetLowestTile()) {
        const float height = lowest->trans->LocalPosition().y;
        for (const auto& tile : gamePlay->activeTiles)
            if (MustBePlayed(tile) && tile->trans->LocalPosition().y == height) found.push_back(tile);
    }
    return found;
}

void GamePlayLoseLogic::GameEndClickWrong(const Tile& tile, Vector3) { OnGameLose.Raise({tile, GetLowestTile()}); }
// The lowest tile may be the failed one itself, or null when nothing is left to play.
void GamePlayLoseLogic::GameEndTileGoOutOfScreen(const Tile& tile) { OnGameLose.Raise({tile, GetLowestTile()}); }

void GamePlayLoseLogic::GameStarted(int) {
    // Takes away the mark of the loss before when a pass starts.
    if (spriteLose) spriteLose->Object()->SetActive(false);
}

void GamePlayLoseLogic::Describe(TypeBuilder<GamePlayLoseLogic>& t) {
    t.Base<Component>();
    t.Fields<&GamePlayLoseLogic::gamePlay, &GamePlayLoseLogic::changeSyncLine, &GamePlayLoseLogic::_delayTime>();
    t.InjectOptional<&GamePlayLoseLogic::_signalBus>();
}
REGISTER_COMPONENT(GamePlayLoseLogic);

}  // namespace gameplay
