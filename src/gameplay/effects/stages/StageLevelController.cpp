/*
 * Receives the stage from the signal bus, or directly through OnStageChanged, and turns it into a
 * level for the visual state. The map is asked first, then the rule of so many stages per level.
 */
#include "gameplay/effects/stages/StageLevelController.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

void StageLevelController::OnCreate() {
    if (!_visualState) _visualState = GetComponent<navigation::VisualState>();
    if (_signalBus) _signalBus->Subscribe<app::StageChangedSignal>({this, &StageLevelController::OnSignal});
}

void StageLevelController::OnSignal(const app::StageChangedSignal& signal) { OnStageChanged(signal.StageIndex); }

void StageLevelController::OnStageChanged(int stageIndex) {
    if (!_visualState) return;
    int level = stageIndex >= 0 && stageIndex < std::ssize(_exactLevelMap) ? _exactLevelMap[stageIndex] : 0;
    // With two stages per level, stage 5 gives 5 / 2 + 1 = 3.
    if (level <= 0) level = _stagesPerLevel == 0 ? 1 : stageIndex / _stagesPerLevel + 1;
    // Stage 13 would give 7 and is held at 6 by default. The lower bound comes last, so the level
    // is 1 even if _levelCount is 0.
    level = std::max(std::min(level, _levelCount), 1);
    // Levels count from 1 but states from 0.
    if (std::exchange(_currentLevel, level) != level) _visualState->SetState(level - 1);
}

void StageLevelController::Describe(TypeBuilder<StageLevelController>& t) {
    using S = StageLevelController;
    t.Base<Component>();
    t.Fields<&S::_visualState, &S::_levelCount, &S::_stagesPerLevel, &S::_exactLevelMap>();
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(StageLevelController);

}  // namespace gameplay
