// Groups the stages of the streak (StageChangedSignal) into levels from 1 on, and shows each level as a visual state.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace app {
class SignalBus;
struct StageChangedSignal;
}  // namespace app
namespace navigation {
class VisualState;
}  // namespace navigation

namespace gameplay {

class StageLevelController : public Component {
public:
    void OnStageChanged(int stageIndex);

    void OnCreate() override;
    static void Describe(TypeBuilder<StageLevelController>& t);

private:
    void OnSignal(const app::StageChangedSignal& signal);

    Ref<navigation::VisualState> _visualState;  // its own when unset
    int _levelCount = 6;
    int _stagesPerLevel = 2;
    std::vector<int> _exactLevelMap;  // by stage; 0 leaves one to the rule
    Ref<app::SignalBus> _signalBus;
    int _currentLevel = -1;
};

}  // namespace gameplay
