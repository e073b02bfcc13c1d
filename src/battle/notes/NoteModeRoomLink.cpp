/*
 * Leads one match through the states of Run, driven by the room's pushes and by the board. The
 * parsed song reports "ready", the ready room starts the countdown, and its end lets the score be
 * sent until a fall, the end of the room or its loss. The steps before and during play check the
 * state first, so a late or repeated event changes nothing. The controller gets the news through
 * Tell, by the bus or by a direct call.
 */
#include "battle/notes/NoteModeRoomLink.h"

#include "battle/client/RoomBoxes.h"
#include "battle/match/CountDownController.h"
#include "battle/match/PlayerInGameController.h"
#include "battle/match/WaittingPanelControll.h"
#include "battle/notes/NoteBattleController.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "gameplay/core/Counter.h"
#include "songs/level/LevelLoader.h"

namespace battle {

using app::MessageBus;
using app::MessageBusType;
using gameplay::Counter;

void NoteModeRoomLink::OnEnable() {
    ClientHandler::OnEnable();
    // Without a room roomType keeps its initial value.
    if (const auto room = Room()) roomType = room->RoomType();
    controller->levelLoader->OnSongParsed.AddOnce(this, &NoteModeRoomLink::OnSongParsed);
    MessageBus::Subscribe(MessageBusType::OnMeDieOnline, {this, &NoteModeRoomLink::OnMeDie});
}

void NoteModeRoomLink::OnDisable() {
    ClientHandler::OnDisable();
    MessageBus::Unsubscribe(MessageBusType::OnMeDieOnline, {this, &NoteModeRoomLink::OnMeDie});
}

void NoteModeRoomLink::Tell(MessageBusType news, void (NoteBattleController::*direct)()) const {
    MessageBus::Announce(news);
    // A scene that listens has been told by the line above. Calling it as well would, for example,
    // prepare the run twice when the room is ready.
    if (!controller->HearsRoomMessages()) (*controller.*direct)();
}

// ---- before the first note

void NoteModeRoomLink::OnSongParsed(bool) {
    if (run != Run::Loading) return;
    run = Run::Waiting;
    if (Room()) return Ready2Play();
    // The room can vanish while the song loads. The exchange lets the box open once and also keeps
    // OnRoomErrorToPlay from adding another.
    if (!std::exchange(exit.noNeedToCallBackToMM, true)) ShowBoxAndGoHome(Localization::Get("188"));
}

void NoteModeRoomLink::OnRoomSyncStatus(const Shared<RoomServerData>&) {
    if (run == Run::Waiting) Tell(MessageBusType::Evt_Room_Sync_Status, &NoteBattleController::RefreshListPlayer);
}

void NoteModeRoomLink::OnRoomReadyToPlay() {
    if (run != Run::Waiting) return;
    run = Run::CountingDown;
    CountMatchForMissions(roomType);
    Tell(MessageBusType::Evt_Room_Ready_To_Play, &NoteBattleController::OnRoomReadyToPlay);
    // Follows Tell, which has the controller prepare the run that StartPlay then sets going.
    controller->countdown->StartCountDown({this, &NoteModeRoomLink::StartPlay}, true);
}

void NoteModeRoomLink::StartPlay() {
    run = Run::Playing;
    controller->CountDownCompleted();
}

// ---- the run

void NoteModeRoomLink::OnFrame() {
    if (run != Run::Playing) return;
    // Compares and stores in one step: with lastScore 40 and a score of 45, exchange stores 45 and
    // returns 40, so a change is marked. In the next frame 45 meets 45 and nothing is. The value
    // sent below is therefore the current one.
    if (std::exchange(lastScore, Counter::score) != Counter::score) pace.MarkChanged();
    if (pace.Step(Time::Delta())) SyncScore(lastScore);
}

void NoteModeRoomLink::OnMeDie(const app::Message&) {
    if (run != Run::Playing) return;
    run = Run::Over;
    // Sends the last score with the fall, because OnFrame stops reporting once the run is over and
    // pace may still hold back a change.
    PlayerDie(Counter::score);
}

void NoteModeRoomLink::OnRoomSyncBehavior(const Shared<RoomServerData>& room) {
    if (room) Tell(MessageBusType::Evt_SyncBehaviorToRoom, &NoteBattleController::OnRoomSyncBehavior);
}

void NoteModeRoomLink::OnRoomFinish(const Shared<RoomServerData>& room) {
    // The null test comes first, so an empty push does not use up the one finish that is accepted.
    if (!room || std::exchange(exit.isRoomFinish, true)) return;
    run = Run::Over;
    place = PlaceIn(*room, Sid());
    MessageBus::Announce(MessageBusType::Evt_Room_Finish);
    controller->inGamePlayerControll->Refresh();
    controller->waitForPlayer->Object()->SetActive(false);
    // The room may end while this player still waits or counts down, so both panels are put away.
    controller->countdown->Object()->SetActive(false);
    controller->ShowFinalResult(*room, place);
}

// ---- the room is lost

void NoteModeRoomLink::Halt() {
    run = Run::Over;
    controller->countdown->Object()->SetActive(false);
    controller->StopBoard();
}

void NoteModeRoomLink::OnPlayerWasKicked(ReasonKickOut reason) {
    Halt();
    MessageBus::Announce(MessageBusType::Evt_Kick_out);
    exit.OnKicked(this, roomType, reason);
}

// A scene that hears of it opens the box itself.
void NoteModeRoomLink::OnRoomErrorToPlay() {
    Halt();
    // Tested only after Halt: the board stops even when a box is already open.
    if (exit.noNeedToCallBackToMM) return;
    MessageBus::Announce(MessageBusType::Evt_Room_Error_To_Play);
    if (!controller->HearsRoomMessages()) return exit.OnErrorToPlay(this, roomType);
    exit.noNeedToCallBackToMM = true;
    Close();
}

void NoteModeRoomLink::OnDisconnected() {
    Halt();
    MessageBus::Announce(MessageBusType::Evt_Online_Disconnect);
    exit.OnDisconnected(this);
}

void NoteModeRoomLink::Describe(TypeBuilder<NoteModeRoomLink>& t) {
    t.Base<ClientHandler>();
    t.Field<&NoteModeRoomLink::controller>();
}
REGISTER_COMPONENT(NoteModeRoomLink);

}  // namespace battle
