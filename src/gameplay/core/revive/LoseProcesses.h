// What happens after a loss, tried in this order: a free revive while the player still learns the game; the lesson
// about a kind of tile that has just cost him the run; the offer to go on, in its new or its old look. Faces: the board
// goes on at once in the free revive, lessons are never due, and an offer ends the run.
#pragma once
#include "gameplay/core/GameplayProcess.h"

namespace gameplay {

class GamePlayCore;
class GamePlaySceneController;

class GameplayTutorialReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayTutorialReviveProcess>& t);

private:
    Ref<GamePlayCore> _gameplayCore;
};

class GameplayMechanicReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override { PassOn(context); }
    static void Describe(TypeBuilder<GameplayMechanicReviveProcess>& t) { t.Constructor<int>({"priority"}); }
};

class GameplayReviveProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayReviveProcess>& t);

private:
    Ref<GamePlaySceneController> _gameplaySceneController;
};

class GameplayOldReviveVisualProcess : public GameplayProcess<OnLoseProcessContext> {
public:
    using GameplayProcess::GameplayProcess;
    void Execute(const OnLoseProcessContext& context) override;
    static void Describe(TypeBuilder<GameplayOldReviveVisualProcess>& t);

private:
    Ref<GamePlaySceneController> _gameplaySceneController;
};

}  // namespace gameplay
