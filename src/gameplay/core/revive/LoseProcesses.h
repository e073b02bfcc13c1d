// What happens after a loss, tried in this order: a free revive while the player still learns the game; the lesson
// about a kind of tile that has just cost him the run; the offer to go on for a video, in its new or its old look.
#pragma once
#include "gameplay/core/revive/GameplayProcess.h"

namespace app {
class SignalBus;
struct Message;
}  // namespace app

namespace gameplay {

class GamePlayCore;
class GamePlaySceneController;
class GameplayTutorialManager;

// For new players, until they have finished their first song.
bool IsReviveFree();

class GameplayTutorialReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayTutorialReviveProcess>& t);

private:
    void GoOn();

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gameplayCore;
};

class GameplayMechanicReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayMechanicReviveProcess>& t);

private:
    Ref<GamePlayCore> _gameplayCore;
    Ref<GameplayTutorialManager> _gameplayTutorialManager;
};

// The revive screen shows the offer and calls back. Each offer ends once: with the reward of a video that was asked for
// here, or with the end of the run.
class GameplayReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    void Dispose() override;

    void OnReviveAds() { ShowVideoReward(); }
    void OnNotRevive();
    void ShowVideoReward();
    void ShowVideoRewardSuccess(const app::Message& message);

    static void Describe(TypeBuilder<GameplayReviveProcess>& t);

private:
    void Construct();
    bool IsOpen() const;  // the run still waits for an answer
    int ContinueCount() const;

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gameplayCore;
    Ref<GamePlaySceneController> _gameplaySceneController;
    OnLoseProcessContext _cacheContext;
    bool isOffered = false;
    bool isVideoAsked = false;
};

// Answered by the scene controller with the older continue popup.
class GameplayOldReviveVisualProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayOldReviveVisualProcess>& t);

private:
    Ref<app::SignalBus> _signalBus;
};

}  // namespace gameplay
