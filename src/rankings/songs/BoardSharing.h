// Chooses what the picture of a board shows: the player and his two neighbours.
#pragma once
#include "rankings/songs/AllSongRanking.h"

namespace social {
enum class TYPESCENESHARE : int;
struct ShareDataRepones;
}  // namespace social

namespace rankings {

struct BoardEntry {
    std::string id, name;
    int rank = 0;
    int totalCrown = 0, level = 0, score = 0;
};
using BoardEntries = std::vector<BoardEntry>;  // the best first

BoardEntries EntriesOf(const SongPlayers& friends, bool isMultiplied);
BoardEntries EntriesOf(const std::vector<Shared<UserGlobalBySong>>& world);
BoardEntries EntriesOf(const AllSongRanking::Players& friends);
BoardEntries EntriesOf(const std::vector<Shared<GlobalRankingPlayer>>& world);

// A player who is not on the board stands as `own` below its last two; without `own` its first three are shown.
social::ShareDataRepones BoardShare(social::TYPESCENESHARE kind, const BoardEntries& board,
                                    const std::optional<BoardEntry>& own);
// False, with a message to the player, when there is no network or nobody on the board.
bool CanShare(const BoardEntries& board);
// `rank` and `score` stand for a player who is not on it; a rank below 1 is the place behind its end.
void ShareSongBoard(bool isGlobal, const BoardEntries& board, const std::string& songName, int rank, int score);

}  // namespace rankings
