#include "gameplay/core/IncreaseScoreInGame.h"

#include "gameplay/core/Counter.h"

namespace gameplay {

void IncreaseScoreInGame::InCreaseScore(HitPrecision) {}

void IncreaseScoreInGame::AddScoreToGame(int scoreIncrease) {
    if (scoreIncrease < 1) return;
    Counter::score = Counter::score + scoreIncrease;
    OnScoreChange.Raise(Counter::score);
}

void IncreaseScoreInGame::UpdateScore(int, int to, float) {
    Counter::score = to;
    OnScoreChange.Raise(to);
}

void IncreaseScoreInGame::ResetScore() {
    Counter::score = 0;
    OnScoreChange.Raise(0);
}

void IncreaseScoreInGame::Describe(TypeBuilder<IncreaseScoreInGame>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(IncreaseScoreInGame);

}  // namespace gameplay
