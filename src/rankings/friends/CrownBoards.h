// What the two screens that rank friends and the world by crowns have in common.
#pragma once
#include "rankings/songs/AllSongRanking.h"

namespace rankings {

using WorldPlayers = std::vector<Shared<GlobalRankingPlayer>>;

std::string ConvertNumToText(int number);  // from seven characters on in millions: "2M"
void OpenFanPage();
void MarkLeaderboardViewed();  // its badge goes
void ShareFriendsBoard(const AllSongRanking::Players& friends);
void ShareWorldBoard(const WorldPlayers& world);
// What stands in place of the list when this answer has no rows.
std::string TextForNoRows(const Shared<GlobalRankingData>& answer);

}  // namespace rankings
