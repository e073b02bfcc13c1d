// The player's friends and, for each song, their results with his own among them. LevelRankingService keeps it; its
// cache file has the friends, from whom the songs' lists are built anew. Lists that are handed out share their entries.
#pragma once
#include "rankings/songs/RankingRecords.h"

namespace rankings {

using SongPlayers = std::vector<Shared<InfoPlayerInSong>>;

struct InfoInASong {
    InfoInASong() = default;
    InfoInASong(std::string songId, SongPlayers list) : songId(std::move(songId)), listPlayer(std::move(list)) {}

    std::string songId;
    int rankMe = 0;     // the player's place in the list, from 0; -1 when he is not in it
    int rankMeOld = 0;  // before his last own update
    SongPlayers listPlayer;

    void AddOrUpdatePlayer(const Shared<InfoPlayerInSong>& player);  // does not sort
    // Takes what is better than his entry, and then sorts. Answers whether anything was.
    bool AddorUpdateMeScore(const Shared<InfoPlayerInSong>& me);
    void UpdateRankMe(const std::string& meId);
};

class AllSongRanking {
public:
    using Players = std::vector<Shared<OnePlayerRankingData>>;

    int64_t lastUpdate = 0;  // ticks of local time
    Friends dicFriend;
    Dictionary<std::string, Shared<InfoInASong>>& DicSong() { return _dicSong; }

    SongPlayers GetListPlayerBySongId(const std::string& songId);  // sorts the song's own list
    SongPlayers GetListPlayerBySongIdWithCurMult(const std::string& songId) const;
    bool AddorUpdateMeScore(const std::string& songId, const Shared<InfoPlayerInSong>& me);

    const Friends& GetAllFriend() const { return dicFriend; }
    Players GetAllFriendByList() const;
    Players GetDescFriendList() const;                                   // with the player, the best first
    int GetMeRankInFriendLeaderBoard() const;                            // from 1; -1 when he is not among them
    Shared<OnePlayerRankingData> GetFriendInIndexRank(int index) const;  // from 1; may be none

    static void Describe(TypeBuilder<AllSongRanking>& t);

private:
    Dictionary<std::string, Shared<InfoInASong>> _dicSong;
};

}  // namespace rankings
