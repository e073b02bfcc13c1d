// Pays a run of good presses in stages: each brings a bonus to the score, a call-out and a sound. As a bar it counts
// the presses itself and tells how far the next stage is; otherwise it follows the streak of the grading.
//
// It lives only with the feature flag CallOutTextConfig, and rests while ComboVFXConfig is on.
#pragma once
#include <map>

#include "engine/scene/Component.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/combo/ComboVisualHandler.h"
#include "gameplay/core/combo/IValueProvider.h"
#include "gameplay/tiles/IComboProgress.h"

namespace app {
class SignalBus;
struct ReplaySignal;
struct ReviveSignal;
}  // namespace app
namespace themes {
class CosmeticController;
}

namespace gameplay {

class GamePlayCore;

class ComboManager : public Component, public IComboProgress, public IValueProvider {
public:
    [[clang::no_destroy]] static inline Event<> OnProgressBarFull;

    static bool IsValidComboHit(HitPrecision grade);
    static float ScoreMultiplier();
    static void BonusScore(int score);

    void Init();
    void SetVisualHandler(const Ref<ComboVisualHandler>& handler);

    float CurrentProgress() const override { return _progressValue; }
    float Value() const override { return _progressValue; }
    void SetValue(float value) override;  // 0 to 100

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ComboManager>& t);

private:
    void NoteHitPrecisionLogic_OnTileHit_PointerDown(const OnTileHit_PointerDownArgs& args);
    void OnShielded(const Ref<TileBase>&, Vector3) { Break(); }
    void OnRevive(const app::ReviveSignal&) { Break(); }
    void OnReplay(const app::ReplaySignal&) { Break(); }
    void OnThemeApplied();

    void Break();
    void PassSkippedStages();
    int StreakOfStage(int index) const;  // also beyond the last one that is listed
    int StreakBeforeStage(int index) const;
    void UpdateBar();
    void Pay(ComboThreshold& stage, int points);
    void PlayStageSound(AdaptiveAudioData& sound) const;

    Ref<app::SignalBus> _signalBus;
    Ref<GamePlayCore> _gamePlayCore;
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<ComboVisualHandler> _visualHandler;
    Ref<ComboVisualHandler> _defaultVisualHandler;
    std::map<Ref<ComboVisualHandler>, Ref<ComboVisualHandler>> _visualHandlersDict;  // a theme's template, and its copy
    config::CallOutTextConfig _config;
    bool _useProgressBar = false;
    int _fullBarBonusPoints = 100;  // beyond the last stage
    int _currentStreak = 0;
    int _currentStageIndex = 0;  // of the next one
    float _progressValue = 0;
};

}  // namespace gameplay
