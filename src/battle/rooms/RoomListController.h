// The list of custom rooms with its buttons: refresh, sort, create, join by number. Nothing refreshes it by itself.
// Rows are made as they are needed and used again by their place.
#pragma once
#include "battle/client/RoomServerData.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace battle {

class MultiPlayerJoinRoomHandler;
class RoomListItem;

class RoomListController : public Component {
public:
    Ref<RoomListItem> rowTemplate;
    Ref<SceneObject> scrollRoomList;  // the rows' parent
    Ref<Label> lbLog;                 // in their place
    Ref<SceneObject> wattingObj;
    Ref<SceneObject> btnRefeshObj;
    Ref<SceneObject> btnControllerObj, lbWaitObj;  // create and join, and what stands there until the login
    Ref<SceneObject> arrow, arrowAscending, arrowDescending;
    Ref<MultiPlayerJoinRoomHandler> mJoinHandle;

    std::vector<Ref<RoomListItem>> itemsRoomStatus;

    // Whether it can be joined.
    static bool HelpCompareWithStatus(const RoomServerData& room);

    void WaittingForLogin();
    void RequestRoomList();
    void EventRoomList(const Shared<ListServerRoom>& resAllAvailable);
    void SortBtnTap();
    void CreatRoom();
    void JoinRoom();

    static void Describe(TypeBuilder<RoomListController>& t);

private:
    // Ascending puts those first that can be joined; rooms of one kind keep the server's order.
    void SortStatus(bool ascending);
    void ResetRoomItem();
    Ref<RoomListItem> RowAt(std::size_t place);
    void OnJoinRoom(const std::string& unique_id, const std::string& password);
    void CallBackJoinRoom(int number, const std::string& password);
    void CallBackCreateRoom(const std::string& room_name, const std::string& password);

    Shared<ListServerRoom> roomAvailable;
    bool isSortAscending = true;
};

}  // namespace battle
