/*
 * Draws one room and decides what a tap on it does. ResetUI stores the room and works out canJoin,
 * and JoinRoom relies on both, so a tap is judged by the room as last shown, not by its present
 * state on the server.
 */
#include "battle/rooms/RoomListItem.h"

#include "battle/rooms/JoinAndCreateController.h"
#include "battle/rooms/MessageOnline.h"
#include "battle/rooms/RoomListController.h"
#include "engine/ui/Label.h"

namespace battle {

void RoomListItem::ResetUI(const Shared<RoomServerData>& shown) {
    room = shown;
    roomID->SetText(room->unique_id);
    roomName->SetText(room->room_name);
    status->SetText(Format("{0}/{1}", room->member_count, room->max_player));
    canJoin = RoomListController::HelpCompareWithStatus(*room);
    redStatus->SetActive(!canJoin);
    IconLock->SetActive(HasPassword());
}

void RoomListItem::JoinRoom() {
    if (!room) return;
    // The match is looked at first: a room that is both full and in a match gets text 433, one
    // that is only full gets 432.
    if (!canJoin) return MessageOnline::Tell(room->IsInMatch() ? "433" : "432");
    if (!HasPassword()) return onJoinRoom.Raise(room->unique_id, "");
    // The row may show another room by the time the password has been typed.
    const auto join = [this, number = room->unique_id](int, const std::string& password) {
        CallBackJoinRoom(number, password);
    };
    JoinAndCreateController::Open({.type = JoinAndCreateController::TYPE::INPUT_PASS, .eventJoinRoom = {this, join}});
}

void RoomListItem::Describe(TypeBuilder<RoomListItem>& t) {
    using R = RoomListItem;
    t.Base<Component>();
    t.Fields<&R::roomID, &R::roomName, &R::status, &R::redStatus, &R::IconLock>();
    t.Operation<&R::JoinRoom>();
}
REGISTER_COMPONENT(RoomListItem);

}  // namespace battle
