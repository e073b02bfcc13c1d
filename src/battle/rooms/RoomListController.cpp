/*
 * Keeps the last list of rooms from the server and shows it as rows. A refresh goes out through
 * mJoinHandle and its reply comes in through EventRoomList, which sorts and redraws; the sort
 * button repeats those two steps on the list already held. Taps on rows and entries from the form
 * both end in mJoinHandle. WaittingForLogin and ResetRoomItem switch many of the same objects, so
 * a change to one may need its counterpart in the other.
 */
#include "battle/rooms/RoomListController.h"

#include "app/kit/GenericObjectPool.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/rooms/JoinAndCreateController.h"
#include "battle/rooms/MultiPlayerJoinRoomHandler.h"
#include "battle/rooms/RoomListItem.h"
#include "engine/ui/Label.h"

namespace battle {
namespace {

bool SortAscendingRoomInStatus(const Shared<RoomServerData>& room, const Shared<RoomServerData>& room1) {
    // True only when the first can be joined and the second cannot. Two rooms of one kind compare
    // as equal, so the stable sort leaves them in their order.
    return RoomListController::HelpCompareWithStatus(*room) && !RoomListController::HelpCompareWithStatus(*room1);
}

bool SortDescendingRoomInStatus(const Shared<RoomServerData>& room, const Shared<RoomServerData>& room1) {
    // Swaps the arguments instead of negating the result: a negation would be true both ways for
    // two equal rooms, which a sort predicate must not be.
    return SortAscendingRoomInStatus(room1, room);
}

}  // namespace

bool RoomListController::HelpCompareWithStatus(const RoomServerData& room) {
    // With max_player 4, a room of 3 that is not in a match passes and one of 4 does not.
    return !room.IsInMatch() && room.member_count < room.max_player;
}

void RoomListController::WaittingForLogin() {
    lbLog->SetTextKey("rooms.loading");
    lbLog->Object()->SetActive(true);
    wattingObj->SetActive(true);
    scrollRoomList->SetActive(false);
    arrow->SetActive(false);
    Object()->SetActive(true);
    btnRefeshObj->SetActive(false);
    btnControllerObj->SetActive(mJoinHandle->IsLogined());
    lbWaitObj->SetActive(!mJoinHandle->IsLogined());
}

void RoomListController::RequestRoomList() {
    WaittingForLogin();
    mJoinHandle->OnRequestRoomList();
}

void RoomListController::EventRoomList(const Shared<ListServerRoom>& resAllAvailable) {
    roomAvailable = resAllAvailable;
    // Each new list starts ascending again, whatever the player had chosen before.
    SortStatus(true);
    ResetRoomItem();
}

void RoomListController::SortBtnTap() {
    SortStatus(!isSortAscending);
    ResetRoomItem();
}

void RoomListController::SortStatus(bool ascending) {
    isSortAscending = ascending;
    arrowAscending->SetActive(ascending);
    arrowDescending->SetActive(!ascending);
    // The arrows are set even when there is no list yet. The held list itself is reordered: full
    // A, open B, full C, open D becomes B, D, A, C, and descending A, C, B, D.
    if (!roomAvailable) return;
    std::ranges::stable_sort(roomAvailable->room_list,
                             ascending ? SortAscendingRoomInStatus : SortDescendingRoomInStatus);
}

void RoomListController::ResetRoomItem() {
    if (!roomAvailable) return;
    const auto& rooms = roomAvailable->room_list;
    btnControllerObj->SetActive(true);
    lbWaitObj->SetActive(false);
    btnRefeshObj->SetActive(true);
    wattingObj->SetActive(false);
    // Hides rows left over from a longer list: with 5 rows and 3 rooms, places 3 and 4. It comes
    // before the return below, so an empty list hides them all.
    for (std::size_t i = rooms.size(); i < itemsRoomStatus.size(); ++i) itemsRoomStatus[i]->Object()->SetActive(false);
    lbLog->Object()->SetActive(rooms.empty());
    if (rooms.empty()) return lbLog->SetTextKey("435");

    scrollRoomList->SetActive(true);
    arrow->SetActive(true);
    for (std::size_t i = 0; i < rooms.size(); ++i) {
        const auto row = RowAt(i);
        row->Object()->SetActive(true);
        row->ResetUI(rooms[i]);
    }
}

Ref<RoomListItem> RoomListController::RowAt(std::size_t place) {
    if (place < itemsRoomStatus.size()) return itemsRoomStatus[place];
    // ResetRoomItem asks for places in rising order from 0, so a missing row is the next one and
    // lands at its own place. The handlers are added here and not on reuse, where a second copy
    // would send one tap twice.
    const auto row = app::GenericObjectPool::Spawn(rowTemplate, scrollRoomList);
    row->onJoinRoom.Add(this, &RoomListController::OnJoinRoom);
    row->OnJoinCustomRoom.Add(mJoinHandle, &MultiPlayerJoinRoomHandler::OnJoinCustomRoom);
    return itemsRoomStatus.emplace_back(row);
}

void RoomListController::CreatRoom() {
    JoinAndCreateController::Open({.type = JoinAndCreateController::TYPE::CREATE,
                                   .eventCreatRoom = {this, &RoomListController::CallBackCreateRoom}});
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::ONLINEMODE_CM_CREATEROOM_CLICK);
}

void RoomListController::JoinRoom() {
    JoinAndCreateController::Open(
        {.type = JoinAndCreateController::TYPE::JOIN, .eventJoinRoom = {this, &RoomListController::CallBackJoinRoom}});
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::ONLINEMODE_CM_JOINROOM_CLICK);
}

void RoomListController::OnJoinRoom(const std::string& unique_id, const std::string& password) {
    // False, since no form was opened for this tap; CallBackJoinRoom passes true so that the
    // client closes the form on success.
    mJoinHandle->OnJoinCustomRoom(unique_id, password, false);
}

void RoomListController::CallBackJoinRoom(int number, const std::string& password) {
    mJoinHandle->OnJoinCustomRoom(ToText(number), password, true);
    analytics::AnalyticsHelper::LogNormalAnalytic("MP_Custom_Joinroom");
}

void RoomListController::CallBackCreateRoom(const std::string& room_name, const std::string& password) {
    mJoinHandle->OnCreateRoom(room_name, password);
}

void RoomListController::Describe(TypeBuilder<RoomListController>& t) {
    using R = RoomListController;
    t.Base<Component>();
    t.Fields<&R::rowTemplate, &R::scrollRoomList, &R::lbLog, &R::wattingObj, &R::btnRefeshObj, &R::btnControllerObj,
             &R::lbWaitObj, &R::arrow, &R::arrowAscending, &R::arrowDescending, &R::mJoinHandle>();
    t.Operations<&R::RequestRoomList, &R::SortBtnTap, &R::CreatRoom, &R::JoinRoom>();
}
REGISTER_COMPONENT(RoomListController);

}  // namespace battle
