// Rooms, and who comes and goes.
#include "standin/battle/BattleRules.h"

namespace standin {
namespace {

// Practice players are as strong as the first person in the room, give or take a tenth.
void RatePracticePlayers(BattleRoom& room) {
    const auto person = std::ranges::find_if(room.seats, &BattleSeat::Listens);
    if (person == room.seats.end()) return;
    const auto& model = person->player->record;
    for (const auto& seat : room.seats) {
        if (!seat.IsPractice()) continue;
        // Skills 0, 1 and 2 give 9, 10 and 11 tenths: beside a person with an elo of 1000 they
        // have 900, 1000 and 1100.
        seat.player->record.Set("elo", Json(model["elo"].Whole() * (9 + *seat.player->practiceSkill) / 10).Int());
        seat.player->record.Set("level", model["level"]);
    }
}

}  // namespace

BattleRoom& BattleRules::MakeRoom() {
    for (;;) {
        const auto id = std::to_string(random.Int(100000, 1000000));
        if (!rooms.contains(id)) return rooms[id] = {.id = id};
    }
}

BattleRoom* BattleRules::FindRoom(const std::string& id) {
    const auto found = rooms.find(id);
    return found == rooms.end() ? nullptr : &found->second;
}

// Once it has started it is a room like any other, and the list gets a new one.
void BattleRules::KeepPracticeRoom() {
    if (!practiceRoomId.empty() || rooms.size() >= MostRooms) return;
    auto& room = MakeRoom();
    practiceRoomId = room.id;
    room.name = "Practice room";
    SeatPracticePlayer(room, 1);
    // A practice player as host makes AdvanceOpen start the room by dueAt, and keeps him from
    // being cleared away in Seat.
    room.owner = room.seats[0].player->sid;
}

void BattleRules::Seat(BattleRoom& room, Player player) {
    if (!room.isQuickMatch) {
        // In an ordinary room a person takes the place of the practice player, unless that one is
        // the host.
        std::erase_if(room.seats,
                      [&](const BattleSeat& seat) { return seat.IsPractice() && seat.player->sid != room.owner; });
        // Counted before the newcomer is seated, so only the first person sets the clock and later
        // ones do not put the start off.
        if (room.PeopleCount() == 0) room.dueAt = now + 8;  // for a host who is a practice player
    }
    player->roomId = room.id;
    room.seats.push_back({.player = player});
    room.changedAt = room.cameAt = now;
    RatePracticePlayers(room);
}

void BattleRules::SeatPracticePlayer(BattleRoom& room, int skill) {
    const auto number = std::to_string(skill + 1);
    // The room's id keeps the sid apart from those of practice players in other rooms.
    const auto player = MakeShared<BattlePlayer>("practice-" + number + "-" + room.id);
    player->practiceSkill = skill;
    player->roomId = room.id;
    player->record.Merge(Json::Object({{"user_id", "practice-" + number},
                                       {"device_id", "practice-" + number},
                                       {"user_name", "Practice " + number},
                                       {"level", 1},
                                       {"avatarType", "CommonPractice"}}));
    room.seats.push_back({.player = player});
    RatePracticePlayers(room);
}

void BattleRules::Reopen(BattleRoom& room) {
    room.status = BattleRoom::Open;
    room.changedAt = room.cameAt = now;
    // New seats start without the old scores. The other people lose theirs but keep roomId, and
    // wait in `absent` until they return, leave or the next Start lets them go.
    for (const auto& seat : std::exchange(room.seats, {})) {
        if (seat.hasLeft) continue;
        if (seat.IsPractice() || seat.player->sid == room.owner) {
            room.seats.push_back({.player = seat.player});
        } else {
            room.absent.push_back(seat.player);
        }
    }
}

void BattleRules::Leave(Player player) {
    // roomId is emptied first, so a second call finds no room and does nothing. The player comes
    // by value because his seat, which may hold the caller's pointer, can be erased below.
    auto* room = FindRoom(std::exchange(player->roomId, ""));
    if (!room) return;
    std::erase(room->absent, player);
    auto* seat = room->SeatOf(player->sid);
    const bool isOpen = room->status == BattleRoom::Open;
    if (seat && (isOpen || room->status == BattleRoom::WaitSync)) {
        // Before play the seat vanishes; from then on it stays, with its score, for the result.
        // After this erase `seat` is only tested for null, never read.
        room->seats.erase(room->seats.begin() + (seat - room->seats.data()));
        room->changedAt = now;
    } else if (seat) {
        seat->hasLeft = room->hasNewScores = true;
        if (seat->status == BattleSeat::Running && room->status == BattleRoom::Running)
            seat->status = BattleSeat::OutOfRoom;
    }

    const bool wasHost = room->owner == player->sid;
    if (wasHost && isOpen) SendAll(*room, Tell::Kicked, Json::Object({{"reason", int(Reason::RoomClosed)}}));
    // The empty practice room stays, and so does a room that somebody absent can come back to.
    const bool isDeserted = room->PeopleCount() == 0 && room->absent.empty() && room->id != practiceRoomId;
    if (isDeserted || (wasHost && (isOpen || room->status == BattleRoom::Finished))) return EndRoom(*room);
    if (seat && isOpen && !room->isGathering) SendRoom(*room, Tell::RoomInfo);
}

void BattleRules::Kick(Player player, Reason reason) {
    if (!player->practiceSkill) Send({player->sid}, Tell::Kicked, Json::Object({{"reason", int(reason)}}));
    Leave(player);
}

void BattleRules::EndRoom(BattleRoom& room) {
    // Somebody who left may sit in another room by now, so his roomId is not touched.
    for (const auto& seat : room.seats)
        if (!seat.hasLeft) seat.player->roomId.clear();
    for (const auto& player : room.absent) player->roomId.clear();
    // erase gets a copy, since the id it would otherwise refer to dies with the room.
    rooms.erase(std::string(room.id));
    KeepPracticeRoom();
}

}  // namespace standin
