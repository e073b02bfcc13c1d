// The base of all that talks to the room server. It makes the requests, keeps the shared login and room up to date from
// the replies, and, while it is enabled, hears every event of SocketIOManager through the hooks below.
//
//     JoinRoom(number, password, {this, &RoomList::OnJoined});
//
// Who overrides OnEnable or OnDisable calls the base's. Without a connection a request is dropped, and its `done` is
// never called; neither is it when the connection ends first.
#pragma once
#include "battle/client/SocketIOManager.h"

namespace battle {

class ClientHandler : public Component {
public:
    using Done = Callback<ResponseType>;

    // The last request that this one has tried to send, for reports of errors; 0 before the first.
    RequestType currentRequestType{};

    // ---- the connection and the room, which all share

    void Connect(MutiplayerMode mode);
    void Close();
    bool IsConnected() const;
    void CheckInternet(Callback<bool> result = {});
    MutiplayerMode mode() const;
    bool isLogin() const;
    Shared<RoomServerData> Room() const { return *SocketIOManager::Room; }
    std::string Sid() const { return *SocketIOManager::sid; }
    bool IsOwner() const;
    Shared<ServerPlayerView> GetCurrentPlayer() const;  // none without a room

    // ---- requests

    void Login(const Shared<ServerPlayerView>& player, Callback<ResponseType, const Shared<ServerPlayerView>&> done);
    void GetAvailableRoomList(Callback<const Shared<ListServerRoom>&> done);
    // With Ok, the reply of these three is the room from now on.
    void CreateRoom(const std::string& room_name, const std::string& password, Done done = {});
    void JoinRoom(const std::string& unique_id, const std::string& password, Done done = {});
    void FetchDataRoom(Done done = {});
    void LeaveRoom(Done done = {});
    void JoinQuickMatch();
    void Chat(const std::string& content);
    void ShowEmo(int emo);
    void Ready2Play();
    void SyncScore(int score);
    void PlayerDie(int score);
    // With needUpdateAll, name, level and looks go too, if the player has a social id.
    void UpdateProfile(int elo, int win, int lose, bool needUpdateAll);
    void ReportUser(const std::string& userId, const std::string& roomId, const std::string& sid);
    void Replay() {}

    // For the host only; for others they do nothing.
    void Move2GamePlay();
    void ChooseSong(const DataSongInfor& song);
    void ChangeAutoMode(bool isAuto, Done done = {});
    void KickOut(const std::string& sid);
    void ResetRoomSong();

    void SendMessage2Server(const IBaseRequest auto& request) {
        currentRequestType = RequestType(request.type);
        if (const auto manager = SocketIOManager::Instance()) manager->Emit(request);
    }
    template <IBaseResponse T>
    void SendMessage2Server(const IBaseRequest auto& request, Callback<const Shared<T>&> done) {
        currentRequestType = RequestType(request.type);
        if (const auto manager = SocketIOManager::Instance()) manager->Emit<T>(request, done);
    }

    // ---- hooks

    void OnEnable() override { RegisterEvent(); }
    void OnDisable() override { UnregisterEvent(); }
    virtual void OnConnected() {}
    virtual void OnReconnected() {}  // never called
    virtual void OnDisconnected() {}
    virtual void OnRoomInfoStatus(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomMove2GamePlay(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomChat(const std::string& /*sid*/, const std::string& /*content*/) {}
    virtual void OnPlayerWasKicked(ReasonKickOut /*reason*/) {}
    virtual void OnRoomChangedMode(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomFinish(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomEmo(const std::string& /*sid*/, int /*emoIdx*/) {}
    virtual void OnRoomErrorToPlay() {}
    virtual void OnRoomReadyToPlay() {}
    virtual void OnRoomSyncBehavior(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomSyncStatus(const Shared<RoomServerData>& /*room*/) {}
    virtual void OnRoomUpdateSongInfo(const Shared<DataSongInfor>& /*song*/) {}
    virtual void OnRoomResetSong() {}
    virtual void OnServerMaintain() {}
    virtual void OnReported() {}

    static void Describe(TypeBuilder<ClientHandler>& t);

protected:
    void RegisterEvent();
    void UnregisterEvent();
    // What others see of the player, from his profile. Id and name are "" without a social id.
    static ServerPlayerView OwnProfile();

private:
    void Send(RequestType type, Json data = {});
    // `onOk` runs before `done`, also when this component is gone by then.
    void Ask(RequestType type, Json data, void (*onOk)(const Json& reply), Done done);
    bool MayActAsHost() const;

    Subscriptions subscriptions;
};

}  // namespace battle
