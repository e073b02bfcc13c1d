// The numbers that the game and the room server agree on, and the kinds of record that they exchange.
//
// A request is the one argument of the event "request": {"type": RequestType, "data": ...}. Its reply, if it has one,
// is the first argument of the acknowledgement and holds a "result_code". A push is the one argument of the event
// "message": {"type": MessageTypeFromServer}, with its payload beside that key.
#pragma once
#include "battle/Room.h"
#include "engine/data/Json.h"

namespace battle {

enum class RequestType {
    Login = 1,
    RequestRoomList = 2,
    GetRoomInfo = 3,  // never sent
    KickOut = 4,
    ChooseSong = 5,
    AutoPlay = 6,
    CreateRoom = 7,
    JoinRoom = 8,
    LeaveRoom = 9,
    Chat = 10,
    SyncScore = 11,
    Move2GamePlay = 12,
    Ready2Play = 13,
    JoinQuickMatch = 14,
    PlayerMiss = 15,
    PlayerInfo = 16,  // never sent
    FetchRoom = 17,
    UpdateProfile = 18,
    ResetSong = 19,
    ReportUser = 20,
    Emoticon = 21,
};
void Describe(EnumBuilder<RequestType>& e);

enum class ResponseType {
    Unknow = 0,
    Ok = 1,
    ServerMaintain = 2,
    Room_Not_Exist = 3,
    Room_Playing = 4,
    Room_Full = 5,
    Wrong_Password = 6,
    LogIn_Fail = 7,
};
void Describe(EnumBuilder<ResponseType>& e);

enum class MessageTypeFromServer {
    Unknow = 0,
    OnRoomInfoStatus = 1,
    OnRoomChat = 2,
    OnPlayerWasKicked = 3,
    OnRoomMove2GamePlay = 4,
    OnRoomChangedMode = 5,
    OnRoomUpdateSongInfo = 6,
    OnRoomSyncStatus = 7,
    OnRoomReadyToPlay = 8,
    OnRoomSyncBehavior = 9,
    OnRoomErrorToPlay = 10,
    OnRoomFinish = 11,
    OnServerMaintain = 12,
    OnRoomResetSong = 13,
    OnReported = 14,
    OnRoomEmo = 15,
};

enum class ReasonKickOut { OwnerKicked = 1, TimeOutReady = 2, RoomClosed = 3, TimeOutSyncScore = 4 };
void Describe(EnumBuilder<ReasonKickOut>& e);

enum class ROOM_TYPE { NORMAL = 1, RANK = 2 };  // a custom room; a quick match
enum class ROOM_STATUS { OPEN = 1, WAIT_SYNC = 2, RUNNING = 3, FINISH = 4, CLOSED = 5 };
enum class PLAYER_VIEW_STATUS { WAIT = 0, RUNNING = 1, DIE = 2, OUT_ROOM = 3 };
enum class MutiplayerMode { QuickMatch = 0, CustomMatch = 1 };

// The records are plain values, so what they have in common is asked of their types.
template <class T>
concept IBaseRequest = requires(const T& request) {
    { request.type } -> std::convertible_to<int>;
    { request.ToJsonObject() } -> std::same_as<Json>;
};
// AppendJsonObject merges: a key that is absent, null or of another kind leaves its field as it is.
template <class T>
concept IBaseResponse = std::default_initializable<T> && requires(T reply, const Json& json) {
    { reply.result_code } -> std::convertible_to<int>;
    reply.AppendJsonObject(json);
};
template <class T>
concept IBaseMessage = IBaseResponse<T>;

// For requests that need nothing but their type.
struct DefaultRequest {
    int type = 0;
    Json ToJsonObject() const { return Json::Object({{"type", type}}); }
};

}  // namespace battle
