// The game's one connection to the room server, and the state of its login: the room, the own sid, the kind of match.
// It sends requests, merges each push into Room and raises an event for it. Screens derive from ClientHandler instead
// of calling it.
//
// Pushes and replies pass the main thread's queue, so they keep their order; what a connection has left there when it
// is closed is dropped. Nothing reconnects: a lost or refused connection is one OnDisconnected, then Close.
#pragma once
#include "app/Message.h"
#include "app/Singletons.h"
#include "battle/client/RoomServerData.h"

namespace engine {
class SocketIoClient;
}

namespace battle {

// Times are seconds; SocketIoClient.h tells what they do.
struct ConfigSocketClient {
    std::string url = "ws://192.168.1.10:6969/socket.io/?EIO=4&transport=websocket";
    int reconnectDelay = 5;
    float ackExpirationTime = 1800;
    float pingInterval = 25;
    float pingTimeout = 60;
    int reconnectionAttempts = 0;
    static void Describe(TypeBuilder<ConfigSocketClient>& t);
};

class SocketIOManager : public app::MonoSingleton<SocketIOManager> {
public:
    using RoomEvent = Event<const Shared<RoomServerData>&>;

    static inline Static<Shared<RoomServerData>> Room;
    static inline Static<std::string> sid;  // of this player; "" while he is not logged in
    MutiplayerMode mode = MutiplayerMode::QuickMatch;
    bool isLogin = false;

    Event<> OnConnected, OnReconnected /* never raised */, OnDisconnected;
    RoomEvent OnRoomInfoStatus;
    Event<const std::string& /* sid */, const std::string& /* content */> OnRoomChat;
    Event<ReasonKickOut> OnPlayerWasKicked;
    RoomEvent OnRoomMove2GamePlay, OnRoomChangedMode;
    Event<const Shared<DataSongInfor>&> OnRoomUpdateSongInfo;
    Event<> OnRoomResetSong;
    RoomEvent OnRoomSyncStatus;
    Event<> OnRoomReadyToPlay;
    RoomEvent OnRoomSyncBehavior;
    Event<> OnRoomErrorToPlay;
    RoomEvent OnRoomFinish;
    Event<> OnServerMaintain, OnReported;
    Event<const std::string& /* sid */, int /* emoIndex, unchecked */> OnRoomEmo;

    // Only the first call counts. It opens no connection.
    void Initialize(ConfigSocketClient config);
    void TestInit() { Initialize({}); }

    // While there is a connection, open or not yet, it only stores the mode.
    void Connect(MutiplayerMode mode);
    // Requests made before still go out. Raises nothing.
    void Close();
    bool IsConnected() const;
    // Changes whenever a connection is given up.
    int ConnectionNumber() const { return connectionNumber; }

    // None of these does anything without a connection, and a reply may never come.
    void Emit(Json request);
    void Emit(Json request, Callback<ResponseType, const Json&> done);
    template <IBaseResponse T>
    void Emit(Json request, Callback<const Shared<T>&> done) {
        Emit(std::move(request), {this, [done](ResponseType, const Json& json) {
                                      const auto reply = MakeShared<T>();
                                      reply->AppendJsonObject(json);
                                      done(reply);
                                  }});
    }
    // The record itself is the request.
    void Emit(const IBaseRequest auto& request) { Emit(request.ToJsonObject()); }
    // The record is the request's "data".
    template <IBaseResponse T>
    void Emit(const IBaseRequest auto& request, Callback<const Shared<T>&> done) {
        Emit<T>(Json::Object({{"type", request.type}, {"data", request.ToJsonObject()}}), done);
    }

    static Routine CheckInternetConnection(Callback<bool> result);

    // Acts on a push at once, as when its turn has come.
    void Dispatch(const Json& push);

    static void Describe(TypeBuilder<SocketIOManager>& t);

private:
    void Post(std::function<void()> work);
    void OnOpen(const Json&);
    void OnMessage(const Json& push);
    void OnClose(const Json&);
    void OnChangeScene(const app::Message& message);

    Ref<SocketIoClient> client;
    ConfigSocketClient m_config;
    bool isInit = false;
    int connectionNumber = 0;
};

}  // namespace battle
