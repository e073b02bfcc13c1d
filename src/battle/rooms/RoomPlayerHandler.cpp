/*
 * Sends the list's requests to the room server and turns each reply into a way forward or an error
 * box. Creating and joining share the flag userAction: whichever comes first sets it, another one
 * is ignored meanwhile, and the reply or OnConnectionError clears it. A success goes through
 * EnterRoom to the lobby, a failure through OnConnectionError. Asking for the list is not held
 * back by the flag.
 */
#include "battle/rooms/RoomPlayerHandler.h"

#include "battle/client/BattleModeLogin.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/rooms/JoinAndCreateController.h"
#include "battle/rooms/MultiPlayerJoinRoomHandler.h"
#include "battle/rooms/RoomListController.h"
#include "devtools/GMTool.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

using Online = OnlineAnalyticHelper;

void RoomPlayerHandler::OnCreate() { multiPlayer = GetComponent<MultiPlayerJoinRoomHandler>(); }

void RoomPlayerHandler::RequestRoomList() {
    const auto show = [this](const Shared<ListServerRoom>& list) {
        if (const auto result = ResponseType(list->result_code); result != ResponseType::Ok)
            return OnConnectionError(Localization::Get("438"), result);
        multiPlayer->roomlist->EventRoomList(list);
        roomNum->Object()->SetActive(*devtools::GMTool::isShowDebugLine);
        roomNum->SetText(int(list->room_list.size()));
    };
    GetAvailableRoomList({this, show});
}

void RoomPlayerHandler::CreateGameRoom(const std::string& roomName, const std::string& password) {
    // The flag is read and set in one step; a second tap before the reply finds it true and sends
    // nothing.
    if (!std::exchange(userAction, true)) CreateRoom(roomName, password, {this, &RoomPlayerHandler::OnCreated});
}

void RoomPlayerHandler::OnCreated(ResponseType result) {
    userAction = false;
    // Ok alone is not enough: EnterRoom reads Room() at once, so a reply without a room counts as
    // a failure.
    if (result == ResponseType::Ok && Room()) {
        JoinAndCreateController::CloseIfOpen();
        return EnterRoom(Online::ONLINEMODE_CM_CREATEROOM);
    }
    OnConnectionError("", ResponseType::Unknow);
    Online::LogEventOnlineWithResult(Online::ONLINEMODE_CM_CREATEROOM, Online::STATE_EVENT::fail);
}

void RoomPlayerHandler::JoinGameRoom(const std::string& room_id, const std::string& password, bool isShowingPopup,
                                     Callback<> cb) {
    // An ignored request returns before cb, so the timer of MultiPlayerJoinRoomHandler keeps
    // running and reports it. An accepted one stops that timer through cb, so a slow reply is not
    // cut off after 10 s.
    if (std::exchange(userAction, true)) return;
    cb();
    // The password comes in by reference, but [=] stores a copy of the string, which the reply
    // needs after this call has returned.
    JoinRoom(room_id, password, {this, [=, this](ResponseType result) { OnJoined(result, password, isShowingPopup); }});
}

void RoomPlayerHandler::OnJoined(ResponseType result, const std::string& password, bool isShowingPopup) {
    userAction = false;
    if (result == ResponseType::Ok && isShowingPopup) JoinAndCreateController::CloseIfOpen();
    if (result == ResponseType::Ok && Room()) {
        player::PlayerDataService::Instance()->CurrentRoomBattlePass = password;
        return EnterRoom(Online::ONLINEMODE_CM_JOINROOM);
    }
    // An Ok without a room has no refusal to name, so it gets the general text 438; a real refusal
    // gets the text that ReportRefusedJoin finds for its code.
    result == ResponseType::Ok ? OnConnectionError(Localization::Get("438"), ResponseType::Unknow)
                               : OnJoinRefused(result);
    Online::LogEventOnlineWithResult(Online::ONLINEMODE_CM_JOINROOM, Online::STATE_EVENT::fail);
}

void RoomPlayerHandler::OnJoinRefused(ResponseType result) {
    OnConnectionError(Localization::Get(ReportRefusedJoin(*this, result)), result);
}

void RoomPlayerHandler::EnterRoom(const std::string& event) {
    Online::location = Online::LOCATION::in_room_cm;
    // A single player in the view means that he is alone in the room; joining others does not log
    // this event.
    if (Room()->list_player_view.size() == 1) analytics::AnalyticsHelper::LogNormalAnalytic("MP Room", "MP Room", "");
    Online::LogEventOnlineWithResult(event, Online::STATE_EVENT::successful);
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::Lobby, ROOM_TYPE::NORMAL);
}

void RoomPlayerHandler::OnConnectionError(const std::string& command, ResponseType resCode) {
    userAction = false;  // a reply that never came must not block him for good
    // With an empty command and code 7 the box reads text 850, a line break and {7}; a given text
    // is shown without the code.
    BattleModeLogin::ShowErrorBox(
        command.empty() ? Localization::Get("850") + "\n{" + ToText(int(resCode)) + "}" : command, {});
}

void RoomPlayerHandler::OnDisconnected() {
    UnregisterEvent();
    // The answer only picks the text, 312 with internet and 142 without; both lead home.
    CheckInternet({this, [](bool hasInternet) { ShowBoxAndGoHome(Localization::Get(hasInternet ? "312" : "142")); }});
}

void RoomPlayerHandler::OnServerMaintain() {
    UnregisterEvent();
    Close();
    ShowBoxAndGoHome(Localization::Get("193"));
}

void RoomPlayerHandler::Describe(TypeBuilder<RoomPlayerHandler>& t) {
    t.Base<ClientHandler>();
    t.Field<&RoomPlayerHandler::roomNum>();
}
REGISTER_COMPONENT(RoomPlayerHandler);

}  // namespace battle
