// A player in a battle room, as the room's server tells it.
#pragma once
#include "battle/Room.h"

namespace battle {

struct ServerPlayerView {
    std::string sid;  // of the connection; players are told apart by it
    std::string user_id;
    std::string user_name;
    int score = 0;
    int status = 0;
    std::string room_id;
    int win = 0;
    int lose = 0;
    int crown = 0;
    int level = 0;
    int elo = 0;
    std::string country;
    int rank = 0;        // in the room
    int battleRank = 0;  // in the season
    std::string avatarType;
    std::string avatarFrameType;
    std::string avatarFrameSubType;
    std::string device_id;
    int maxReport = 0;
    int version = 0;
    int result_code = 0;
    int type = 0;
    int banTime = 0;
    static void Describe(TypeBuilder<ServerPlayerView>& t);
};

}  // namespace battle
