// What the list of rooms asks of the room server: the list, a new room, a seat in one. Each reply ends in the lobby or
// in a box that names the reason and leaves the player at the list; only a lost connection and maintenance lead home.
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Label;
}

namespace battle {

class MultiPlayerJoinRoomHandler;

class RoomPlayerHandler : public ClientHandler {
public:
    Ref<Label> roomNum;  // how many there are; for developers

    bool IsLogined() const { return IsConnected() && isLogin(); }
    void RequestRoomList();
    // Both do nothing while one of them waits for its reply. Else `cb` runs just before the request goes.
    void CreateGameRoom(const std::string& roomName, const std::string& password);
    void JoinGameRoom(const std::string& room_id, const std::string& password, bool isShowingPopup, Callback<> cb);
    // The box; without a text it names the code. The player may try again afterwards.
    void OnConnectionError(const std::string& command, ResponseType resCode);

    void OnCreate() override;
    void OnDisconnected() override;
    void OnServerMaintain() override;
    static void Describe(TypeBuilder<RoomPlayerHandler>& t);

private:
    void OnCreated(ResponseType result);
    void OnJoined(ResponseType result, const std::string& password, bool isShowingPopup);
    void OnJoinRefused(ResponseType result);
    void EnterRoom(const std::string& event);

    Ref<MultiPlayerJoinRoomHandler> multiPlayer;
    bool userAction = false;
};

}  // namespace battle
