// What is known of the player's tournament while the game runs; APIRankingController fills it, and it is never saved.
// Stub: there is no tournament screen yet.
#pragma once
#include "engine/base/Static.h"
#include "rankings/tournaments/TournamentRecords.h"

namespace rankings {

class TournamentPopup {
public:
    static inline Static<std::vector<TournamentPlayerRank>> ranks;
    static inline Static<std::vector<TournamentReward>> rewards;
    static inline Static<std::vector<TournamentPersonalReward>> personalRewards;
    static inline Static<int> tournamentStatus;
    static inline Static<bool> showTourPopup;
    static inline Static<bool> callUpdateScore;      // a gain has been posted since the last result
    static inline Static<bool> needCheckTournament;  // the cloud's profile has brought another player
};

}  // namespace rankings
