// What a song and its result do for the rankings of songs and friends.
#pragma once
#include "gameplay/effects/rivals/ProgessFriendPointInTile.h"
#include "rankings/songs/SongTop.h"

namespace rankings {

// Their best scores, the lowest first. Empty without friends: the own record is then the one to beat.
std::vector<gameplay::InfoPlayerInSong> FriendsToBeat(const RankedSong& song);
// After the booking: sends the best score to the song's top list, and enters the record among the friends.
void ReportSongResult(const RankedSong& song);
// Opens the popup for a friend whom that result has passed; false when there is none.
bool ShowPassedFriend(const RankedSong& song);

}  // namespace rankings
