// What a press does: it counts, it starts or resumes the run, or it ends it.
#include "gameplay/core/GamePlayCore.h"

#include "engine/ui/PointerEvents.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlaySceneController.h"
#include "gameplay/core/ShieldActivation.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void GamePlayCore::OnTileHit_Begin(const Tile& tile, Vector3 position) {
    OnTileHit(tile, position);
    OnTileHit_PointerDown.Raise(tile, position);
}

void GamePlayCore::OnTileHit_End(const Tile& tile, Vector3 position) { OnTileHit_PointerUp.Raise(tile, position); }
void GamePlayCore::OnTileHit_Finish(const Tile& tile) { OnTileHit_Completed.Raise(tile); }
void GamePlayCore::OnTileHold(const Tile& tile, Vector3 position) { OnTileHoldEvent.Raise(tile, position); }

void GamePlayCore::OnShieldHit(const Tile& tile, Vector3 position) {
    OnTileHit(tile, position);
    OnShieldHit_Completed.Raise(tile, position);
}

bool GamePlayCore::isActiveShield() const { return abtestShield && shield && shield->IsShieldActive(); }

void GamePlayCore::CheckFeverModeCond() {
    if (fever) fever->CheckFeverModeCondition(Counter::current_perfect_streak);
}

// --- still to come

bool GamePlayCore::ShoudBeCountAsHit(const Tile&, Vector3) { return !isEnded; }
void GamePlayCore::OnPointerDown_BackCollider(const PointerEvent&) {}
void GamePlayCore::OnTileHit_Wrong(const Tile& tile, Vector3 position) { LoseClickWrong(tile, position); }
void GamePlayCore::OnTileHit(const Tile& tile, Vector3) {
    if (std::exchange(_firstHit, true)) return;
    endLoopTime = static_cast<float>(accumulatedDeltaTimeCurrentLoop) + 1;  // the music has only begun now
    OnFirstTileHit.Raise(tile);
}
void GamePlayCore::WrongClickWithShield(const Tile&, Vector3) {}
void GamePlayCore::LoseClickWrong(const Tile& tile, Vector3 clickedPos) {
    if (!isPlaying) return;
    lastDieTile = tile;
    Lose();
    OnGameEndClickWrong.Raise(tile, clickedPos);
}
void GamePlayCore::LoseTileGoOutOfScreen(const Tile& tile) {
    lastDieTile = tile;
    Lose();
    OnGameEndTileGoOutOfScreen.Raise(tile);
}
void GamePlayCore::Lose() {
    isPlaying = false;
    isEnded = true;
    OnLoseGame.Raise();
}
bool GamePlayCore::CheckShieldStatus(const Tile&) { return false; }
void GamePlayCore::StartOnetimeShield() { justFinishContinue = false; }
void GamePlayCore::ShowQuitShield() {}
float GamePlayCore::getDistantPerfect() const { return 0.3f * tileSizeY; }
float GamePlayCore::getDistantGreat() const { return 0.5f * tileSizeY; }
float GamePlayCore::getDistantGood() const { return 0.75f * tileSizeY; }

}  // namespace gameplay
