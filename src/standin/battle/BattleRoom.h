// A battle room as the server keeps it, and as it tells it: always whole, with zeros written out, for a key that is
// missing keeps its old value in the game.
#pragma once
#include "engine/base/Shared.h"
#include "standin/battle/PracticeRun.h"

namespace standin {

// Somebody who has logged in, or a practice player.
struct BattlePlayer {
    explicit BattlePlayer(std::string sid);
    // Takes what a player may tell about himself at any time, bounded.
    void Update(const Json& profile);

    std::string sid;
    Json record;  // as all in his room see it
    std::string roomId;
    std::string device;  // what bans and reports go by
    int maxReport = 0;
    std::optional<int> practiceSkill;  // 0 to 2
};

struct BattleSeat {
    enum Status { Waiting = 0, Running = 1, Fallen = 2, OutOfRoom = 3 };

    bool IsPractice() const { return player->practiceSkill.has_value(); }
    // A person who hears the room's pushes.
    bool Listens() const { return !IsPractice() && !hasLeft; }

    Shared<BattlePlayer> player;
    Status status = Waiting;
    int score = 0;
    bool hasLeft = false;  // his row stays to the end of the match
    double lastScoreAt = 0;
    double readyAt = 0;  // of a practice player
    PracticeRun run;
};

struct BattleRoom {
    static constexpr std::size_t Seats = 4;
    enum Status { Open = 1, WaitSync = 2, Running = 3, Finished = 4 };

    BattleSeat* SeatOf(std::string_view sid);
    std::size_t PeopleCount() const { return std::size_t(std::ranges::count_if(seats, &BattleSeat::Listens)); }
    Json ToJson() const;

    std::string id, name, password, owner;
    bool isQuickMatch = false;
    bool isAutoMode = false;
    Status status = Open;
    Json song;                                 // null until one is chosen or drawn
    std::vector<BattleSeat> seats;             // in the order of coming
    std::vector<Shared<BattlePlayer>> absent;  // of the last match, and not back from its result yet

    bool isGathering = false;  // a quick match of which nobody has been told yet
    bool isPracticeUnwanted = false;
    bool isAnnounced = false;  // the players have been sent to the board
    bool hasNewScores = false;
    double changedAt = 0;  // when somebody last came or left
    double cameAt = 0;     // when somebody last came
    double dueAt = 0;      // of what the room does next by itself
    double startedAt = 0;  // of the music
};

// A text from a client, cut to so many characters; "" for anything else.
std::string BoundedText(const Json& value, int characters);

}  // namespace standin
