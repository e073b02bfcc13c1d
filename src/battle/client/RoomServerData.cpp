/*
 * Merges the server's JSON into the records of rooms, players and songs. A room reads its plain
 * fields first, then matches its players by sid and updates its song in place. The list of rooms
 * is not merged: when one comes, new records replace the old.
 */
#include "battle/client/RoomServerData.h"

#include "battle/client/WireValues.h"

namespace battle {

// The records do not name these concepts themselves, so one that loses a needed member fails to
// compile here.
static_assert(IBaseRequest<DefaultRequest> && IBaseRequest<DataSongInfor> && IBaseRequest<ServerPlayerView>);
static_assert(IBaseMessage<RoomServerData> && IBaseMessage<DataSongInfor> && IBaseMessage<ServerPlayerView>);

void RoomServerData::AppendJsonObject(const Json& json) {
    wire::Take(json["result_code"], result_code);
    wire::Take(json["unique_id"], unique_id);
    wire::Take(json["room_name"], room_name);
    wire::Take(json["max_player"], max_player);
    wire::Take(json["member_count"], member_count);
    wire::Take(json["status"], status);
    wire::Take(json["room_type"], room_type);
    wire::Take(json["owner"], owner);
    wire::Take(json["password"], password);
    wire::Take(json["time_to_start"], time_to_start);
    wire::Take(json["auto_mode"], auto_mode);
    // Without a list the players stay as they are; an empty list removes them all.
    if (const auto& list = json["list_player_view"]; list.IsList()) AppendPlayers(list);
    if (const auto& song = json["songData"]; song.IsObject()) {
        // Made once and then updated, so whoever holds the song sees later changes, and a partial
        // answer keeps the other fields.
        if (!songData) songData = MakeShared<DataSongInfor>();
        songData->AppendJsonObject(song);
    }
}

void RoomServerData::AppendPlayers(const Json& list) {
    std::vector<Shared<ServerPlayerView>> named;
    for (const auto& element : list.Items()) {
        // Counts the accepted players, so entries without a sid take no place.
        if (named.size() == MostPlayers) break;
        std::string sid;
        wire::Take(element["sid"], sid);
        if (sid.empty()) continue;
        // Also finds players added earlier in this loop, so a sid that comes twice does not make
        // two records.
        auto player = GetPlayer(sid);
        if (!player) player = list_player_view.emplace_back(MakeShared<ServerPlayerView>());
        player->AppendJsonObject(element);
        named.push_back(player);
    }
    // The list is the whole membership: who is not named has left. Records are compared by
    // pointer, as the named ones are those in the list.
    std::erase_if(list_player_view, [&](const auto& player) { return !std::ranges::count(named, player); });
    std::ranges::stable_sort(list_player_view, {}, [](const auto& player) { return player->rank; });
}

Shared<ServerPlayerView> RoomServerData::GetPlayer(std::string_view sid) const {
    const auto found = std::ranges::find_if(list_player_view, [&](const auto& player) { return player->sid == sid; });
    return found == list_player_view.end() ? nullptr : *found;
}

void ListServerRoom::AppendJsonObject(const Json& json) {
    wire::Take(json["result_code"], result_code);
    const auto& list = json["room_list"];
    if (!list.IsList()) return;
    room_list.clear();
    for (std::size_t i = 0; i < std::min(list.Size(), MostRooms); ++i)
        room_list.emplace_back(MakeShared<RoomServerData>())->AppendJsonObject(list[i]);
}

}  // namespace battle
