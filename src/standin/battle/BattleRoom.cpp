/*
 * Keeps what clients say about themselves within bounds and turns a room into the JSON that
 * players see. BattlePlayer sets up a record with all its keys, Update changes only those, and
 * ToJson copies the records into the list of the room.
 */
#include "standin/battle/BattleRoom.h"

#include "engine/base/Text.h"

namespace standin {

std::string BoundedText(const Json& value, int characters) {
    const auto text = value.TextView();
    // A character takes at least one byte, so a text of no more bytes than that fits without
    // counting.
    if (text.size() <= std::size_t(characters)) return std::string(text);
    // Cut by bytes first, at 1024 for 64 characters, so that a huge text isn't repaired whole; the
    // cut may split a character, hence the repair.
    return FirstCharacters(RepairUtf8(text.substr(0, std::size_t(characters) * 16)), characters);
}

BattlePlayer::BattlePlayer(std::string id) : sid(std::move(id)) {
    record.Set("sid", sid);
    for (const char* text :
         {"user_id", "user_name", "device_id", "country", "avatarType", "avatarFrameType", "avatarFrameSubType"})
        record.Set(text, "");
    for (const char* number : {"win", "lose", "crown", "level", "elo", "battleRank"}) record.Set(number, 0);
}

void BattlePlayer::Update(const Json& profile) {
    for (const auto& [key, value] : profile.Members()) {
        // These identify the player, so a later profile can't change them.
        if (key == "sid" || key == "user_id" || key == "device_id") continue;
        // The record decides which keys and types are taken: an unknown key or "win" given as a
        // text is ignored.
        if (record[key].IsText() && value.IsText()) record.Set(key, BoundedText(value, 64));
        if (record[key].IsNumber() && value.IsNumber()) record.Set(key, value.Int());
    }
}

BattleSeat* BattleRoom::SeatOf(std::string_view sid) {
    const auto found = std::ranges::find_if(seats, [&](const BattleSeat& seat) { return seat.player->sid == sid; });
    return found == seats.end() ? nullptr : &*found;
}

Json BattleRoom::ToJson() const {
    std::vector<const BattleSeat*> ranked;
    for (const auto& seat : seats) ranked.push_back(&seat);
    // Sorts pointers, so the seats keep their order. Equal scores stay in the order of coming:
    // 300, 500, 300 rank 2, 1, 3.
    std::ranges::stable_sort(ranked, std::greater(), &BattleSeat::score);
    auto players = Json::List();
    for (const auto* seat : ranked) {
        auto& player = players.Add(seat->player->record);
        player.Set("room_id", id);
        player.Set("score", seat->score);
        player.Set("status", int(seat->status));
        player.Set("rank", players.Size());
    }
    auto json = Json::Object({{"unique_id", id},
                              {"room_name", name},
                              {"max_player", Seats},
                              {"member_count", seats.size()},
                              {"status", int(status)},
                              {"room_type", isQuickMatch ? 2 : 1},
                              {"owner", owner},
                              {"password", password.empty() ? "" : "HAVE_PASS"},
                              {"time_to_start", 30},  // the lobby subtracts its own seconds
                              {"auto_mode", isAutoMode}});
    json.Set("list_player_view", std::move(players));
    if (!song.IsNull()) json.Set("songData", song);
    return json;
}

}  // namespace standin
