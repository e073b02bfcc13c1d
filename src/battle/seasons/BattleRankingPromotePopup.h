// Invites a player to the season of duels who has played none yet, or none for a while. Home asks CheckShowPopup when
// he arrives; ConditionBattleRankingPromote has the numbers.
#pragma once
#include "battle/Room.h"
#include "rankings/seasons/SeasonRecords.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}
namespace navigation {
class VisualState;
}

namespace battle {

class BattleRankingPromotePopup : public navigation::SVView {
public:
    Ref<navigation::VisualState> statePopup;  // one state for each look
    Ref<Label> textSeason;

    static bool CheckShowPopup();
    void OnPlay_Click();

    void OnSet(const Value&) override;
    static void Describe(TypeBuilder<BattleRankingPromotePopup>& t);

private:
    static int GetIndexPromote();
    static void LogWithCounts(const char* event);
    void UpdateSeason(const rankings::ResultDataSession& result);

    // Of this run of the game.
    static inline Static<int> currentIndex{0};  // in loopIndex
    static inline Static<int> countShow{0};
};

}  // namespace battle
