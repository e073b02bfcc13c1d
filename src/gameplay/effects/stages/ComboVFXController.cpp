/*
 * Turns each tile hit into a stage of the streak display. A good hit looks up the stage for the
 * current streak, switches the visual state if it changed, and then writes the number; a worse hit
 * hides the display and goes back to stage 0. Other components learn of the change through the
 * signal bus, which is optional.
 */
#include "gameplay/effects/stages/ComboVFXController.h"

#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/WorldText.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/stages/StreakTextEffect.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

void ComboVFXController::OnCreate() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &ComboVFXController::OnTileHit);
}

void ComboVFXController::OnStart() {
    const auto& flag = app::Singleton::FeatureConfig()->ComboVFXConfig;
    if (flag.IsEnabled()) _thresholds = flag.Config().ThresholdDatas;
    // GetStageIndex stops at the first threshold above the streak, so they have to be in ascending
    // order. With the flag off the list stays empty and the stage is 0.
    std::ranges::stable_sort(_thresholds, {}, &config::ThresholdData::threshold);
}

void ComboVFXController::OnTileHit(const OnTileHit_PointerDownArgs& args) {
    const bool isGood = NoteHitPrecisionLogic::CheckIsPassStreak(args.Hit);
    if (_visualState) _visualState->Object()->SetActive(isGood);
    Show(_spectrum, isGood);
    if (!isGood) {
        // Misses in a row announce stage 0 only once. A miss as the very first hit still does,
        // since the index is -1 then.
        if (_currentStageIndex == 0) return;
        EnterStage(0);
        return Announce();
    }
    const int streak = Counter::current_perfect_streak;
    if (const int stage = GetStageIndex(streak); stage != _currentStageIndex) ShowStage(stage, streak);
    if (_currentStageIndex >= 0) _stages[_currentStageIndex]->SetNumber(streak);
}

int ComboVFXController::GetStageIndex(int streak) const {
    int stage = 0;
    // With thresholds 10, 25 (skipped) and 50, a streak of 30 stays in stage 1 and 50 gives stage
    // 3: a skipped threshold still uses up its number.
    for (int i = 0; i < std::ssize(_thresholds) && _thresholds[i].threshold <= streak; ++i)
        if (!_thresholds[i].skip) stage = i + 1;
    return std::min(stage, static_cast<int>(_stages.size()) - 1);
}

void ComboVFXController::ShowStage(int index, int streak) {
    // Announce sends _currentStageIndex, so the new stage has to be entered first.
    EnterStage(index);
    if (index < 0 || index >= std::ssize(_stages)) return;
    _stages[index]->TriggerEffect(streak);
    Announce();
}

void ComboVFXController::EnterStage(int index) {
    _currentStageIndex = index;
    if (_visualState) _visualState->SetState(index);
}

void ComboVFXController::Announce() {
    if (_signalBus) _signalBus->Fire(app::StageChangedSignal{_currentStageIndex});
}

void ComboVFXController::Describe(TypeBuilder<ComboVFXController>& t) {
    using C = ComboVFXController;
    t.Base<Component>();
    t.Fields<&C::_visualState, &C::_stages, &C::_spectrum>();
    t.InjectOptional<&C::_signalBus>();
}
REGISTER_COMPONENT(ComboVFXController);

// --- one stage

void ComboVFXView::SetNumber(int number) {
    // The texts are rewritten only when the number changes; the initial -1 lets a first 0 through.
    if (std::exchange(_currentNumber, number) == number) return;
    _textNumber->SetText(number);
    _textNumberShadow->SetText(number);
}

void ComboVFXView::TriggerEffect(int streak) { _effect->TriggerEffect(streak); }

void ComboVFXView::Describe(TypeBuilder<ComboVFXView>& t) {
    t.Base<Component>();
    t.Fields<&ComboVFXView::_textNumber, &ComboVFXView::_textNumberShadow, &ComboVFXView::_effect>();
}
REGISTER_COMPONENT(ComboVFXView);

}  // namespace gameplay
