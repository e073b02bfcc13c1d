/*
 * Ranks the player among his friends, for each song and overall. A song's own list is sorted when
 * GetListPlayerBySongId reads it or when the player's result improves; a friend's result is merged
 * in without sorting. The overall ranking is built afresh on each call from dicFriend and the
 * playerMe of LevelRankingService. Places in a song count from 0, those among the friends from 1.
 */
#include "rankings/songs/AllSongRanking.h"

#include "config/MultiplierSystem.h"
#include "rankings/songs/LevelRankingService.h"

namespace rankings {

namespace {

int PlaceIn(const SongPlayers& list, const std::string& id) {
    const auto found = std::ranges::find_if(list, [&](const auto& entry) { return entry->player_id == id; });
    return found == list.end() ? -1 : int(found - list.begin());
}

}  // namespace

void InfoInASong::AddOrUpdatePlayer(const Shared<InfoPlayerInSong>& player) {
    const int place = PlaceIn(listPlayer, player->player_id);
    // The caller's object itself becomes the entry, so later updates write into it.
    if (place < 0) return listPlayer.push_back(player);
    using I = InfoPlayerInSong;
    auto& entry = *listPlayer[place];
    entry.player_name = player->player_name;
    // Overwrites with lower values too, unlike the player's own update below.
    for (const auto field : {&I::star, &I::crown, &I::score, &I::scoreMult, &I::multiplier})
        entry.*field = (*player).*field;
}

bool InfoInASong::AddorUpdateMeScore(const Shared<InfoPlayerInSong>& me) {
    const int place = PlaceIn(listPlayer, me->player_id);
    bool isChanged = place < 0;
    if (place < 0) {
        listPlayer.push_back(me);
    } else {
        using I = InfoPlayerInSong;
        auto& entry = *listPlayer[place];
        // More crowns bring their own star count, even a lower one: 0 crowns with 3 stars, then 1
        // crown with 2 stars, gives 1 and 2. This has to come before the loop, which raises
        // entry.crown.
        if (me->crown > entry.crown) entry.star = me->star;
        // Each value keeps its own best, so a run may raise the score and leave the crowns as they
        // were.
        for (const auto field : {&I::crown, &I::star, &I::scoreMult, &I::score}) {
            isChanged |= (*me).*field > entry.*field;
            entry.*field = std::max(entry.*field, (*me).*field);
        }
        entry.multiplier = config::MultiplierSystem::Instance()->CurrentMultiplier();
    }
    // Also done when nothing has improved; the old and the new rank are then equal.
    rankMeOld = rankMe;
    if (!isChanged) return false;
    SortBy<CompareInfoPlayerInSong>(listPlayer);
    UpdateRankMe(me->player_id);
    return true;
}

void InfoInASong::UpdateRankMe(const std::string& meId) { rankMe = PlaceIn(listPlayer, meId); }

void AllSongRanking::Describe(TypeBuilder<AllSongRanking>& t) {
    t.Fields<&AllSongRanking::lastUpdate, &AllSongRanking::dicFriend>();
}

SongPlayers AllSongRanking::GetListPlayerBySongId(const std::string& songId) {
    const auto song = _dicSong.Get(songId);
    if (!song) return {};
    SortBy<CompareInfoPlayerInSong>(song->listPlayer);
    return song->listPlayer;
}

SongPlayers AllSongRanking::GetListPlayerBySongIdWithCurMult(const std::string& songId) const {
    const auto song = _dicSong.Get(songId);
    // A copy of the list, so that the filter below leaves the song's own one whole.
    auto list = song ? song->listPlayer : SongPlayers();
    const int multiplier = config::MultiplierSystem::Instance()->CurrentMultiplier();
    std::erase_if(list, [=](const auto& entry) { return entry->multiplier != multiplier; });
    SortBy<CompareInfoPlayerInSong>(list);
    return list;
}

bool AllSongRanking::AddorUpdateMeScore(const std::string& songId, const Shared<InfoPlayerInSong>& me) {
    if (const auto song = _dicSong.Get(songId)) return song->AddorUpdateMeScore(me);
    // rankMe starts at 0, which is already right for a list of one.
    _dicSong.Set(songId, MakeShared<InfoInASong>(songId, SongPlayers{me}));
    return true;
}

AllSongRanking::Players AllSongRanking::GetAllFriendByList() const {
    Players list;
    for (const auto& [id, record] : dicFriend)
        if (record) list.push_back(record);
    return list;
}

AllSongRanking::Players AllSongRanking::GetDescFriendList() const {
    auto list = GetAllFriendByList();
    if (const auto service = LevelRankingService::Instance(); service->IsInit() && service->playerMe)
        list.push_back(service->playerMe);
    SortBy<OnePlayerRankingComparerRank>(list);
    return list;
}

int AllSongRanking::GetMeRankInFriendLeaderBoard() const {
    const auto me = LevelRankingService::Instance()->playerMe;
    const auto list = GetDescFriendList();
    // Without a playerMe nothing matches, and the answer is -1.
    const auto found = std::ranges::find_if(list, [&](const auto& record) { return me && record->id == me->id; });
    return found == list.end() ? -1 : int(found - list.begin()) + 1;
}

Shared<OnePlayerRankingData> AllSongRanking::GetFriendInIndexRank(int index) const {
    const auto list = GetDescFriendList();
    // In a list of three, 1 to 3 are valid, while 0 and 4 give null.
    return index >= 1 && index <= std::ssize(list) ? list[index - 1] : nullptr;
}

}  // namespace rankings
