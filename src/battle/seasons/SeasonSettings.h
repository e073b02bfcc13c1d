// What the remote config and the A/B tests say about the seasons of duels.
#pragma once
#include "battle/Room.h"

namespace battle {

// The data of the player's option in AB_BATTLE_RANKING_PROMOTE.
struct ConditionBattleRankingPromote {
    bool enableTutorial = false;
    bool enablePopup = false;
    int dayDiff = 1;                         // since the installation, for one who has never played a duel
    int hours = 24;                          // since his last one
    int numShow = 3;                         // in one run of the game
    std::vector<int> loopIndex{0, 0, 1, 2};  // the popup's looks, in turn

    // None outside the test, or when its data is empty or damaged.
    static std::optional<ConditionBattleRankingPromote> OfPlayer();
    static void Describe(TypeBuilder<ConditionBattleRankingPromote>& t);
};

bool IsRankingEnabled();
bool IsRankingTutorialEnabled();

}  // namespace battle
