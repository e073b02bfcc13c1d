// The game's copy of a battle room. Replies and pushes are merged into it, so a player's record stays the same object
// for as long as he is in the room, and a key that does not come keeps its value.
#pragma once
#include "battle/client/DataSongInfor.h"
#include "battle/client/ServerPlayerView.h"

namespace battle {

struct RoomServerData {
    static constexpr std::size_t MostPlayers = 16;  // that are read; the screens have four places

    std::string unique_id;  // the number that players join by
    std::string room_name;
    int max_player = 0;
    int member_count = 0;
    int status = 0;
    int room_type = 0;
    std::string owner;  // the host's sid
    std::string password;
    int time_to_start = 0;  // seconds
    bool auto_mode = false;
    std::vector<Shared<ServerPlayerView>> list_player_view;  // by rank; equal ranks keep their order
    Shared<DataSongInfor> songData;                          // none until a song is chosen
    int result_code = 0;

    void AppendJsonObject(const Json& json);
    ROOM_TYPE RoomType() const { return ROOM_TYPE(room_type); }
    ROOM_STATUS RoomStatus() const { return ROOM_STATUS(status); }
    bool IsInMatch() const { return RoomStatus() != ROOM_STATUS::OPEN && RoomStatus() != ROOM_STATUS::CLOSED; }
    Shared<ServerPlayerView> GetPlayer(std::string_view sid) const;

private:
    void AppendPlayers(const Json& list);
};

struct ListServerRoom {
    static constexpr std::size_t MostRooms = 500;  // that are read

    std::vector<Shared<RoomServerData>> room_list;
    int result_code = 0;

    void AppendJsonObject(const Json& json);
};

}  // namespace battle
