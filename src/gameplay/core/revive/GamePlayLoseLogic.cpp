/*
 * Leads from a lost run to the offer to go on. A wrong tap and a tile that left the screen come in
 * by separate handlers but share LoseProgressCoroutine, with their own wait and their own callback
 * for the end of the climb. It hides a tile as wide as the board, plays the miss, waits, sets the
 * music to the next tile and moves the board back to it. OnGameLose is timed from the start of
 * that move, not from its end. The mark is hidden by a keyed delayed call, which a newer mark
 * cancels.
 */
#include "gameplay/core/revive/GamePlayLoseLogic.h"

#include "app/Async.h"
#include "app/SignalBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "battle/match/OnlineHandleManager.h"
#include "config/GameConst.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/wide/TileAllLaneStrong.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

namespace {

constexpr float ClimbTime = 0.5f;  // seconds; the wait after a wrong tap, too
constexpr auto HideMarkId = "hide_lose_mark";

}  // namespace

bool GamePlayLoseLogic::IsNewOffer() {
    const auto& flag = app::Singleton::FeatureConfig()->ReviveVisual;
    return flag.IsEnabled() && flag.Config().ReviveVisual == config::ReviveVisual::Mascot;
}

void GamePlayLoseLogic::OnCreate() {
    if (!IsNewOffer()) _delayTime = 0.5f;
    if (!gamePlay) gamePlay = GamePlayCore::Instance();
    if (!gamePlay) return;
    gamePlay->OnGameEndTileGoOutOfScreen.Add(this, &GamePlayLoseLogic::GameEndTileGoOutOfScreen);
    gamePlay->OnGameEndClickWrong.Add(this, &GamePlayLoseLogic::GameEndClickWrong);
    gamePlay->OnGameStart.Add(this, &GamePlayLoseLogic::GameStarted);
    gamePlay->OnContinueGame.Add(this, &GamePlayLoseLogic::HideMark);
    gamePlay->OnEndGame.Add(this, &GamePlayLoseLogic::HideMark);
}

// --- what is still to play

GamePlayLoseLogic::Tile GamePlayLoseLogic::GetLowestTile() const { return gamePlay->NextTile(); }

std::vector<Ref<TileBase>> GamePlayLoseLogic::GetDualLowestTile() const {
    const auto lowest = GetLowestTile();
    if (!lowest) return {};
    std::vector<Tile> found;
    // Heights are compared exactly, so only tiles at the very same local y count as partners.
    for (const auto& tile : gamePlay->activeTiles)
        if (tile && !tile->isHit && !IsOptional(tile->noteData->type) &&
            tile->trans->LocalPosition().y == lowest->trans->LocalPosition().y)
            found.push_back(tile);
    return found;
}

// --- the red mark

void GamePlayLoseLogic::SetSpriteLose(const Ref<SpriteRenderer>& sprite) {
    spriteLose = sprite;
    if (sprite) sprite->Object()->SetParent(Object());
}

// In the lane that was tapped, as high as the tile that should have been.
void GamePlayLoseLogic::ShowMark(const Tile& tile, float x) {
    // A hide still due from an earlier mark would take this one away too soon.
    app::Async::Kill(HideMarkId);
    if (!spriteLose) return;
    const float begin = gamePlay->left->Position().x;
    // With the left edge at -3 and tiles 1.5 wide, a tap at 0.4 gives 3.4 / 1.5 = 2.27, so lane 2.
    // Left of the board it becomes lane 0; from MAX_LANE on, the mark stays at the tapped x.
    const float lane = std::floor((x - begin) / gamePlay->tileSizeX);
    if (lane < GamePlayCore::MAX_LANE) x = gamePlay->GetXByLane(std::max(static_cast<int>(lane), 0));
    spriteLose->Object()->SetPosition(Vector2{x, tile->trans->Position().y});
    spriteLose->Object()->SetActive(true);
    app::CorHelpers::SetSize(spriteLose, TileBase::PictureWidth(gamePlay->tileSizeX, gamePlay->tileSizeY),
                             tile->GetSizeRender().y);
}

void GamePlayLoseLogic::HideMark() {
    app::Async::Kill(HideMarkId);
    if (!spriteLose) return;
    // Also moved out to the left of the board, so that it does not wait at its old place.
    if (gamePlay) spriteLose->Object()->SetPosition(Vector2{gamePlay->left->Position().x - 60, 0});
    spriteLose->Object()->SetActive(false);
}

void GamePlayLoseLogic::HideMarkSoon() {
    // The id lets ShowMark and HideMark cancel this call. The mark stays one second under the
    // tutorial screen, otherwise two.
    app::Async::Call({this, &GamePlayLoseLogic::HideMark}, gamePlay->IsTutScreenShowing() ? 1 : 2, HideMarkId);
}

void GamePlayLoseLogic::GameStarted(int) { HideMark(); }

// --- the loss

