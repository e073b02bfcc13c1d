/*
 * Turns leaderboards of friends or of the world into one common form and shares an excerpt around
 * the player. The EntriesOf overloads make the entries, and BoardShare picks the player's row and
 * up to two neighbours for the request. ShareSongBoard joins these steps for a song: it checks
 * with CanShare first, supplies the player's own entry in case the board lacks him, and then
 * shares a screenshot with the request.
 */
#include "rankings/songs/BoardSharing.h"

#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "social/share/SocialPost.h"

namespace rankings {

using social::SocialPost;

// Ranks are the places in the given order, so the list must already be sorted, by the same score
// that isMultiplied selects.
BoardEntries EntriesOf(const SongPlayers& friends, bool isMultiplied) {
    BoardEntries board;
    for (const auto& p : friends)
        board.push_back(
            {p->player_id, p->player_name, int(board.size()) + 1, 0, 0, isMultiplied ? p->scoreMult : p->score});
    return board;
}

// Here the rank comes with the record and need not match the place in the list.
BoardEntries EntriesOf(const std::vector<Shared<UserGlobalBySong>>& world) {
    BoardEntries board;
    for (const auto& p : world) board.push_back({p->facebook_id, p->facebook_name, p->rank, 0, 0, p->score});
    return board;
}

BoardEntries EntriesOf(const AllSongRanking::Players& friends) {
    BoardEntries board;
    for (const auto& p : friends) board.push_back({p->id, p->name, int(board.size()) + 1, p->totalCrown, p->level});
    return board;
}

BoardEntries EntriesOf(const std::vector<Shared<GlobalRankingPlayer>>& world) {
    BoardEntries board;
    for (const auto& p : world)
        board.push_back({p->user_id, p->user_name, int(board.size()) + 1, p->total_crown, p->level});
    return board;
}

social::ShareDataRepones BoardShare(social::TYPESCENESHARE kind, const BoardEntries& board,
                                    const std::optional<BoardEntry>& own) {
    auto request = social::ShareDataRepones::Of(kind);
    const auto add = [&](const BoardEntry& entry, bool isMe) {
        request.rawDataUser.push_back({.rank = entry.rank,
                                       .fbId = isMe ? std::optional(entry.id) : std::nullopt,
                                       .name = isMe ? entry.name : SocialPost::ParseNameUserToShare(entry.name),
                                       .totalCrown = entry.totalCrown,
                                       .level = entry.level,
                                       .score = entry.score,
                                       .me = isMe || IsOwnSocialId(entry.id)});
    };
    const int count = int(board.size());
    // place equals count when the player is not on the board. His own entry then stands in, as if
    // it followed the last row.
    int place = int(std::ranges::find_if(board, IsOwnSocialId, &BoardEntry::id) - board.begin());
    if (place == count && !own) place = 0;
    if (const auto me = place < count ? board[place] : own) {
        add(*me, true);
        request.myRank = me->rank;
    }

    // 1 is the top, 3 the last row or beyond it, and 2 anything between. In a board of 10, place 0
    // gives 1, place 4 gives 2, and places 9 and 10 give 3.
    request.indexMe = place == 0 ? 1 : place >= count - 1 ? 3 : 2;
    constexpr int neighbours[][2] = {{1, 2}, {1, -1}, {-1, -2}};
    // Place 4 adds rows 5 and 3, and place 10 in a board of 10 adds rows 9 and 8. Steps that leave
    // a short board are skipped.
    for (const int step : neighbours[request.indexMe - 1])
        if (place + step >= 0 && place + step < count) add(board[place + step], false);
    request.PadBoard();
    return request;
}

bool CanShare(const BoardEntries& board) {
    // The network is checked first, so the message about an empty board is shown only when that
    // check passes.
    if (!SocialPost::Instance()->CheckNetwork()) return false;
    if (board.empty()) SocialPost::Instance()->ShowpopUpResultShare(Localization::Get("404"));
    return !board.empty();
}

void ShareSongBoard(bool isGlobal, const BoardEntries& board, const std::string& songName, int rank, int score) {
    using enum social::TYPESCENESHARE;
    if (!CanShare(board)) return;
    // Used only when the player is not on the board; otherwise his row there counts. Without a
    // known rank he is put just after the board, so 100 rows give 101.
    const BoardEntry own{.id = OwnProfile().facebook_id,
                         .name = OwnProfile().facebook_name,
                         .rank = rank >= 1 ? rank : int(board.size()) + 1,
                         .score = score};
    auto request = BoardShare(isGlobal ? globalSongLeaderboard : friendSongLeaderboard, board, own);
    request.songName = songName;
    SocialPost::Instance()->ShareScreenshot(request);
}

}  // namespace rankings
