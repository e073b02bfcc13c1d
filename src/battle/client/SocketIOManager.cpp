/*
 * Runs one socket client at a time and turns what it reports into events on the main thread.
 * Connect creates the client and hooks its "open", "message" and "close"; their handlers go
 * through Post, which notes connectionNumber and drops the work if that number has changed when
 * its turn comes. A message then reaches Dispatch, which updates the shared Room where its type
 * calls for it and raises the matching event. Initialize has to come before Connect, since without
 * it the client gets an empty address.
 */
#include "battle/client/SocketIOManager.h"

#include "app/MainThread.h"
#include "app/MessageBus.h"
#include "app/kit/WebUtils.h"
#include "battle/client/WireValues.h"
#include "config/AbtestController.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/scene/SocketIoClient.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/Scenes.h"

namespace battle {

void SocketIOManager::Initialize(ConfigSocketClient config) {
    // The exchange sets the flag and returns its old value, so a second call leaves before it
    // touches m_config.
    if (std::exchange(isInit, true)) return;
    // With this setting at 1 the port in the address changes from 6969 to 6968; an address without
    // ":6969" stays as it is.
    if (Settings::GetInt("gm_battle_mode") == 1) config.url = Replace(config.url, ":6969", ":6968");
    m_config = std::move(config);
}

bool SocketIOManager::IsConnected() const { return isInit && client && client->IsConnected(); }

void SocketIOManager::Connect(MutiplayerMode wanted) {
    // Stored before the check below, so a call during a running connection still changes the kind
    // of match.
    mode = wanted;
    if (client && (client->IsConnected() || client->IsConnecting())) return;
    // Close raises connectionNumber, and that makes the waiting "close" stale. Without it, that
    // work would run later and shut the client created below.
    Close();  // one that has just ended, and whose "close" still waits in the queue
    client = Object()->AddComponent<SocketIoClient>();
    client->url = isInit ? m_config.url : "";  // which ends in "close"
    client->reconnectDelay = m_config.reconnectDelay;
    client->ackExpirationTime = m_config.ackExpirationTime;
    client->pingInterval = m_config.pingInterval;
    client->pingTimeout = m_config.pingTimeout;
    client->reconnectionAttempts = m_config.reconnectionAttempts;
    client->On("open", {this, &SocketIOManager::OnOpen});
    client->On("message", {this, &SocketIOManager::OnMessage});
    client->On("close", {this, &SocketIOManager::OnClose});  // it follows every "error"
    client->Connect();
    app::MessageBus::Subscribe(app::MessageBusType::OnChangeScene, {this, &SocketIOManager::OnChangeScene});
}

// A notification or a link may lead away from a search or a room, whose own ways out close it. The others in the room
// would wait for a player who is playing alone.
void SocketIOManager::OnChangeScene(const app::Message& message) {
    using enum navigation::Scenes;
    constexpr navigation::Scenes ofDuels[] = {RoomPlayer, Lobby, GamePlayOnline, OnlMainGame, OnlMainGameSyncOp3};
    // A message that carries no scene changes nothing, and a scene from the list above keeps the
    // connection.
    const auto next = message.data.Get<navigation::Scenes>();
    if (next && !std::ranges::count(ofDuels, *next)) Close();
}

// Gives up the client and what belongs to its login. m_config and isInit stay, so Connect can be
// called again without Initialize.
void SocketIOManager::Close() {
    // The member is emptied first: IsConnected is false from here on, and a call that comes in
    // again while the client closes finds nothing to do.
    const auto closing = std::exchange(client, nullptr);
    if (!closing) return;
    // Raised only where a client was really given up. It voids the work already posted for that
    // client.
    ++connectionNumber;
    closing->Close();
    Destroy(Ref<Component>(closing));
    isLogin = false;
    sid = "";
    Room = nullptr;
}

void SocketIOManager::Emit(Json request) {
    if (IsConnected()) client->Emit("request", std::move(request));
}

void SocketIOManager::Emit(Json request, Callback<ResponseType, const Json&> done) {
    if (!IsConnected()) return;
    // The reply arrives as a list of arguments whose first entry is the record. Anything but a
    // list is dropped, and then done is not called.
    const auto onReply = [this, done](const Json& arguments) {
        if (!arguments.IsList()) return;
        Post([done, reply = arguments[0]] { done(ResponseType(reply["result_code"].Int()), reply); });
    };
    client->Emit("request", std::move(request), {this, onReply});
}

Routine SocketIOManager::CheckInternetConnection(Callback<bool> result) {
    return app::WebUtils::CheckInternet(std::move(result));
}

// The number is taken now and compared when the work's turn comes. Work posted under 4 runs while
// the number is still 4; after a Close it is 5, and the work is dropped. The Ref is tested before
// that, so nothing touches a manager that is gone.
void SocketIOManager::Post(std::function<void()> work) {
    app::MainThread::Do([self = Ref<SocketIOManager>(this), number = connectionNumber, work = std::move(work)] {
        if (self && self->connectionNumber == number) work();
    });
}

void SocketIOManager::OnOpen(const Json&) {
    Post([this] { OnConnected.Raise(); });
}

void SocketIOManager::OnMessage(const Json& push) {
    // The push is captured by value, because the work runs after this call has returned.
    Post([this, push] { Dispatch(push); });
}

void SocketIOManager::OnClose(const Json&) {
    Post([this, number = connectionNumber] {
        // Raised before Close, so listeners can still read Room, sid and isLogin of the lost
        // connection.
        OnDisconnected.Raise();
        if (connectionNumber == number) Close();  // else a listener has closed it, and may have begun the next
    });
}

// Ignores a push without a numeric type. Any other one makes sure that there is a Room, even if
// its case below does not merge into it.
void SocketIOManager::Dispatch(const Json& push) {
    if (!push["type"].IsNumber()) return;
    if (!*Room) Room = MakeShared<RoomServerData>();
    const auto room = *Room;  // a listener may close the connection before the others have heard
    // The record is updated before the event is raised, so listeners read the new state. The local
    // pointer also keeps the record alive if one of them closes the connection.
    const auto merge = [&](const RoomEvent& event) {
        room->AppendJsonObject(push);
        event.Raise(room);
    };
    std::string sender;
    // Stays "" if sid is no text, which is why the chat and emo cases test that first. A long sid
    // is cut here just as in ServerPlayerView, so the two still compare equal.
    wire::Take(push["sid"], sender);

    using Push = MessageTypeFromServer;
    switch (Push(push["type"].Int())) {
        case Push::OnRoomInfoStatus:
            return merge(OnRoomInfoStatus);
        case Push::OnRoomMove2GamePlay:
            return merge(OnRoomMove2GamePlay);
        case Push::OnRoomChangedMode:
            return merge(OnRoomChangedMode);
        case Push::OnRoomSyncStatus:
            return merge(OnRoomSyncStatus);
        case Push::OnRoomSyncBehavior:
            return merge(OnRoomSyncBehavior);
        case Push::OnRoomFinish:
            return merge(OnRoomFinish);
        case Push::OnRoomReadyToPlay:
            // This event and the next three carry no data and leave the contents of the room
            // alone.
            return OnRoomReadyToPlay.Raise();
        case Push::OnRoomErrorToPlay:
            return OnRoomErrorToPlay.Raise();
        case Push::OnServerMaintain:
            return OnServerMaintain.Raise();
        case Push::OnRoomResetSong:
            return OnRoomResetSong.Raise();
        case Push::OnRoomChat: {
            if (!push["sid"].IsText() || !push["content"].IsText()) return;
            if (!config::AbtestController::IsIn(config::ABName::AB_CUSTOM_MATCH_CHAT)) return;
            std::string content;
            // Chat gets the longer bound of 200 characters instead of the 64 that Take uses by
            // default.
            wire::Take(push["content"], content, wire::LongestLine);
            return OnRoomChat.Raise(sender, content);
        }
        case Push::OnPlayerWasKicked:
            // Cleared before the event, so listeners already find no room. The connection itself
            // stays open, and a push without a numeric reason counts as RoomClosed.
            Room = nullptr;
            return OnPlayerWasKicked.Raise(ReasonKickOut(push["reason"].Int(int(ReasonKickOut::RoomClosed))));
        case Push::OnRoomUpdateSongInfo: {
            // A new record for each update instead of a merge: nothing of the previous song is
            // left in it, and whoever still holds the old record sees no change.
            const auto song = room->songData = MakeShared<DataSongInfor>();
            song->AppendJsonObject(push);
            return OnRoomUpdateSongInfo.Raise(song);
        }
        case Push::OnReported: {
            const auto profile = player::PlayerDataService::Instance();
            // The length of the ban and the clock reading at its arrival are stored together.
            // OnReported is raised even if there is no number or no logged-in user to store them
            // for.
            if (push["banTime"].IsNumber() && profile->CurrentBattleUser) {
                profile->CurrentBattleUser->banTime = push["banTime"].Int();
                profile->timeSinceLoginBM = float(Time::Real());
            }
            return OnReported.Raise();
        }
        case Push::OnRoomEmo:
            if (push["sid"].IsText() && push["emo"].IsNumber()) OnRoomEmo.Raise(sender, push["emo"].Int());
            return;
        // A number outside the enum matches no case and ends the same way, without an event.
        case Push::Unknow:
            return;
    }
}

void ConfigSocketClient::Describe(TypeBuilder<ConfigSocketClient>& t) {
    using C = ConfigSocketClient;
    t.Fields<&C::url, &C::reconnectDelay, &C::ackExpirationTime, &C::pingInterval, &C::pingTimeout,
             &C::reconnectionAttempts>();
}

void SocketIOManager::Describe(TypeBuilder<SocketIOManager>& t) {
    t.Base<Component>();
    t.Operation<&SocketIOManager::TestInit>();
}
REGISTER_COMPONENT(SocketIOManager);

}  // namespace battle
