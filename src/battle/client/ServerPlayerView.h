// A player in a battle room, as the room's server tells it.
#pragma once
#include "battle/client/RoomProtocol.h"

namespace battle {

struct ServerPlayerView {
    std::string sid;  // of the connection; players are told apart by it
    std::string user_id;
    std::string user_name;
    int score = 0;
    int status = 0;  // a PLAYER_VIEW_STATUS
    std::string room_id;
    int win = 0;
    int lose = 0;
    int crown = 0;
    int level = 0;
    int elo = 0;
    std::string country;
    int rank = 0;        // in the room; only read
    int battleRank = 0;  // in the season
    std::string avatarType;
    std::string avatarFrameType;
    std::string avatarFrameSubType;
    std::string platform;  // never on the wire
    std::string device_id;
    int maxReport = 0;  // these two are only sent
    int version = 0;
    int result_code = 0;
    int type = 0;
    int banTime = 0;  // seconds for which he may not chat

    PLAYER_VIEW_STATUS Status() const { return PLAYER_VIEW_STATUS(status); }
    bool IsOut() const { return Status() == PLAYER_VIEW_STATUS::DIE || Status() == PLAYER_VIEW_STATUS::OUT_ROOM; }
    void AppendJsonObject(const Json& json);
    Json ToJsonObject() const;  // without zeros and empty texts
    static void Describe(TypeBuilder<ServerPlayerView>& t);
};

}  // namespace battle
