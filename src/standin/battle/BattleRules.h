// The rules of the battle rooms, without a socket: requests and time go in, replies and pushes come out.
//
//     const auto reply = rules.Request(sid, request, now);
//     for (const auto& push : rules.TakePushes()) ...      // they follow the reply
//
// Whatever is unknown, malformed or out of turn changes nothing and gets the result code 0.
#pragma once
#include <functional>
#include <map>
#include <set>

#include "standin/battle/BattleRoom.h"

namespace standin {

class BattleRules {
public:
    static constexpr std::size_t MostRooms = 200;

    // Bans from the chat outlive the server.
    struct Bans {
        std::function<int(const std::string& device)> secondsLeft;
        std::function<void(const std::string& device, int seconds)> add;
    };
    struct Push {
        std::vector<std::string> to;  // sids
        Json message;
    };

    BattleRules(RandomSource& random, Bans bans);

    Json Request(const std::string& sid, const Json& request, double seconds);
    // His socket is gone.
    void Drop(const std::string& sid, double seconds);
    // Ten times a second, while anybody is there.
    void Advance(double seconds);
    void SetMaintenance(bool isOn);

    std::vector<Push> TakePushes() { return std::exchange(pushes, {}); }
    std::size_t RoomCount() const { return rooms.size(); }

private:
    using Player = Shared<BattlePlayer>;

    enum class Code { Unknown, Ok, Maintenance, NoSuchRoom, RoomPlaying, RoomFull, WrongPassword, LoginFailed };
    enum class Tell {
        RoomInfo = 1,
        Chat,
        Kicked,
        MoveToGameplay,
        ChangedMode,
        Song,
        SyncStatus,
        ReadyToPlay,
        Scores,
        ErrorToPlay,
        Finish,
        Maintenance,
        ResetSong,
        Reported,
        Emoticon
    };
    enum class Reason { ByHost = 1, NotReady, RoomClosed, NoScores };

    // ---- requests (BattleRules.cpp)

    static Json Reply(Code code, Json payload = Json::Object());
    Json Login(const std::string& sid, const Json& data);
    Json ListRooms() const;
    Json Create(const Player& player, const Json& data);
    Json Join(const Player& player, const Json& data);
    void JoinQuickMatch(const Player& player);
    Json RequestInRoom(const Player& player, BattleRoom& room, int type, const Json& data);
    Json RequestOfHost(BattleRoom& room, int type, const Json& data);
    Json Fetch(const Player& player, BattleRoom& room);
    void Report(const Player& player, const BattleRoom& room, const Json& data);

    // ---- coming and going (BattleRulesSeats.cpp)

    BattleRoom& MakeRoom();
    BattleRoom* FindRoom(const std::string& id);
    void KeepPracticeRoom();
    void Seat(BattleRoom& room, Player player);
    void SeatPracticePlayer(BattleRoom& room, int skill);
    void Reopen(BattleRoom& room);
    // These may end the room.
    void Leave(Player player);
    void Kick(Player player, Reason reason);
    void EndRoom(BattleRoom& room);

    // ---- the course of a match (BattleRulesMatch.cpp); each Advance may end the room

    void AdvanceOpen(BattleRoom& room);
    void AdvanceWaiting(BattleRoom& room);
    void AdvanceRunning(BattleRoom& room);
    void FillUp(BattleRoom& room);
    void Start(BattleRoom& room);
    void SetReady(BattleRoom& room, BattleSeat& seat);
    void Play(BattleRoom& room);
    void TakeScore(BattleRoom& room, BattleSeat& seat, int score, bool hasFallen);
    Json DrawSong(const BattleRoom& room);
    // All keys of a song, bounded; what `data` lacks is zero or empty.
    static Json WholeSong(const Json& data);

    void Send(std::vector<std::string> to, Tell type, Json payload = {});
    void SendAll(const BattleRoom& room, Tell type, Json payload = {});
    void SendRoom(const BattleRoom& room, Tell type) { SendAll(room, type, room.ToJson()); }

    RandomSource& random;
    Bans bans;
    std::map<std::string, Player> players;                   // by sid
    std::map<std::string, BattleRoom> rooms;                 // by id
    std::map<std::string, std::set<std::string>> reporters;  // devices, by the reported one
    std::vector<Push> pushes;
    std::string practiceRoomId;
    double now = 0;
    int lastSongId = 0;
    bool isInMaintenance = false;
};

}  // namespace standin
