/*
 * Plays a duel in the current note scene, with a theme and with the room's news taken from the
 * bus. Until the result is set up, room updates refresh the players' display; afterwards they
 * refresh the result, so a fallen player can follow the others. The end of the room does not come
 * over the bus: the link calls ShowFinalResult, which stops the board, keeps the scores, grants
 * the shards and shows the place.
 */
#include "battle/notes/OnlMainGameControllerSyncOp3.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "battle/client/RoomBoxes.h"
#include "battle/match/CountDownController.h"
#include "battle/match/MatchRules.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "config/GameConst.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::MessageBusType;
using NoteDuel = OnlMainGameControllerSyncOp3;

void NoteDuel::OnEnable() {
    result->Object()->SetActive(false);
    NoteBattleController::OnEnable();
    Settings::SetInt(config::GameConst::PLAY_ONLINE_MODE, 0);
}

void NoteDuel::OnSet(const Value&) {
    InitThemes();
    if (const auto stack = *navigation::SSSceneManager::m_Instance) stack->DestroyInactiveScenes({"a"});
}

// Its parent makes up for themes that are drawn ten times as large.
void NoteDuel::InitThemes() { PlaceTheme("NORMAL")->SetLocalScale(1); }

void NoteDuel::OnHomeButtonClicked() {
    // Unsubscribes first, so that news from the room no longer reaches a scene that is being left.
    LeaveRoom();
    OpenHome();
}

void NoteDuel::OnKeyBack() {
    // During the match the back key does nothing; it works only on a visible result that allows
    // it.
    if (result->Object()->IsActive() && result->CanBack()) result->CloseResult();
}

void NoteDuel::OnSongParsed(bool isSucceed) {
    AnalyticsHelper::LogOnline("MP Player Song Ready", "");
    NoteBattleController::OnSongParsed(isSucceed);
    AnalyticsHelper::LogOnline("MP Player Ready Play", "");
    AnalyticsHelper::LogTimeMoveToGPToReadySong();
}

void NoteDuel::CountDownCompleted() {
    // The board may already be in GameOver when the countdown ends. Then only the panel is hidden,
    // since the base would start the game.
    if (gamelogic->CurrentState() == notemode::DarezUzadidedaGamePlaySyncOp3::GameState::GameOver)
        return countdown->Object()->SetActive(false);
    NoteBattleController::CountDownCompleted();
}

// ---- the room

// Not the room's end, which the link brings with the place, nor a kick, which is logged with its box.
app::MessageBus::Listeners NoteDuel::Listeners() {
    using enum MessageBusType;
    // The base brings the fall and the lost line. The three entries with Hear are the calls that
    // the link makes itself for a scene that does not listen, so they must agree with
    // HearsRoomMessages.
    auto listeners = NoteBattleController::Listeners();
    listeners.push_back({Evt_Room_Sync_Status, {this, &NoteDuel::Hear<&NoteDuel::RefreshListPlayer>}});
    listeners.push_back({Evt_Room_Ready_To_Play, {this, &NoteDuel::Hear<&NoteDuel::OnRoomReadyToPlay>}});
    listeners.push_back({Evt_SyncBehaviorToRoom, {this, &NoteDuel::Hear<&NoteDuel::OnRoomSyncBehavior>}});
    listeners.push_back({Evt_Room_Error_To_Play, {this, &NoteDuel::OnRoomErrorToPlay}});
    return listeners;
}

// The link opens no box of its own for a scene that listens, so this one is the only notice the
// player gets.
void NoteDuel::OnRoomErrorToPlay(const app::Message&) { ShowBoxAndGoHome(Localization::Get("189")); }

void NoteDuel::OnRoomSyncBehavior() {
    result->isSetup ? result->RefreshUI() : NoteBattleController::OnRoomSyncBehavior();
}

void NoteDuel::OnMeDie(const app::Message&) {
    // A set up result means that the fall has been handled; a second message would log it twice.
    if (result->isSetup) return;
    if (!onFinishRom) result->Setup();
    AnalyticsHelper::LogOnline("MP Player die", "");
    AnalyticsHelper::LogNormalAnalytic("MP_Custom_finish");
    LogSongEnd();
}

void NoteDuel::ShowFinalResult(const RoomServerData& room, int place) {
    StopBoard();
    result->KeepFinalScores(room);
    // A player who is missing from the final data or has no point gets no shard, not even in first
    // place; a score of 1 is enough.
    if (const auto me = room.GetPlayer(result->Sid()); me && me->score >= 1)
        RewardShard(*result, room.RoomType(), place);
    result->OnFinish(place);
}

void NoteDuel::OnServerDisconnect(const app::Message& message) {
    app::LogV2::Log("OnServerDisconnect:1");
    NoteBattleController::OnServerDisconnect(message);
}

void NoteDuel::Describe(TypeBuilder<NoteDuel>& t) {
    t.Base<NoteBattleController>();
    t.Field<&NoteDuel::result>();
}
REGISTER_COMPONENT(OnlMainGameControllerSyncOp3);

}  // namespace battle
