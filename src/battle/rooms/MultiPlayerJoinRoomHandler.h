// The controller of the scene "RoomPlayer". It logs in for custom matches, and stands between the list of rooms
// (RoomListController) and its client (RoomPlayerHandler).
#pragma once
#include "battle/Room.h"
#include "engine/motion/After.h"
#include "ui/navigation/SSController.h"

namespace battle {

class BattleModeLogin;
class RoomListController;
class RoomPlayerHandler;

class MultiPlayerJoinRoomHandler : public navigation::SSController {
public:
    Ref<SceneObject> loading;  // in place of the list while a join waits its turn; optional
    Ref<RoomListController> roomlist;
    Ref<RoomPlayerHandler> waitingRoomHandler;
    Ref<BattleModeLogin> modeLogin;

    bool IsLogined() const;
    void OnRequestRoomList();
    void OnCreateRoom(const std::string& room_name, const std::string& password);
    // While an earlier request has no reply it is not sent, and fails after 10 s.
    void OnJoinCustomRoom(const std::string& unique_id, const std::string& password, bool fromPopUpJoin);
    void GoExitBtnTap();

    void OnSet(const Value&) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<MultiPlayerJoinRoomHandler>& t);

private:
    void EndWaiting();
    void OnJoinTimedOut();

    DelayedCall joinTimeOut;
    bool isBackClicked = false;
};

// Keeps fingers from the screen for half a second whenever the button appears.
class CreateRoomButton : public Component {
public:
    Ref<SceneObject> blockScreen;

    void OnEnable() override { RunRoutine(Shield()); }
    static void Describe(TypeBuilder<CreateRoomButton>& t);

private:
    Routine Shield();
};

}  // namespace battle
