/*
 * Waits for the given seconds, in game or real time, then completes.
 */
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace gameplay {

Routine GamePlayTapEffect::CompleteAfter(float seconds, bool inRealTime) {
    co_await (inRealTime ? RealSeconds(seconds) : Seconds(seconds));
    Complete();
}

}  // namespace gameplay
