// What a press does: it counts, it starts or resumes the run, or it ends it.
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Text.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/core/shield/ShieldActivation.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/Session.h"

namespace gameplay {

using config::ABName;
using config::GameConst;
using player::PlayerDataService;

// --- what tiles tell

// Tiles are taken in order: a press on one that lies behind another is no press at all.
bool GamePlayCore::ShoudBeCountAsHit(const Tile& tile, Vector3) {
    if (isEnded) return false;
    // While a shield of the new kind is active, the order of tiles does not matter.
    if (newShieldGameplay && isActiveShield()) return true;
    const auto end = std::ranges::find(activeTiles, tile);
    // A tile that is not in the active list has nothing to be compared with and counts.
    if (end == activeTiles.end()) return true;
    // The margin lets tiles at the same height be pressed in either order. Only tiles earlier in
    // the list that are unhit, lower and of another note stand in the way.
    const float height = tile->trans->Position().y - 0.01f;
    return std::none_of(activeTiles.begin(), end, [&](const Tile& older) {
        return older && !older->isHit && older->trans->Position().y < height && older->noteData != tile->noteData;
    });
}

void GamePlayCore::OnTileHit_Begin(const Tile& tile, Vector3 position) {
    // The board's own handling goes first, so those who listen for the press find a paused run
    // already resumed.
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

void GamePlayCore::OnTileHit(const Tile& tile, Vector3) {
    // Runs once per reset of the flag. endLoopTime set here is what HasPassEnded adds to the
    // length of the audio.
    if (!std::exchange(_firstHit, true)) {
        // The music has only begun now; that of a watched run began with its pass.
        endLoopTime = (isInSpectatorMode ? LeadIn : static_cast<float>(accumulatedDeltaTimeCurrentLoop)) + 1;
        OnFirstTileHit.Raise(tile);
        if (IsInTutorialSong() && PlayerDataService::Instance()->Tutorial2Step() == 0)
            ++PlayerDataService::Instance()->tempTutorial2Step;
    }
    // From here on it is about a hit that starts or resumes the run; during play there is nothing
    // more to do.
    if (isPlaying || isEnded) return;
    // The exchange clears the safety net as it reads it, so one stay in it is logged once.
    if (gamePlaySceneController && std::exchange(gamePlaySceneController->isInSafetyNet, false))
        analytics::AnalyticsHelper::LogEventSongReviveSafetyNet(player::GlobalService::Instance()->CurrentSongPlay(),
                                                                session ? session->NumContinue : 0, "normal");
    Resume(tile);
    if (justFinishContinue) StartOnetimeShield();
}

// --- what ends the run

// A tap beside the tiles. At a height where none can be touched it is harmless.
void GamePlayCore::OnPointerDown_BackCollider(const PointerEvent& event) {
    if (isEnded || isInSpectatorMode) return;
    if (IsInTutorialSong() && (lockTap || PlayerDataService::Instance()->Tutorial2Step() == 0)) return;
    // A tap on an interrupted board only takes it out of the pause and is not judged as a miss.
    if (IsPausedByInterupt()) return UnPauseInterup();
    *Counter::touches += Touches::Count();
    if (!isPlaying) return;
    const auto place = event.press.world;
    // The first unhit tile whose touchable height range holds the press is the one that was
    // missed, and it becomes the reason for the loss.
    const auto missed = std::ranges::find_if(
        activeTiles, [&](const Tile& tile) { return tile && !tile->isHit && tile->IsYInsideTouchableRange(place); });
    if (missed == activeTiles.end()) return;
    // A shield swallows the tap and leaves the tile to be played, whereas OnTileHit_Wrong has the
    // shield hit it.
    if (const Tile tile = *missed; !CheckShieldStatus(tile)) LoseClickWrong(tile, place);
}

void GamePlayCore::OnTileHit_Wrong(const Tile& tile, Vector3 position) {
    if (!isPlaying) return;
    CheckShieldStatus(tile) ? WrongClickWithShield(tile, position) : LoseClickWrong(tile, position);
}

void GamePlayCore::WrongClickWithShield(const Tile& tile, Vector3 position) {
    // With the older shield the wrong press is passed on as an ordinary hit; the new one has a hit
    // of its own.
    newShieldGameplay ? tile->ShieldHit(position) : tile->Hit(position);
}

void GamePlayCore::LoseClickWrong(const Tile& tile, Vector3 clickedPos) {
    // While this block is on, a wrong press has no effect at all. LoseTileGoOutOfScreen does not
    // ask for it, so a missed tile still ends the run.
    if (player::GlobalService::Instance()->isBlockOnFreeRevive) return;
    const bool isRed = IsOptional(tile->noteData->type);
    // Reason and tile are stored before Lose, because it raises OnLoseGame and listeners may want
    // them. The event naming the tile follows after that.
    GamePlaySceneController::reasonGameLose = isRed ? GameConst::REASON_RED_TILE : GameConst::REASON_WRONG_TILE;
    lastDieTile = tile;
    Lose();
    OnGameEndClickWrong.Raise(tile, clickedPos);
}

void GamePlayCore::LoseTileGoOutOfScreen(const Tile& tile) {
    GamePlaySceneController::reasonGameLose = GameConst::REASON_OUT_SCREEN;
    lastDieTile = tile;
    Lose();
    OnGameEndTileGoOutOfScreen.Raise(tile);
}

void GamePlayCore::Lose() {
    app::LogV2::Log("Failed");
    // Keeps OnFrame from placing music that was still waiting for its moment.
    playAudioPoint = Never;
    Enter(BoardState::Lost);
    // UpdateActiveTiles and FollowWindow pass over tiles marked as hit by the shield. Taking the
    // mark off those that reached the sync line makes them count again.
    for (const auto& tile : activeTiles)
        if (tile && tile->reachedSync) tile->isShieldHit = false;
    timeDie = static_cast<float>(Time::Real());
    Pause();
    // The streak is cleared before the fever check, which is handed its value, and listeners are
    // told last, when the state is complete.
    Counter::current_perfect_streak = 0;
    Counter::Count(Counter::KeyLoss, 1);
    CheckFeverModeCond();
    OnLoseGame.Raise();
}

// --- the shield

bool GamePlayCore::CheckShieldStatus(const Tile&) {
    // More than a question: a true answer means the shield has just been activated for this miss,
    // so ask once per miss. To look without using it, take isActiveShield.
    if (!abtestShield || !shield) return false;
    // Who gets a free revive at the start of a song keeps the shield for later.
    float grace = 0;
    const auto tests = config::AbtestController::Instance();
    if (tests->IsIn(ABName::AB_FREE_REVIVE_SONG_START))
        grace = ParseFloat(tests->GetDataOptionAb(ABName::AB_FREE_REVIVE_SONG_START)).value_or(grace);
    // This test is read second and overrides the first. Its option must have two parts, of which
    // the second counts: "5,20" gives a grace of 20. An unreadable number leaves the value as it
    // was.
    if (tests->IsIn(ABName::AB_NO_AD_FREE_REVIVE_SONG_START)) {
        const auto parts = Split(tests->GetDataOptionAb(ABName::AB_NO_AD_FREE_REVIVE_SONG_START), ',');
        if (parts.size() == 2) grace = ParseFloat(parts[1]).value_or(grace);
    }
    // The time is compared first, so within the grace ActivateShield is not called and the shield
    // is not spent.
    return Counter::time_played > grace && shield->ActivateShield();
}

bool GamePlayCore::isActiveShield() const { return abtestShield && shield && shield->IsShieldActive(); }

void GamePlayCore::StartOnetimeShield() {
    if (!abtestShield || !shield) return;
    justFinishContinue = false;
    // The shield is set up before it is asked for its kind, and newShieldGameplay is settled
    // before activation, since the hit methods choose by it.
    shield->SetupShieldOneTime();
    newShieldGameplay = shield->IsNewGameplay();
    shield->ActivateShield();
}

void GamePlayCore::ShowQuitShield() {
    if (abtestShield && shield) shield->QuitGameplay();
}

// --- what others ask

void GamePlayCore::CheckFeverModeCond() {
    if (fever) fever->CheckFeverModeCondition(Counter::current_perfect_streak);
}

// The three distances are shares of a tile's height, worked out on each call so that a new tile
// size counts at once. A factor of 0.25 with tiles 4 high gives 1.
float GamePlayCore::getDistantPerfect() const {
    return config::ConfigManager::Instance()->configs->FACTOR_PERFECT * tileSizeY;
}
float GamePlayCore::getDistantGreat() const {
    return config::ConfigManager::Instance()->configs->FACTOR_GREAT * tileSizeY;
}
float GamePlayCore::getDistantGood() const {
    return config::ConfigManager::Instance()->configs->FACTOR_GOOD * tileSizeY;
}

}  // namespace gameplay
