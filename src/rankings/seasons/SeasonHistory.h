// How the player's record of battle seasons moves from one season to the next. It lies in the profile, which the caller
// saves. Its history has one entry for each season that he has looked into, the oldest first. An entry is open until
// the server has said what becomes of that season's reward.
#pragma once
#include "player/profile/FeatureRecords.h"
#include "rankings/Room.h"

namespace rankings {

void AddBattlePoint(player::LocalRankBMData& record, int point);
void AddAvatar(player::LocalRankBMData& record, const std::string& avatar);
void UpdateRank(player::LocalRankBMData& record, int newRank);
void UpdateSeason(player::LocalRankBMData& record, int season);  // in a later one he has no rank yet
void UpdateHistory(player::LocalRankBMData& record);             // the current season's entry follows the rank
// The reward has been granted or refused; a rank of -1 leaves the known one.
void ClaimReward(player::LocalRankBMData& record, int season, int rank);
int CompareSeason(const player::RankingMatchHistory& a, const player::RankingMatchHistory& b);

// After a battle. The first also withdraws the popup that would invite him to one.
void SetLastTimePlayed(player::LocalRankBMData& record);
void SetPlayed(player::LocalRankBMData& record);

}  // namespace rankings
