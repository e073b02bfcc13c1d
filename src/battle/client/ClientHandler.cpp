/*
 * Turns the calls of screens into JSON requests on the one shared SocketIOManager, and the events
 * of that manager into calls of the virtual hooks. A request that changes the room goes through
 * Ask, which first updates the shared Room from an Ok reply and then tells the caller. Login does
 * the same for the shared isLogin and sid. The order matters: a login brings the sid, entering a
 * room brings the owner, and only when the two match do the requests of the host go out.
 */
#include "battle/client/ClientHandler.h"

#include "config/device/GeoLocationManager.h"
#include "engine/base/Log.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"

namespace battle {
namespace {

// Null data leaves the key out altogether, while zero and false are real values and stay in. So
// ShowEmo(0) still sends "data": 0, but FetchDataRoom sends the type alone.
Json Envelope(RequestType type, Json data) {
    auto request = Json::Object({{"type", int(type)}});
    if (!data.IsNull()) request.Set("data", std::move(data));
    return request;
}

// Makes a new object instead of changing the old one, so whoever still holds the previous room
// keeps it as it was. It is filled before it becomes the shared Room, so nobody finds it empty
// there.
void EnterRoomOfReply(const Json& reply) {
    const auto room = MakeShared<RoomServerData>();
    room->AppendJsonObject(reply);
    SocketIOManager::Room = room;
}

}  // namespace

// Ends the earlier subscriptions first. Otherwise a second call without an UnregisterEvent between
// would make each hook run twice for one event.
void ClientHandler::RegisterEvent() {
    UnregisterEvent();
    const auto manager = SocketIOManager::Instance();
    if (!manager) return;
    // Args are deduced from the event and from the hook alike, so a hook whose parameters differ
    // from its event does not compile. The hooks are virtual, and a call through a member pointer
    // still reaches the override of the derived class.
    const auto hear = [this]<class... Args>(Event<Args...>& event, void (ClientHandler::*hook)(Args...)) {
        subscriptions.Add(event.Add(this, [this, hook](Args... args) { (this->*hook)(args...); }));
    };
    // A new event needs its line in this list as well as its hook in the header; without the line
    // the hook compiles but stays silent.
    hear(manager->OnConnected, &ClientHandler::OnConnected);
    hear(manager->OnDisconnected, &ClientHandler::OnDisconnected);
    hear(manager->OnRoomInfoStatus, &ClientHandler::OnRoomInfoStatus);
    hear(manager->OnRoomChat, &ClientHandler::OnRoomChat);
    hear(manager->OnPlayerWasKicked, &ClientHandler::OnPlayerWasKicked);
    hear(manager->OnRoomMove2GamePlay, &ClientHandler::OnRoomMove2GamePlay);
    hear(manager->OnRoomChangedMode, &ClientHandler::OnRoomChangedMode);
    hear(manager->OnRoomUpdateSongInfo, &ClientHandler::OnRoomUpdateSongInfo);
    hear(manager->OnRoomResetSong, &ClientHandler::OnRoomResetSong);
    hear(manager->OnReported, &ClientHandler::OnReported);
    hear(manager->OnRoomSyncStatus, &ClientHandler::OnRoomSyncStatus);
    hear(manager->OnRoomReadyToPlay, &ClientHandler::OnRoomReadyToPlay);
    hear(manager->OnRoomSyncBehavior, &ClientHandler::OnRoomSyncBehavior);
    hear(manager->OnRoomErrorToPlay, &ClientHandler::OnRoomErrorToPlay);
    hear(manager->OnRoomFinish, &ClientHandler::OnRoomFinish);
    hear(manager->OnRoomEmo, &ClientHandler::OnRoomEmo);
    hear(manager->OnServerMaintain, &ClientHandler::OnServerMaintain);
}

void ClientHandler::UnregisterEvent() { subscriptions.End(); }

// ---- the connection and the room. Screens still call when the game ends, and the manager may be gone by then.

void ClientHandler::Connect(MutiplayerMode mode) { SocketIOManager::Instance()->Connect(mode); }
MutiplayerMode ClientHandler::mode() const { return SocketIOManager::Instance()->mode; }

void ClientHandler::Close() {
    if (const auto manager = SocketIOManager::Instance()) manager->Close();
}

bool ClientHandler::IsConnected() const {
    const auto manager = SocketIOManager::Instance();
    return manager && manager->IsConnected();
}

bool ClientHandler::isLogin() const {
    const auto manager = SocketIOManager::Instance();
    return manager && manager->isLogin;
}

void ClientHandler::CheckInternet(Callback<bool> result) {
    // The check is a static routine of the manager, so it needs no instance; this component runs
    // it.
    RunRoutine(SocketIOManager::CheckInternetConnection(std::move(result)));
}

// The sid is empty until a login. Without the test for that, a room whose owner is empty too would
// make anyone its host.
bool ClientHandler::IsOwner() const { return Room() && !Sid().empty() && Room()->owner == Sid(); }
Shared<ServerPlayerView> ClientHandler::GetCurrentPlayer() const { return Room() ? Room()->GetPlayer(Sid()) : nullptr; }

// ---- requests

void ClientHandler::Send(RequestType type, Json data) {
    // Noted before the manager is looked for, so that an error report names this request even if
    // it could not go out.
    currentRequestType = type;
    if (const auto manager = SocketIOManager::Instance()) manager->Emit(Envelope(type, std::move(data)));
}

void ClientHandler::Ask(RequestType type, Json data, void (*onOk)(const Json&), Done done) {
    currentRequestType = type;
    const auto manager = SocketIOManager::Instance();
    if (!manager) return;
    // Captures nothing of this handler, and onOk is a plain function that cannot either. That is
    // why the reply may still update the shared room after the screen has gone.
    const auto onReply = [onOk, done](ResponseType result, const Json& reply) {
        // A refusal leaves the shared state alone: a failed JoinRoom keeps the room that he is in.
        // `done` hears of both outcomes.
        if (result == ResponseType::Ok) onOk(reply);
        done(result);
    };
    // The reply is bound to the manager, not to this component; `done` brings its own owner along.
    manager->Emit(Envelope(type, std::move(data)), {manager, onReply});
}

void ClientHandler::Login(const Shared<ServerPlayerView>& player,
                          Callback<ResponseType, const Shared<ServerPlayerView>&> done) {
    // Must come before the sending, which reads the request type from this field. It writes to the
    // caller's own object.
    player->type = int(RequestType::Login);
    const auto manager = SocketIOManager::Instance();
    const auto onReply = [manager, done](const Shared<ServerPlayerView>& reply) {
        const auto result = ResponseType(reply->result_code);
        // Both are set before `done` runs, so the caller can send requests that rely on the login,
        // or ask IsOwner, from within it.
        if (result == ResponseType::Ok) {
            manager->isLogin = true;
            SocketIOManager::sid = reply->sid;
        }
        done(result, reply);
    };
    SendMessage2Server<ServerPlayerView>(*player, {manager, onReply});
}

void ClientHandler::GetAvailableRoomList(Callback<const Shared<ListServerRoom>&> done) {
    SendMessage2Server<ListServerRoom>(DefaultRequest{int(RequestType::RequestRoomList)}, done);
}

void ClientHandler::CreateRoom(const std::string& room_name, const std::string& password, Done done) {
    Ask(RequestType::CreateRoom, Json::Object({{"room_name", room_name}, {"password", password}}), EnterRoomOfReply,
        done);
}

void ClientHandler::JoinRoom(const std::string& unique_id, const std::string& password, Done done) {
    Ask(RequestType::JoinRoom, Json::Object({{"unique_id", unique_id}, {"password", password}}), EnterRoomOfReply,
        done);
}

// Replaces the shared Room even when it is the same room on the server, so pointers taken earlier
// no longer follow it.
void ClientHandler::FetchDataRoom(Done done) { Ask(RequestType::FetchRoom, {}, EnterRoomOfReply, done); }

void ClientHandler::LeaveRoom(Done done) {
    // Here `done` is not called, so a caller must not wait for it without a room.
    if (!Room()) return Log::Error("Room null");
    // Runs with an Ok only; if leaving is refused, the room stays.
    const auto forget = [](const Json&) { SocketIOManager::Room = nullptr; };
    Ask(RequestType::LeaveRoom, Json::Object({{"unique_id", Room()->unique_id}}), forget, done);
}

// Forgets the old room at once, without waiting for a reply. The new one comes with the events of
// the room, so there is no `done`.
void ClientHandler::JoinQuickMatch() {
    SocketIOManager::Room = nullptr;
    Send(RequestType::JoinQuickMatch);
}

void ClientHandler::Chat(const std::string& content) { Send(RequestType::Chat, Json::Object({{"content", content}})); }
void ClientHandler::ShowEmo(int emo) { Send(RequestType::Emoticon, emo); }
void ClientHandler::Ready2Play() { Send(RequestType::Ready2Play); }
void ClientHandler::SyncScore(int score) { Send(RequestType::SyncScore, score); }
void ClientHandler::PlayerDie(int score) { Send(RequestType::PlayerMiss, score); }

// The initialisers have to keep the order in which ServerPlayerView declares its fields, or this
// does not compile. The name is emptied together with the id, so a name never goes without one.
ServerPlayerView ClientHandler::OwnProfile() {
    const auto service = player::PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    const auto ranking = rankings::APIRankingController::Instance();
    return {.user_id = profile->facebook_id,
            .user_name = profile->facebook_id.empty() ? "" : profile->facebook_name,
            .win = service->GetOnlineWin(),
            .lose = service->GetOnlineLose(),
            .crown = profile->GetTotalCrown(),
            .level = profile->Level(),
            .elo = service->GetEloSystem(),
            .country = config::GeoLocationManager::Instance()->GetCountryCode(),
            .battleRank = ranking->GetLastRank(),
            .avatarType = ranking->Avatar(),
            .avatarFrameType = ranking->Frame(),
            .avatarFrameSubType = ranking->SubFrame(),
            .platform = "android"};
}

void ClientHandler::UpdateProfile(int elo, int win, int lose, bool needUpdateAll) {
    auto data = Json::Object({{"elo", elo}, {"win", win}, {"lose", lose}});
    // One test covers two cases: without needUpdateAll the view is a blank one, and without a
    // social id the profile has an empty user_id. Either way only elo, win and lose are sent, and
    // these are the arguments, not the values in the profile.
    if (const auto own = needUpdateAll ? OwnProfile() : ServerPlayerView(); !own.user_id.empty()) {
        data.Merge(Json::Object({{"user_id", own.user_id},
                                 {"user_name", own.user_name},
                                 {"crown", own.crown},
                                 {"level", own.level},
                                 {"country", own.country},
                                 {"battleRank", own.battleRank},
                                 {"avatarType", own.avatarType},
                                 {"avatarFrameType", own.avatarFrameType},
                                 {"avatarFrameSubType", own.avatarFrameSubType},
                                 {"platform", own.platform}}));
    }
    Send(RequestType::UpdateProfile, std::move(data));
}

void ClientHandler::ReportUser(const std::string& userId, const std::string& roomId, const std::string& sid) {
    // Returns before Send, so currentRequestType keeps the request before it.
    if (userId.empty() || roomId.empty() || sid.empty()) return;
    Send(RequestType::ReportUser, Json::Object({{"user_id", userId}, {"room_id", roomId}, {"sid", sid}}));
}

// ---- the host's

bool ClientHandler::MayActAsHost() const {
    // Also refuses before a login and without a room, since IsOwner is false for both.
    if (!IsOwner()) Log::Warning("this feature for HOST only");
    return IsOwner();
}

void ClientHandler::Move2GamePlay() {
    if (MayActAsHost()) Send(RequestType::Move2GamePlay);
}

void ClientHandler::ChooseSong(const DataSongInfor& song) {
    if (MayActAsHost()) Send(RequestType::ChooseSong, song.ToJsonObject());
}

void ClientHandler::ChangeAutoMode(bool isAuto, Done done) {
    // Changes the present room in place, unlike EnterRoomOfReply, so those who hold it see the new
    // mode. The room may have been left before the reply comes, hence the test for null.
    const auto merge = [](const Json& reply) {
        if (const auto room = *SocketIOManager::Room) room->AppendJsonObject(reply);
    };
    // For a guest nothing is sent, and `done` is not called.
    if (MayActAsHost()) Ask(RequestType::AutoPlay, isAuto, merge, done);
}

void ClientHandler::KickOut(const std::string& sid) {
    if (MayActAsHost()) Send(RequestType::KickOut, sid);
}

void ClientHandler::ResetRoomSong() {
    if (MayActAsHost()) Send(RequestType::ResetSong);
}

void ClientHandler::Describe(TypeBuilder<ClientHandler>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ClientHandler);

}  // namespace battle
