#include "gameplay/core/revive/LoseProcesses.h"

#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/GamePlaySceneController.h"

namespace gameplay {

void GameplayTutorialReviveProcess::Execute(const OnLoseProcessContext&) { _gameplayCore->Continue(); }
void GameplayReviveProcess::Execute(const OnLoseProcessContext&) {
    _gameplaySceneController->EndGame("user_failed", false);
}
void GameplayOldReviveVisualProcess::Execute(const OnLoseProcessContext&) {
    _gameplaySceneController->EndGame("user_failed", false);
}

void GameplayTutorialReviveProcess::Describe(TypeBuilder<GameplayTutorialReviveProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayTutorialReviveProcess::_gameplayCore>();
}
void GameplayReviveProcess::Describe(TypeBuilder<GameplayReviveProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayReviveProcess::_gameplaySceneController>();
}
void GameplayOldReviveVisualProcess::Describe(TypeBuilder<GameplayOldReviveVisualProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayOldReviveVisualProcess::_gameplaySceneController>();
}

}  // namespace gameplay
