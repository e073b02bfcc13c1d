// Shields take misses that would end the run, each for a few seconds.
// Stub: no scene has one yet, so ask before use; it has no shields to give.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class ShieldActivation : public Component {
public:
    int realremainShield = 0;
    int BoostedShields = 0;
    bool tapQuit = false;  // the question whether to quit is open
    bool isQuitGame = false;

    bool IsShieldActive() const { return false; }
    bool IsNewGameplay() const { return false; }
    void Setup() {}
    void SetupShieldOneTime() {}
    bool ActivateShield() { return false; }  // true: the miss is taken
    void CountDownShield(float) {}
    void QuitGameplay() {}
};

}  // namespace gameplay
