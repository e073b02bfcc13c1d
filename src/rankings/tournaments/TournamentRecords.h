// What the ranking service tells of a tournament. It comes as JSON text inside its answers; field names are the keys.
#pragma once
#include "engine/data/Record.h"
#include "player/quests/Quest.h"
#include "rankings/Room.h"

namespace rankings {

template <class T>
struct BaseJSON {
    // None for a text that is no JSON object, such as the empty one.
    static std::optional<T> CreateFronJson(std::string_view json) {
        const auto tree = ReadJson(json);
        return tree && tree->IsObject() ? ReadRecord<T>(*tree) : std::nullopt;
    }
};

struct TournamentPlayerRank {
    std::string appsflyer_id;  // by which this service knows a player
    std::string facebook_id;   // for his picture
    std::string name;
    int score = 0;
    static void Describe(TypeBuilder<TournamentPlayerRank>& t);
};

struct TournamentPersonalReward {
    int milestone = 0;
    int totalStar = 0;  // needed for it
    std::vector<player::QuestReward> reward;
    static void Describe(TypeBuilder<TournamentPersonalReward>& t);
};

// For the ranks behind those of the band before, up to and including its own.
struct TournamentReward {
    int rank = 0;
    std::vector<player::QuestReward> reward;
    static void Describe(TypeBuilder<TournamentReward>& t);
};

struct TournamentResponseData : BaseJSON<TournamentResponseData> {
    std::string tournament_id;
    int type = 0;
    bool is_claimed = false;  // the reward for the final rank
    std::string season_name;  // with "_" for a blank
    std::string start_time, end_time;
    int status = -1;                            // 2 while it runs, 3 or more once it is over and ranked
    std::vector<TournamentPlayerRank> players;  // the best first
    std::optional<std::vector<TournamentPersonalReward>> personal_reward;
    std::optional<std::vector<TournamentReward>> tour_reward;
    std::string next_tournament_id, next_tournament_date;
    static void Describe(TypeBuilder<TournamentResponseData>& t);
};

struct TourNotFoundData : BaseJSON<TourNotFoundData> {
    std::string next_tournament_date;
    static void Describe(TypeBuilder<TourNotFoundData>& t);
};

// A history of claims, which nobody keeps.
struct TournamentHistory {
    std::string tournamentId;
    bool claimed = false;
    static void Describe(TypeBuilder<TournamentHistory>& t);
};
struct Tournament {
    std::string curTournament;
    std::vector<TournamentHistory> history;
    static void Describe(TypeBuilder<Tournament>& t);
};

// A kind that is there already grows, a new one is appended.
void MergeRewards(std::vector<player::QuestReward>& merged, const std::vector<player::QuestReward>& more);

}  // namespace rankings
