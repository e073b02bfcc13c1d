// Whatever the server of battles answers, a room stays within its bounds, also one that is merged answer by answer.
#include "engine/Precompiled.h"  // fuzzers have none of their own

#include "battle/client/RoomServerData.h"

#include "engine/base/Log.h"
#include "engine/data/Json.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace battle;
    const LogLines quiet;
    RoomServerData room;
    // One answer a line.
    for (std::string_view rest(reinterpret_cast<const char*>(data), size); !rest.empty();) {
        const auto line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        const auto json = ReadJson(line);
        if (!json) continue;
        room.AppendJsonObject(*json);
        if (room.list_player_view.size() > RoomServerData::MostPlayers) __builtin_trap();
        ListServerRoom list;
        list.AppendJsonObject(*json);
        if (list.room_list.size() > ListServerRoom::MostRooms) __builtin_trap();
    }
    return 0;
}
