// Players in the rankings of friends, of the world and of single songs, as the cloud functions answer them, and the
// orders of those lists. Field names are the keys on the wire. Lists that were read hold no empty entries.
#pragma once
#include "engine/base/Dictionary.h"
#include "player/profile/SongRecords.h"
#include "rankings/Room.h"

namespace rankings {

enum class LDTabType : int { FRIENDS = 0, GLOBAL = 1 };
void Describe(EnumBuilder<LDTabType>& e);
enum class StateRequestServer : int { WAIT_FOR_START = 0, PROGRESS = 1, DONE = 2, ERROR = 3 };

// A row of a list of players, and one of a song's list.
struct DataRanking {
    virtual ~DataRanking() = default;
};
struct SongDataRanking {
    virtual ~SongDataRanking() = default;
};

struct SmallRankPlayerSongModel {
    std::string Key;  // the song's
    player::SmallPlayerSongModel Value;
    static void Describe(TypeBuilder<SmallRankPlayerSongModel>& t);
};

// A friend, or the player among them.
struct OnePlayerRankingData : DataRanking {
    using Results = Dictionary<std::string, player::SmallPlayerSongModel>;

    std::string id, name;
    int level = 0, totalStar = 0, totalCrown = 0, multiplier = 0;
    std::string country;
    std::optional<std::vector<SmallRankPlayerSongModel>> rank;
    std::optional<Results> new_rank;

    const Results& RankDict();  // by song: new_rank where it is there, else rank
    static void Describe(TypeBuilder<OnePlayerRankingData>& t);

private:
    Results _rankDict;
};

struct InfoPlayerInSong : SongDataRanking {
    InfoPlayerInSong() = default;
    // A scoreMult of 0 takes the score.
    InfoPlayerInSong(std::string id, std::string name, int crown, int star, int score, int scoreMult, int multiplier,
                     int level, std::string country);

    std::string player_id, player_name;
    int star = 0, crown = 0, score = 0, scoreMult = 0, multiplier = 0, level = 0;
    std::string country;
    static void Describe(TypeBuilder<InfoPlayerInSong>& t);
};

using Friends = Dictionary<std::string, Shared<OnePlayerRankingData>>;  // by id

struct CloudFriendDataResult {
    int result_code = 0;
    std::string extra;
    Friends data;
    int64_t server_time = 0;

    void DropEmpty();
    static void Describe(TypeBuilder<CloudFriendDataResult>& t);
};

struct GlobalRankingPlayer : DataRanking {
    int level = 0;
    int64_t total_ranking = 0;
    int total_crown = 0;
    int64_t total_star = 0;
    std::string user_id, user_name, country;
    static void Describe(TypeBuilder<GlobalRankingPlayer>& t);
};

struct GlobalRankingData {
    std::vector<Shared<GlobalRankingPlayer>> data;  // the best first
    std::string extra;
    int index_me = 0;
    int result_code = 0;  // 1: valid
    int64_t server_time = 0;

    void DropEmpty() { std::erase(data, Shared<GlobalRankingPlayer>()); }
    static void Describe(TypeBuilder<GlobalRankingData>& t);
};

struct UserGlobalBySong : SongDataRanking {
    std::string facebook_id, facebook_name;
    int level = 0, score = 0;
    int rank = 0;  // from 1
    int multiplier = 0;
    std::string country;
    static void Describe(TypeBuilder<UserGlobalBySong>& t);
};

struct SongRankingGlobal {
    int result_code = 0;
    int index_me = 0;                            // -1: unknown
    std::vector<Shared<UserGlobalBySong>> data;  // the best first

    void DropEmpty() { std::erase(data, Shared<UserGlobalBySong>()); }
    static void Describe(TypeBuilder<SongRankingGlobal>& t);
};

// ---- orders. Compare is below 0 when x comes first; for a list: SortBy<CompareInfoPlayerInSong>(list)

template <class Comparer, class Record>
void SortBy(std::vector<Shared<Record>>& list) {
    std::ranges::stable_sort(list, [](const auto& x, const auto& y) { return Comparer::Compare(*x, *y) < 0; });
}

// By score (with the multiplier while that is in use), then crowns, stars and the name that is later in the alphabet.
struct CompareInfoPlayerInSong {
    static int Compare(const InfoPlayerInSong& x, const InfoPlayerInSong& y);
};

// By crowns and level, and for the first also stars; the larger sum first.
struct OnePlayerRankingComparerRank {
    static int GetSum(const OnePlayerRankingData& record);
    static int Compare(const OnePlayerRankingData& x, const OnePlayerRankingData& y);
};
struct OnePlayerRankingComparer {
    static int GetSum(const OnePlayerRankingData& record);
    static int Compare(const OnePlayerRankingData& x, const OnePlayerRankingData& y);
};
struct GlobalRankingComparer {
    static int GetSum(const GlobalRankingPlayer& record);
    static int Compare(const GlobalRankingPlayer& x, const GlobalRankingPlayer& y);
};

template <int InfoPlayerInSong::* Score, int Sign>
struct CompareOneScore {
    static int Compare(const InfoPlayerInSong& x, const InfoPlayerInSong& y) {
        return Sign * ((x.*Score > y.*Score) - (x.*Score < y.*Score));
    }
};
using CompareScoreInfoPlayerInSongAsc = CompareOneScore<&InfoPlayerInSong::score, 1>;
using CompareScoreInfoPlayerInSongAscMult = CompareOneScore<&InfoPlayerInSong::scoreMult, 1>;
using CompareScoreInfoPlayerInSongDesc = CompareOneScore<&InfoPlayerInSong::score, -1>;
using CompareScoreInfoPlayerInSongDescMult = CompareOneScore<&InfoPlayerInSong::scoreMult, -1>;

}  // namespace rankings
