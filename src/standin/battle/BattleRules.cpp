/*
 * Decides what each request of a player does to him and to his room. Request first serves what
 * needs no room, then passes the rest to RequestInRoom, which leaves the host's own requests to
 * RequestOfHost; each step answers with a result code. What others must hear is queued by Send and
 * SendAll until the caller takes it with TakePushes. The caller also brings the time, which
 * Request and Drop store in "now" before anything else, as deadlines are reckoned from it.
 */
#include "standin/battle/BattleRules.h"

#include "engine/base/Text.h"

namespace standin {
namespace {

namespace request {
enum Type {
    Login = 1,
    RoomList = 2,
    KickOut = 4,
    ChooseSong = 5,
    AutoPlay = 6,
    CreateRoom = 7,
    JoinRoom = 8,
    LeaveRoom = 9,
    Chat = 10,
    SyncScore = 11,
    MoveToGameplay = 12,
    Ready = 13,
    QuickMatch = 14,
    PlayerMiss = 15,
    FetchRoom = 17,
    UpdateProfile = 18,
    ResetSong = 19,
    ReportUser = 20,
    Emoticon = 21,
};
}

constexpr int LongestName = 64, LongestChat = 200;
constexpr int BanSeconds = 600;

}  // namespace

BattleRules::BattleRules(RandomSource& random, Bans bans) : random(random), bans(std::move(bans)) {
    KeepPracticeRoom();
}

Json BattleRules::Reply(Code code, Json payload) {
    payload.Set("result_code", int(code));
    return payload;
}

Json BattleRules::Request(const std::string& sid, const Json& asked, double seconds) {
    now = seconds;
    const int type = asked["type"].Int();
    const auto& data = asked["data"];
    const auto known = players.find(sid);
    // Until he has logged in, a sid can do nothing else. A second Login from a known sid matches
    // no case further on and ends as Unknown.
    if (known == players.end()) return type == request::Login ? Login(sid, data) : Reply(Code::LoginFailed);
    // A copy of the shared pointer, so the player lives through the request whatever happens to
    // the map.
    const auto player = known->second;
    switch (type) {
        case request::RoomList:
            return ListRooms();
        case request::CreateRoom:
            return Create(player, data);
        case request::JoinRoom:
            return Join(player, data);
        case request::QuickMatch:
            JoinQuickMatch(player);
            return Reply(Code::Ok);
        case request::UpdateProfile:
            player->Update(data);
            return Reply(data.IsObject() ? Code::Ok : Code::Unknown);
        case request::LeaveRoom:
            Leave(player);
            return Reply(Code::Ok);  // also when his room has ended before him
    }
    auto* room = FindRoom(player->roomId);
    if (!room) return Reply(type == request::FetchRoom ? Code::NoSuchRoom : Code::Unknown);
    // Nobody has been told of a quick match that still gathers, so requests about it are refused.
    return room->isGathering ? Reply(Code::Unknown) : RequestInRoom(player, *room, type, data);
}

void BattleRules::Drop(const std::string& sid, double seconds) {
    now = seconds;
    // Out of the map first, so that while Leave runs he no longer counts as logged in.
    if (const auto gone = players.extract(sid)) Leave(gone.mapped());
}

// Those already logged in are told but stay logged in; only new logins are refused. The end of the
// maintenance is told to nobody.
void BattleRules::SetMaintenance(bool isOn) {
    isInMaintenance = isOn;
    if (!isOn) return;
    for (const auto& [sid, player] : players) Send({sid}, Tell::Maintenance);
}

Json BattleRules::Login(const std::string& sid, const Json& data) {
    if (isInMaintenance) return Reply(Code::Maintenance);
    const auto id = BoundedText(data["user_id"], LongestName);
    if (id.empty()) return Reply(Code::LoginFailed);
    const auto device = BoundedText(data["device_id"], LongestName);
    const auto player = players[sid] = MakeShared<BattlePlayer>(sid);
    // Update skips the two ids, so they are set by hand here, and only here.
    player->Update(data);
    player->record.Set("user_id", id);
    player->record.Set("device_id", device);
    // Bans and reports need something to go by, so the user's id serves where no device is given.
    player->device = device.empty() ? id : device;
    // Three reports unless the client says otherwise, and never fewer than 1 or more than 100.
    player->maxReport = std::clamp(data["maxReport"].Int(3), 1, 100);
    auto reply = Reply(Code::Ok, player->record);
    // A ban doesn't prevent the login; the client is told how many seconds are left.
    reply.Set("banTime", bans.secondsLeft(player->device));
    return reply;
}

Json BattleRules::ListRooms() const {
    auto list = Json::List();
    for (const auto& [id, room] : rooms)
        if (!room.isQuickMatch) list.Add(room.ToJson());
    return Reply(Code::Ok, Json::Object({{"room_list", std::move(list)}}));
}

Json BattleRules::Create(const Player& player, const Json& data) {
    // Checked before Leave, so that a refusal doesn't cost him the room he is in.
    if (!data["room_name"].IsText() || rooms.size() >= MostRooms) return Reply(Code::Unknown);
    Leave(player);
    auto& room = MakeRoom();
    room.name = BoundedText(data["room_name"], LongestName);
    room.password = BoundedText(data["password"], LongestName);
    room.owner = player->sid;
    Seat(room, player);
    return Reply(Code::Ok, room.ToJson());
}

Json BattleRules::Join(const Player& player, const Json& data) {
    if (!data["unique_id"].IsText()) return Reply(Code::Unknown);
    auto* room = FindRoom(data["unique_id"].Text());
    if (!room || room->isQuickMatch) return Reply(Code::NoSuchRoom);
    const bool isUnderWay = room->status == BattleRoom::WaitSync || room->status == BattleRoom::Running;
    // Joining the room he already belongs to is a return to it, which may also reopen it after a
    // match.
    if (player->roomId == room->id && !isUnderWay) return Fetch(player, *room);
    if (room->status != BattleRoom::Open) return Reply(Code::RoomPlaying);
    if (room->seats.size() >= BattleRoom::Seats) return Reply(Code::RoomFull);
    // Both sides are cut to the same length, so a longer password still matches itself. A full
    // room says so before the password is looked at.
    if (!room->password.empty() && room->password != BoundedText(data["password"], LongestName))
        return Reply(Code::WrongPassword);
    // He can't belong to this room any more at this point: Fetch or RoomPlaying has answered that
    // case. So Leave concerns another room than the one he is about to enter.
    Leave(player);
    Seat(*room, player);
    SendRoom(*room, Tell::RoomInfo);
    return Reply(Code::Ok, room->ToJson());
}

void BattleRules::JoinQuickMatch(const Player& player) {
    // Asking again while he waits keeps his seat and the deadline.
    if (const auto* own = FindRoom(player->roomId); own && own->isGathering) return;
    Leave(player);
    const auto gathering = std::ranges::find_if(rooms, [](const auto& entry) { return entry.second.isGathering; });
    // The request has no reply, and he would search for ever.
    if (gathering == rooms.end() && rooms.size() >= MostRooms) return Send({player->sid}, Tell::ErrorToPlay);
    auto& room = gathering == rooms.end() ? MakeRoom() : gathering->second;
    if (room.seats.empty()) {
        room.isQuickMatch = room.isGathering = true;
        // Set by the first to come and not put off by later ones: if he comes at 100, it stays at
        // 108.
        room.dueAt = now + 8;
    }
    Seat(room, player);
    // With the fourth player there is nobody left to wait for, so the deadline isn't awaited.
    if (room.seats.size() == BattleRoom::Seats) FillUp(room);
}

Json BattleRules::RequestInRoom(const Player& player, BattleRoom& room, int type, const Json& data) {
    // This and the report come before the look for a seat, since a player can still belong to the
    // room without having one, as after a match.
    if (type == request::FetchRoom) return Fetch(player, room);
    if (type == request::ReportUser) {
        Report(player, room, data);
        return Reply(Code::Ok);
    }
    auto* seat = room.SeatOf(player->sid);
    if (!seat) return Reply(Code::Unknown);
    switch (type) {
        case request::Chat: {
            const auto content = BoundedText(data["content"], LongestChat);
            // A ban silences the chat here. This break, like the others below, leads to the
            // Unknown at the end.
            if (IsBlank(content) || bans.secondsLeft(player->device) > 0) break;
            SendAll(room, Tell::Chat, Json::Object({{"sid", player->sid}, {"content", content}}));
            return Reply(Code::Ok);
        }
        case request::Emoticon:
            // The default of -1 turns away whatever isn't a number; 0 to 3 are valid.
            if (data.Int(-1) < 0 || data.Int() > 3) break;
            SendAll(room, Tell::Emoticon, Json::Object({{"sid", player->sid}, {"emo", data.Int()}}));
            return Reply(Code::Ok);
        case request::Ready:
            // Ready counts only once the players have been sent to the board, and only from a seat
            // that still waits.
            if (room.status != BattleRoom::WaitSync || !room.isAnnounced || seat->status != BattleSeat::Waiting) break;
            SetReady(room, *seat);
            AdvanceWaiting(room);
            return Reply(Code::Ok);
        case request::SyncScore:
        case request::PlayerMiss:
            // The data is the bare score. A seat that has fallen can't change its score any more.
            if (room.status != BattleRoom::Running || seat->status != BattleSeat::Running || !data.IsNumber()) break;
            TakeScore(room, *seat, data.Int(), type == request::PlayerMiss);
            return Reply(Code::Ok);
        default:
            // The host has his rights only while the room is open, so neither song nor players
            // change by his request during a match.
            if (room.owner == player->sid && room.status == BattleRoom::Open) return RequestOfHost(room, type, data);
    }
    return Reply(Code::Unknown);
}

Json BattleRules::RequestOfHost(BattleRoom& room, int type, const Json& data) {
    switch (type) {
        case request::KickOut: {
            // The data is the bare sid. The host can't remove himself.
            const auto* seat = room.SeatOf(data.TextView());
            if (!seat || seat->player->sid == room.owner) break;
            // Noted before Kick, which takes the player from his seat. Once set, the removal of a
            // person doesn't clear it.
            room.isPracticeUnwanted |= seat->IsPractice();
            Kick(seat->player, Reason::ByHost);
            return Reply(Code::Ok);
        }
        case request::ChooseSong:
            if (!data.IsObject()) break;
            room.song = WholeSong(data);
            SendAll(room, Tell::Song, room.song);
            return Reply(Code::Ok);
        case request::ResetSong:
            room.song = {};
            SendAll(room, Tell::ResetSong);
            return Reply(Code::Ok);
        case request::AutoPlay:
            if (!data.IsBool()) break;
            room.isAutoMode = data.Bool();
            SendRoom(room, Tell::ChangedMode);
            return Reply(Code::Ok, room.ToJson());
        case request::MoveToGameplay:
            // A practice player has a seat as well, so one person with one of them is enough.
            if (room.seats.size() < 2) break;
            Start(room);
            return Reply(Code::Ok);
    }
    return Reply(Code::Unknown);
}

// After a match it brings the player back to his custom room.
Json BattleRules::Fetch(const Player& player, BattleRoom& room) {
    // The first to come back opens the room again for all. A finished quick match isn't reopened,
    // so the next line only tells how it stands.
    if (room.status == BattleRoom::Finished && !room.isQuickMatch) Reopen(room);
    if (room.status != BattleRoom::Open) return Reply(Code::Ok, room.ToJson());
    if (!room.SeatOf(player->sid)) {
        if (room.seats.size() >= BattleRoom::Seats) return Reply(Code::RoomFull);
        // He is about to have a seat again and mustn't be listed as absent beside it.
        std::erase(room.absent, player);
        Seat(room, player);
    }
    SendRoom(room, Tell::RoomInfo);
    return Reply(Code::Ok, room.ToJson());
}

void BattleRules::Report(const Player& player, const BattleRoom& room, const Json& data) {
    const auto found = players.find(data["sid"].Text());
    if (found == players.end()) return;
    const auto reported = found->second;
    // Only someone in the same room can be reported, and not from his own device. Nothing tells
    // the one who reports, as his reply is Ok in any case.
    if (reported->roomId != room.id || reported->device == player->device) return;
    auto& devices = reporters[reported->device];
    devices.insert(player->device);
    // The limit is the one that the reported player brought at login: with 3, two devices have no
    // effect and the third brings the ban.
    if (std::ssize(devices) < reported->maxReport) return;
    // The count starts afresh, so that after the ban a single report doesn't bring the next one.
    reporters.erase(reported->device);
    bans.add(reported->device, BanSeconds);
    Send({reported->sid}, Tell::Reported, Json::Object({{"banTime", BanSeconds}}));
}

void BattleRules::Send(std::vector<std::string> to, Tell type, Json payload) {
    payload.Set("type", int(type));
    // Only queued here. Without receivers, as in a room with practice players alone, nothing is
    // kept.
    if (!to.empty()) pushes.push_back({std::move(to), std::move(payload)});
}

void BattleRules::SendAll(const BattleRoom& room, Tell type, Json payload) {
    std::vector<std::string> to;
    for (const auto& seat : room.seats)
        if (seat.Listens()) to.push_back(seat.player->sid);
    Send(std::move(to), type, std::move(payload));
}

}  // namespace standin
