/*
 * Decides which songs take part in rankings, which score counts for them, and what a request for a
 * song's top list carries about the player.
 */
#include "rankings/songs/SongTop.h"

#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "songs/ConfigSongDataItem.h"

namespace rankings {

bool IsRanked(const RankedSong& song) { return song && song->Types_S() != songs::SongTypes::AUTO_GENERATED; }

int BestScoreOf(const RankedSong& song) {
    const auto record = song ? OwnProfile().GetPlayerSongData(song->GetCorrectSongId()) : nullptr;
    if (!record) return 0;
    // A record without a scoreMult takes over its plain score, written into the record itself:
    // score 500 with scoreMult 0 becomes 500 in both. A stored score of -1 comes out as 0.
    if (IsMultiplierUsed() && record->scoreMult == 0) record->scoreMult = record->score;
    return std::max(IsMultiplierUsed() ? record->scoreMult : record->score, 0);
}

std::string SongTopRequest(const std::string& songId) {
    return (IsMultiplierUsed() ? "GetSongLeadMult|" : "GetEachSongTop100|") + songId;
}

Json SongTopParameters(int id, const std::string& lykId, int score, bool byCurMult) {
    return Json::Object({{"song_id", ToText(id)},
                         {"lyk_id", lykId},
                         {"level", OwnLevel()},
                         {"user_id", OwnProfile().facebook_id},
                         {"user_name", OwnProfile().facebook_name},
                         {"score", score},
                         {"country", OwnCountry()},
                         {"multiplier", OwnMultiplier()},
                         {"byCurMult", byCurMult}});
}

}  // namespace rankings
