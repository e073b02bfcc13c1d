// The connection to the server of the battle rooms. Stub: there is none yet, and the player is in no room.
#pragma once
#include "battle/Room.h"
#include "engine/base/Static.h"

namespace battle {

struct RoomServerData {
    int room_type = 0;  // 2: players who were brought together by rank
    std::string owner;  // the connection of who has made it
};

class SocketIOManager {
public:
    static inline Static<Shared<RoomServerData>> Room;
    static inline Static<std::string> sid;  // of this player's connection
};

}  // namespace battle
