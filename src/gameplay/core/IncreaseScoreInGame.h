// The score of the run: points for each graded press, for long tiles and combos, with all multipliers. Labels follow
// OnScoreChange.
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class Animator;
}
namespace app {
class SignalBus;
struct Message;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class GamePlayCore;

class IncreaseScoreInGame : public Component {
public:
    [[clang::no_destroy]] static inline Event<int> OnScoreChange;  // the new total

    void InCreaseScore(HitPrecision grade);
    void AddScoreToGame(int scoreIncrease);              // before fever and the player's multiplier
    void UpdateScore(int from, int to, float duration);  // counts up
    void ResetScore();

    void OnCreate() override;
    static void Describe(TypeBuilder<IncreaseScoreInGame>& t);

private:
    void OnGraded(const OnTileHit_PointerDownArgs& hit) { InCreaseScore(hit.Hit); }
    void OnTileCompleted(const Ref<TileBase>& tile);
    void OnFirstStart(int loop);
    void OnStartFromCheckPoint(int star, int score);
    void AddBonusScoreToGame(const app::Message& message);
    void OnReplay(const app::ReplaySignal&) { ResetScore(); }
    void Announce(int score);
    void ShowDisplay(bool on);

    Ref<GamePlayCore> core;
    Ref<Animator> animScoreDisplay;  // jumps at each change
    Ref<app::SignalBus> _signalBus;
    Tween updateProgressTween;
};

}  // namespace gameplay
