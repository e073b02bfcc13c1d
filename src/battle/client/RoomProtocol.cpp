/*
 * Lists the enumerators of three protocol enums for EnumBuilder, by name and without their
 * numbers. The names of requests and responses end up in the analytics of errors, so a new
 * enumerator in the header belongs here too.
 */
#include "battle/client/RoomProtocol.h"

namespace battle {

void Describe(EnumBuilder<RequestType>& e) {
    using enum RequestType;
    e.Values<Login, RequestRoomList, GetRoomInfo, KickOut, ChooseSong, AutoPlay, CreateRoom, JoinRoom, LeaveRoom, Chat,
             SyncScore, Move2GamePlay, Ready2Play, JoinQuickMatch, PlayerMiss, PlayerInfo, FetchRoom, UpdateProfile,
             ResetSong, ReportUser, Emoticon>();
}

void Describe(EnumBuilder<ResponseType>& e) {
    using enum ResponseType;
    e.Values<Unknow, Ok, ServerMaintain, Room_Not_Exist, Room_Playing, Room_Full, Wrong_Password, LogIn_Fail>();
}

void Describe(EnumBuilder<ReasonKickOut>& e) {
    using enum ReasonKickOut;
    e.Values<OwnerKicked, TimeOutReady, RoomClosed, TimeOutSyncScore>();
}

}  // namespace battle
