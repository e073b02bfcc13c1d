// The streak in stages, for the feature flag ComboVFXConfig: its thresholds say which stage a streak has reached, and
// each stage has its own look and number. A new stage pops its number and fires StageChangedSignal. It pays nothing.
#pragma once
#include "config/flags/EffectFlags.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class WorldText;
}  // namespace engine
namespace app {
class SignalBus;
}  // namespace app
namespace navigation {
class VisualState;
}  // namespace navigation

namespace gameplay {

class StreakTextEffect;
struct OnTileHit_PointerDownArgs;

// The number of one stage.
class ComboVFXView : public Component {
public:
    void SetNumber(int number);
    void TriggerEffect(int streak);
    static void Describe(TypeBuilder<ComboVFXView>& t);

private:
    Ref<WorldText> _textNumber, _textNumberShadow;
    Ref<StreakTextEffect> _effect;
    int _currentNumber = -1;
};

class ComboVFXController : public Component {
public:
    void OnTileHit(const OnTileHit_PointerDownArgs& args);
    int GetStageIndex(int streak) const;  // -1 without stages
    void ShowStage(int index, int streak);

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<ComboVFXController>& t);

private:
    void EnterStage(int index);
    void Announce();

    Ref<app::SignalBus> _signalBus;
    Ref<navigation::VisualState> _visualState;  // by stage
    std::vector<Ref<ComboVFXView>> _stages;
    Ref<SceneObject> _spectrum;  // while the hits are GREAT or better
    std::vector<config::ThresholdData> _thresholds;
    int _currentStageIndex = -1;  // before the first hit
};

}  // namespace gameplay