void GamePlayLoseLogic::GameEndClickWrong(const Tile& tile, Vector3 position) {
    ShowMark(tile, position.x);
    tile->LoseEffect();
    // HideMarkSoon runs when the climb is done, so its one or two seconds begin only then.
    RunRoutine(LoseProgressCoroutine(tile, GetLowestTile(), ClimbTime, {this, &GamePlayLoseLogic::HideMarkSoon}));
    if (_signalBus) _signalBus->Fire(app::PlayerFailSignal{position});
}

void GamePlayLoseLogic::GameEndTileGoOutOfScreen(const Tile& tile) {
    const auto lowest = GetLowestTile();
    // It blinks when it can be seen again.
    RunRoutine(LoseProgressCoroutine(tile, lowest, _delayTime, {tile, &TileBase::LoseEffect}));
    // With nothing left to play, the missed tile itself gives the place.
    if (_signalBus) _signalBus->Fire(app::PlayerFailSignal{(lowest ? lowest : tile)->trans->Position()});
}

Routine GamePlayLoseLogic::LoseProgressCoroutine(Tile tileFailed, Tile lowestTile, float delay, Callback<> callBack) {
    HideUntilContinue(lowestTile);
    // No miss sound for a loss on a red tile, under the tutorial screen or in a battle already
    // being won.
    const bool isQuiet = *GamePlaySceneController::reasonGameLose == config::GameConst::REASON_RED_TILE ||
                         gamePlay->IsTutScreenShowing() || battle::OnlineHandleManager::isWinning;
    if (!isQuiet) songs::AudioEffectManager::Instance()->PlayMissNote();
    // With no tile to go back to, or no camera, there is nothing to wait for: the callback and
    // OnGameLose follow at once.
    if (!lowestTile || !gamePlay->cam) {
        callBack();
        OnGameLose.Raise({tileFailed, lowestTile});
        co_return;
    }
    co_await Seconds(delay);
    // The music is set to the tile before the board starts to move.
    gamePlay->SyncAudioTime(lowestTile);
    ClimbBackTo(lowestTile, callBack);
    // Counted from the start of the climb: with the default 0.3 and 0, OnGameLose comes 0.2
    // seconds before the 0.5 second climb ends.
    co_await CheckOnGameLose(tileFailed, lowestTile, _delayTime + lookTime);
}

Routine GamePlayLoseLogic::CheckOnGameLose(Tile tileFailed, Tile lowestTile, float delay) {
    co_await Seconds(delay);
    OnGameLose.Raise({tileFailed, lowestTile});
}

// Until the middle of the tile lies on the line, as it does when its note sounds: half of a short tile, for longer and
// larger ones are judged by their lower end, too.
void GamePlayLoseLogic::ClimbBackTo(const Tile& lowestTile, const Callback<>& callBack) {
    const float line = gamePlay->perfectLine->Position().y;
    // Negative when the tile lies well below the line. With the line at -2, the tile at -6 and
    // tileSizeY 3, way is -2.5, which brings the line to -4.5, half a tile above the tile's own y.
    const float way = lowestTile->trans->Position().y - line + gamePlay->tileSizeY / 2;
    MoveYTo(gamePlay->trans, gamePlay->trans->Position().y + way, ClimbTime).OnComplete(this, [=, this] {
        if (changeSyncLine) {
            // The line is read anew because the climb has moved it; the value from before would be
            // out of date.
            changeSyncLine->ChangeSyncLine(gamePlay->perfectLine->Position().y, lowestTile);
            changeSyncLine->ChangeSyncLineFirstTileOrDeadAtTile(lowestTile);
        }
        // The callback and the signal come after the sync line is set, so they find the board at
        // rest and in step.
        callBack();
        if (_signalBus) _signalBus->Fire(app::CameraLoseProgressCompleteSignal{});
    });
}

// One as wide as the board would hide everything.
void GamePlayLoseLogic::HideUntilContinue(const Tile& tile) {
    // Other kinds of tile give null here and stay visible.
    const auto wide = tile.As<TileAllLaneStrong>();
    if (!wide) return;
    wide->SetTileVisible(false);
    // Ends a subscription left from an earlier loss, so that at most one is kept.
    tileHidden.End();
    tileHidden = gamePlay->OnContinueGame.Add(this, [this, wide] {
        tileHidden.End();
        // The tile may be gone by the time the run continues.
        if (wide) wide->SetTileVisible(true);
    });
}

void GamePlayLoseLogic::Describe(TypeBuilder<GamePlayLoseLogic>& t) {
    t.Base<Component>();
    t.Fields<&GamePlayLoseLogic::gamePlay, &GamePlayLoseLogic::changeSyncLine, &GamePlayLoseLogic::_delayTime,
             &GamePlayLoseLogic::lookTime>();
    // Optional, so the bus may be null; that is why each Fire in this class is checked.
    t.InjectOptional<&GamePlayLoseLogic::_signalBus>();
}
REGISTER_COMPONENT(GamePlayLoseLogic);

}  // namespace gameplay
