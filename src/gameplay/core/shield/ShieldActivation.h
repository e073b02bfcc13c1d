// Shields take misses that would end the run. The first miss spends one and opens a window of a few seconds, in which
// all further misses are free; the board asks at each miss, and counts the window down with its own frames.
// Meanwhile it shows the seconds that are left, and asks those who want to leave.
#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Animator;
}
namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app
namespace navigation {
class VisualState;
}

namespace gameplay {

class GamePlayCore;
class SpriteNumberItem;

// An option of the A/B test AB_GAMEPLAY_SHIELD_V2.
struct ABTestShieldData {
    bool isShowQuitBtn = false;
    bool newGameplay = false;
    float countdown = 0;  // seconds
    static void Describe(TypeBuilder<ABTestShieldData>& t);
};

class ShieldActivation : public Component {
public:
    int realremainShield = 0;
    int BoostedShields = 0;
    bool tapQuit = false;  // the question whether to quit is open
    bool isQuitGame = false;
    bool isOnlyForAbTest = false;  // for all other players the scene has no shield

    bool IsOffered() const;
    bool IsShieldActive() const { return _shieldActive; }
    bool IsNewGameplay() const { return _newGameplay; }  // a missed tile passes unplayed, and tiles count in any order
    int RemainingShields() const { return realremainShield; }
    int GetMaxRevive() const;

    void CheckShieldData();
    void Setup();
    void SetupShieldOneTime();  // one more, after a revive
    bool ActivateShield();      // true: the miss is taken
    void ShowShield();
    void HideShield();
    void CountDownShield(float deltaTime);
    void QuitGameplay();

    void OnCreate() override;
    static void Describe(TypeBuilder<ShieldActivation>& t);

private:
    void SetWindow(float buffer);
    void SetTimer(float timeRemain);
    void Show();
    void Hide();
    void Quit(bool isInForcedTutorial);
    void PlayOn();
    void OnReplay(const app::ReplaySignal&) { Setup(); }

    Ref<Animator> animator;
    Ref<SpriteNumberItem> numberItem;
    Ref<GamePlayCore> core;
    Ref<navigation::VisualState> missTextVisualState;
    Ref<SceneObject> quitButton;
    Ref<app::SignalBus> _signalBus;

    // Seconds.
    float defaultMaxTime = 3;
    float bufferAnim = 0.65f;  // in which the shield appears
    float maxTimeInvicible = 0;
    float invicibleTimer = 0;
    int maxTimerShown = 0;

    int maxShield = 0;
    bool _shieldActive = false;
    bool _newGameplay = true;
    bool isShowQuit = false;
    bool isOneTime = false;
    std::optional<ABTestShieldData> dataShield;
};

}  // namespace gameplay
