// What the service and the screens that ask the cloud for a song's top list have in common.
#pragma once
#include "engine/data/Record.h"
#include "rankings/songs/RankingRecords.h"

namespace songs {
class ConfigSongDataItem;
}

namespace rankings {

using RankedSong = Shared<songs::ConfigSongDataItem>;

// The player's own songs are in no ranking: their ids mean other songs on other devices.
bool IsRanked(const RankedSong& song);
// With the multiplier while that is in use; 0 for a song that he has not played.
int BestScoreOf(const RankedSong& song);

std::string SongTopRequest(const std::string& songId);  // a name for ParseEngine
Json SongTopParameters(int id, const std::string& lykId, int score, bool byCurMult);

// The record in a cloud function's result; none when that is no object.
template <class T>
Shared<T> PayloadOf(const Json& result) {
    auto record = result.IsObject() ? ReadRecord<T>(result) : std::nullopt;
    return record ? MakeShared<T>(std::move(*record)) : nullptr;
}

}  // namespace rankings
