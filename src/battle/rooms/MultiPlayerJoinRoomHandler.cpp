/*
 * Starts the login when the scene opens and passes the list's wishes on to the client. A join is
 * the delicate path: the list is hidden and a timer runs until the client either accepts the
 * request, which calls EndWaiting at once, or ignores it, which leaves the timer to end the wait.
 * CreateRoomButton stands apart from this and only blocks the screen for a moment.
 */
#include "battle/rooms/MultiPlayerJoinRoomHandler.h"

#include "app/LogV2.h"
#include "battle/client/BattleModeLogin.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/rooms/RoomListController.h"
#include "battle/rooms/RoomPlayerHandler.h"
#include "engine/data/Localization.h"

namespace battle {

using analytics::AnalyticsHelper;
using Online = OnlineAnalyticHelper;

void MultiPlayerJoinRoomHandler::OnSet(const Value&) {
    isBackClicked = false;
    AnalyticsHelper::LogOnline("MP Open Online", "");
    Online::location = Online::LOCATION::room_list;
    // The list shows its waiting state first; its rooms are asked for through the callback given
    // to ConnectBattleMode.
    roomlist->WaittingForLogin();
    modeLogin->ConnectBattleMode(MutiplayerMode::CustomMatch, {roomlist, &RoomListController::RequestRoomList});
}

bool MultiPlayerJoinRoomHandler::IsLogined() const { return waitingRoomHandler->IsLogined(); }

void MultiPlayerJoinRoomHandler::OnRequestRoomList() {
    app::LogV2::Log("OnRequestRoomList");
    waitingRoomHandler->RequestRoomList();
}

void MultiPlayerJoinRoomHandler::OnCreateRoom(const std::string& room_name, const std::string& password) {
    app::LogV2::Log("OnCreateRoom");
    Online::location = Online::LOCATION::create_room_cm;
    waitingRoomHandler->CreateGameRoom(room_name, password);
}

void MultiPlayerJoinRoomHandler::OnJoinCustomRoom(const std::string& unique_id, const std::string& password,
                                                  bool fromPopUpJoin) {
    if (loading) loading->SetActive(true);
    roomlist->Object()->SetActive(false);
    // The timer has to be set before JoinGameRoom, because an accepted request runs EndWaiting
    // inside that call. Set afterwards, it would still be running and report a failure after 10 s.
    joinTimeOut.Cancel();
    joinTimeOut = After(this, 10, &MultiPlayerJoinRoomHandler::OnJoinTimedOut);
    Online::location = Online::LOCATION::join_room_cm;
    waitingRoomHandler->JoinGameRoom(unique_id, password, fromPopUpJoin,
                                     {this, &MultiPlayerJoinRoomHandler::EndWaiting});
}

void MultiPlayerJoinRoomHandler::EndWaiting() {
    joinTimeOut.Cancel();
    if (loading) loading->SetActive(false);
    roomlist->Object()->SetActive(true);
}

void MultiPlayerJoinRoomHandler::OnJoinTimedOut() {
    if (!IsLogined()) return;  // the box of the lost connection is there already
    // OnConnectionError also clears the client's mark of a pending request, so the next join is
    // sent rather than ignored.
    waitingRoomHandler->OnConnectionError(Localization::Get("438"), ResponseType::Unknow);
    Online::LogEventOnlineWithResult(Online::ONLINEMODE_CM_JOINROOM, Online::STATE_EVENT::fail);
    EndWaiting();
    roomlist->RequestRoomList();
}

void MultiPlayerJoinRoomHandler::GoExitBtnTap() {
    AnalyticsHelper::LogOnline("MP Player Leave Room", "");
    modeLogin->SwitchSceneWithAB_MoveOnlineTo_MM();
    Online::LogEventOnlineWithResult(Online::ONLINEMODE_CM_SEARCHINGPLAYER, Online::STATE_EVENT::exit);
}

void MultiPlayerJoinRoomHandler::OnKeyBack() {
    // std::exchange returns the old value, so the first press leaves and later ones do nothing
    // until OnSet clears the flag.
    if (!std::exchange(isBackClicked, true)) GoExitBtnTap();
}

void MultiPlayerJoinRoomHandler::Describe(TypeBuilder<MultiPlayerJoinRoomHandler>& t) {
    using M = MultiPlayerJoinRoomHandler;
    t.Base<SSController>();
    t.Fields<&M::loading, &M::roomlist, &M::waitingRoomHandler, &M::modeLogin>();
    t.Operation<&M::GoExitBtnTap>();
}
REGISTER_COMPONENT(MultiPlayerJoinRoomHandler);

Routine CreateRoomButton::Shield() {
    blockScreen->SetActive(true);
    co_await Seconds(0.5);
    blockScreen->SetActive(false);
}

void CreateRoomButton::Describe(TypeBuilder<CreateRoomButton>& t) {
    t.Base<Component>();
    t.Field<&CreateRoomButton::blockScreen>();
}
REGISTER_COMPONENT(CreateRoomButton);

}  // namespace battle
