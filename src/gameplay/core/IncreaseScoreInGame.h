// The score of the run: points for each graded press, for long tiles and combos, with all multipliers. Labels follow
// OnScoreChange.
// A face: it adds what it is given, without multipliers, and hears of no press.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/HitPrecision.h"

namespace gameplay {

class IncreaseScoreInGame : public Component {
public:
    [[clang::no_destroy]] static inline Event<int> OnScoreChange;  // the new total

    void InCreaseScore(HitPrecision grade);
    void AddScoreToGame(int scoreIncrease);
    void UpdateScore(int from, int to, float duration);  // counts up
    void ResetScore();

    static void Describe(TypeBuilder<IncreaseScoreInGame>& t);
};

}  // namespace gameplay
