// The ways out of a duel's result. Each books the duel first.
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/match/OnlineHandleManager.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "battle/rooms/MessageOnline.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"

namespace battle {

using navigation::SceneManager;
using player::GlobalService;
using Online = OnlineAnalyticHelper;

namespace {

void OpenLobbyOf(ROOM_TYPE type) { SceneManager::Instance()->OpenScene(navigation::Scenes::Lobby, type); }

// Returns as soon as the box is shown. The change of scene waits until the box calls `open`, and
// then for the pause in DelayReconnectSocket.
void TellAndOpenRooms(const Ref<Component>& owner, std::string_view textKey) {
    const auto open = [owner] {
        owner->RunRoutine(ResultOnlineControllerSyncOp3::DelayReconnectSocket(MutiplayerMode::CustomMatch));
    };
    ShowRoomBox(Localization::Get(textKey), {owner, open});
}

}  // namespace

// The exits in this file close the connection through Leave before they start this, so the half
// second lies between that closing and the next scene. A quick match leads to the ranked lobby,
// every other mode to the room scene.
Routine ResultOnlineControllerSyncOp3::DelayReconnectSocket(MutiplayerMode mode) {
    co_await Seconds(0.5);
    mode == MutiplayerMode::QuickMatch ? OpenLobbyOf(ROOM_TYPE::RANK)
                                       : SceneManager::Instance()->OpenScene(navigation::Scenes::RoomPlayer);
}

bool ResultOnlineControllerSyncOp3::Leave() {
    // The flag is set by the first call and not cleared here. That call returns true and later
    // ones false, so two taps, or a tap and a late callback, cannot both carry out an exit.
    if (std::exchange(isLeaving, true)) return false;
    olnController ? olnController->CloseConnection() : Close();
    return true;
}

void ResultOnlineControllerSyncOp3::CloseResult() {
    Log::Info("[ResultOnline][CloseResult] call leave room");
    // The exit sits in the callback, so the connection is closed only after the booking has
    // reported back. Leave is asked there and not earlier, because another exit may have won in
    // the meantime.
    OnProgressRecordWinLose({this, [this] {
                                 if (!Leave()) return;
                                 if (!IsCustomRoom()) return OpenHome();
                                 RunRoutine(DelayReconnectSocket(MutiplayerMode::CustomMatch));
                             }});
    Online::LogEventOnlineWithType(Online::ONLINEMODE_EXIT, IsCustomRoom());
}

// A host who stays here would keep the others waiting in his room for ever.
void ResultOnlineControllerSyncOp3::DisconnectMasterIfThrow() {
    // Leave comes before the booking here, unlike in CloseResult: the flag is taken at once, and
    // the booking gets no callback because nothing waits for it.
    if (!Leave()) return;
    OnProgressRecordWinLose();
    TellAndOpenRooms(this, "190");
}

// ---- once more

void ResultOnlineControllerSyncOp3::OnReplay() {
    if (isLeaving) return;
    // Set before the connection test, so the click is remembered even when the way leads home.
    if (roomType == ROOM_TYPE::RANK) isRankReplayClicked = true;
    if (!IsConnected()) return OpenHome();
    Online::LogEventOnlineWithType(Online::ONLINEMODE_REPLAY, IsCustomRoom());
    // A custom room that has not finished gives only a message: nothing is booked, isLeaving stays
    // false, and the player can try again.
    if (IsCustomRoom() && !isFinishRoom) return MessageOnline::Tell("439");
    OnProgressRecordWinLose({this, &ResultOnlineControllerSyncOp3::PlayAgain});
}

void ResultOnlineControllerSyncOp3::PlayAgain() {
    // A guest in a custom room has to join it again, and OnJoinedAgain moves him on. The owner,
    // and anyone from a quick match, goes straight to the lobby.
    if (IsCustomRoom() && !IsOwner())
        return JoinRoom(room_id, player::PlayerDataService::Instance()->CurrentRoomBattlePass,
                        {this, &ResultOnlineControllerSyncOp3::OnJoinedAgain});
    // The flag is set by hand, since Leave would also close the connection.
    isLeaving = true;
    // The answer is tied to the SceneManager and not to this panel, as it may arrive after the
    // lobby has replaced the panel.
    if (IsCustomRoom())
        FetchDataRoom({SceneManager::Instance(), [](ResponseType code) {
                           Log::Info(code == ResponseType::Ok ? "Fetch room data ok" : "Fetch room data fail");
                       }});
    OpenLobbyOf(roomType);
}

// Three outcomes: a room opens the lobby; an Ok without a room leaves the panel as it is and is
// logged as a failure; a refusal closes the connection, tells the reason and leads to the rooms.
void ResultOnlineControllerSyncOp3::OnJoinedAgain(ResponseType code) {
    if (isLeaving) return;  // he has tapped twice
    const auto room = code == ResponseType::Ok ? Room() : nullptr;
    if (room) {
        isLeaving = true;
        Online::location = Online::LOCATION::in_room_cm;
        if (room->list_player_view.size() == 1) analytics::AnalyticsHelper::LogOnline("MP Room", "");
        OpenLobbyOf(ROOM_TYPE::NORMAL);
    } else if (code != ResponseType::Ok) {
        const auto textKey = ReportRefusedJoin(*this, code);
        Leave();
        TellAndOpenRooms(this, textKey);
    }
    Online::LogEventOnlineWithResult(Online::ONLINEMODE_CM_JOINROOM,
                                     room ? Online::STATE_EVENT::successful : Online::STATE_EVENT::fail);
}

// ---- the song alone

void ResultOnlineControllerSyncOp3::PlaySongWithNormal() {
    // After Leave the flag keeps the other exits out during the tenth of a second before GoToGame.
    OnProgressRecordWinLose({this, [this] {
                                 if (!Leave()) return;
                                 GlobalService::Instance()->SetPlayMode(player::GAME_PLAY_MODE::NORMAL);
                                 After(this, 0.1, &ResultOnlineControllerSyncOp3::GoToGame);
                             }});
}

void ResultOnlineControllerSyncOp3::GoToGame() {
    navigation::SmoothSwichScene::Instance()->MoveToGamePlay();
    GlobalService::Instance()->SetSongToPlay(song, "DEFAULT", player::GAME_PLAY_MODE::NORMAL, "", "");
}

}  // namespace battle
