/*
 * Turns graded presses into bonus points and call-outs. A press event lengthens the streak or
 * breaks it; when the streak reaches the threshold of the next stage, that stage is paid over the
 * message bus and shown by the visual handler. The stage index and the streak move forward
 * together and go back to 0 together. A theme may replace the visual handler while the song runs,
 * after which Init applies the configuration again.
 */
#include "gameplay/core/combo/ComboManager.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Number.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/core/combo/CallOutText.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/DSPHelper.h"
#include "themes/core/CosmeticController.h"

namespace gameplay {

void ComboManager::OnCreate() {
    if (!_gamePlayCore) _gamePlayCore = GamePlayCore::Instance();
    // Kept before a theme can replace the handler, as the way back and as the model for where a
    // copy stands.
    _defaultVisualHandler = _visualHandler;
    Init();
}

void ComboManager::Init() {
    // Stages are walked by index with a growing streak, so their thresholds must ascend. Equal
    // ones keep their order.
    std::ranges::stable_sort(_visualHandler->Thresholds(), {},
                             [](const auto& stage) { return stage.ThresholdData.threshold; });
    const auto& feature = app::Singleton::FeatureConfig()->CallOutTextConfig;
    if (!feature.IsEnabled()) return Destroy(Object());
    _config = feature.Config();
    _visualHandler->UpdateThresholdData(_config.ThresholdDatas);
    _visualHandler->StopAllParticles();
    // Once on, the bar stays on when Init runs again for another handler.
    _useProgressBar |= _config.UseProgressBar;
}

void ComboManager::OnStart() {
    if (app::Singleton::FeatureConfig()->ComboVFXConfig.IsEnabled()) Object()->SetActive(false);
}

// What is added here must be removed in OnDisable, or a press would count twice after the object
// is switched on again. The signal bus comes last because its absence ends the method.
void ComboManager::OnEnable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &ComboManager::NoteHitPrecisionLogic_OnTileHit_PointerDown);
    if (_gamePlayCore) _gamePlayCore->OnShieldHit_Completed.Add(this, &ComboManager::OnShielded);
    if (_cosmeticController) _cosmeticController->OnThemeApplied.Add(this, &ComboManager::OnThemeApplied);
    if (!_signalBus) return;
    _signalBus->Subscribe<app::ReviveSignal>({this, &ComboManager::OnRevive});
    _signalBus->Subscribe<app::ReplaySignal>({this, &ComboManager::OnReplay});
}

void ComboManager::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this,
                                                        &ComboManager::NoteHitPrecisionLogic_OnTileHit_PointerDown);
    if (_gamePlayCore) _gamePlayCore->OnShieldHit_Completed.Remove(this, &ComboManager::OnShielded);
    if (_cosmeticController) _cosmeticController->OnThemeApplied.Remove(this, &ComboManager::OnThemeApplied);
    if (!_signalBus) return;
    _signalBus->Unsubscribe<app::ReviveSignal>({this, &ComboManager::OnRevive});
    _signalBus->Unsubscribe<app::ReplaySignal>({this, &ComboManager::OnReplay});
}

// --- a press

bool ComboManager::IsValidComboHit(HitPrecision grade) { return NoteHitPrecisionLogic::CheckIsPassStreak(grade); }

void ComboManager::NoteHitPrecisionLogic_OnTileHit_PointerDown(const OnTileHit_PointerDownArgs& args) {
    if (!IsValidComboHit(args.Hit)) return Break();
    // Without a bar the streak comes from Counter, which must be up to date before the event is
    // raised.
    _currentStreak = _useProgressBar ? _currentStreak + 1 : *Counter::current_perfect_streak;
    auto& stages = _visualHandler->Thresholds();
    if (stages.empty()) return;
    // Skipped stages are passed before the bar is measured, so that it fills towards a stage that
    // can be paid.
    PassSkippedStages();
    if (_useProgressBar) UpdateBar();
    if (_currentStreak < StreakOfStage(_currentStageIndex)) return;

    // Beyond the list the last stage serves again, while the index goes on counting. One press
    // pays one stage at most.
    const bool isListed = _currentStageIndex < std::ssize(stages);
    auto& stage = isListed ? stages[_currentStageIndex] : stages.back();
    ++_currentStageIndex;
    // Past the list a bar pays _fullBarBonusPoints, except on the last note of the song, where the
    // last stage pays its own points unless it is marked as skipped.
    const bool paysItsOwn = isListed || !_useProgressBar ||
                            (_gamePlayCore && _gamePlayCore->IsLastNoteOfSong() && !stage.ThresholdData.skip);
    Pay(stage, paysItsOwn ? stage.ThresholdData.bonusPoints : _fullBarBonusPoints);
    if (!_useProgressBar) return;
    OnProgressBarFull.Raise();
    OnGradientAdvanced.Raise();
    // The bar was at 100 for the listeners above and starts empty towards the next stage.
    SetValue(0);
}

// With the stage index back at 0, the early stages can be earned again. The reset is announced
// last, when streak and stage already stand at 0.
void ComboManager::Break() {
    SetValue(0);
    _currentStreak = _currentStageIndex = 0;
    OnProgressReset.Raise();
}

void ComboManager::SetValue(float value) {
    _progressValue = std::clamp(value, 0.0f, 100.0f);
    OnProgressChanged.Raise(_progressValue);
}

// --- stages

void ComboManager::PassSkippedStages() {
    const auto& stages = _visualHandler->Thresholds();
    while (_currentStageIndex < std::ssize(stages) && stages[_currentStageIndex].ThresholdData.skip) {
        ++_currentStageIndex;
        OnGradientSkipped.Raise();
    }
}

int ComboManager::StreakOfStage(int index) const {
    const auto& stages = _visualHandler->Thresholds();
    const int last = static_cast<int>(stages.size()) - 1;
    if (index <= last) return stages[index].ThresholdData.threshold;
    // Beyond the list the thresholds go on in even steps: with a last one of 10 and a step of 5
    // come 15, 20 and so on. The step is at least 1 so that they keep growing, and double with a
    // cap of 1e9 keeps a far index within int. The list must not be empty.
    const double step = std::max(ToInt(_config.HitAfterMaxThreshold), 1);
    return ToInt(std::min(stages[last].ThresholdData.threshold + (index - last) * step, 1e9));
}

int ComboManager::StreakBeforeStage(int index) const {
    const auto& stages = _visualHandler->Thresholds();
    // Past the list the bar starts at the threshold just before. Within it, skipped stages are
    // jumped over: with 10, a skipped 20 and 30, the bar towards 30 starts at 10.
    if (index >= std::ssize(stages)) return StreakOfStage(index - 1);
    while (--index >= 0)
        if (!stages[index].ThresholdData.skip) return StreakOfStage(index);
    return 0;
}

void ComboManager::UpdateBar() {
    // From 10 to 30, a streak of 15 gives 100 * 5 / 20 = 25. The floor of 1 avoids a division by
    // zero where two thresholds are equal.
    const int low = StreakBeforeStage(_currentStageIndex), high = StreakOfStage(_currentStageIndex);
    SetValue(100.0f * static_cast<float>(_currentStreak - low) / static_cast<float>(std::max(high - low, 1)));
}

// Once the last note is out, nothing may compete with the end of the song.
void ComboManager::Pay(ComboThreshold& stage, int points) {
    const int bonus = RoundToInt(static_cast<float>(points) * ScoreMultiplier());
    // Paid before the returns below, so the points count even where nothing is shown. A particle
    // goes before a picture.
    BonusScore(bonus);
    if (_gamePlayCore && _gamePlayCore->IsLastNoteOfSong()) return;
    if (!_useProgressBar && !_visualHandler->CallOutText()) return;
    if (stage.Particle) {
        _visualHandler->SetComboParticle(stage.Particle, bonus);
    } else if (stage.Sprite) {
        _visualHandler->SetCombo(stage.Sprite, bonus);
    }
    _visualHandler->PlayAnimation();
    if (_config.SfxEnabled) PlayStageSound(stage.AudioData);
}

void ComboManager::PlayStageSound(AdaptiveAudioData& sound) const {
    using songs::DSPHelper;
    constexpr float BelowTheMusic = -6;  // dB
    if (!sound.Clip || !_gamePlayCore) return;
    // An average of 0 stands for not measured yet; the result is kept in the stage, so later calls
    // can reuse it.
    if (sound.Average_dBs == 0) sound.Average_dBs = DSPHelper::CalculateAverageDB(sound.Clip);
    const float gain =
        DSPHelper::CalculateVolumeAdjustment(sound.Average_dBs, _gamePlayCore->GetBGMCurrentAvgdB() + BelowTheMusic);
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(sound.Clip, Clamp01(gain), 1,
                                                            songs::FadeAudioData{0.5f, 0});
}

float ComboManager::ScoreMultiplier() {
    const auto& feature = app::Singleton::FeatureConfig()->ScoreMultiplier;
    return feature.IsEnabled() ? feature.Config().Multiplier : 1;
}

void ComboManager::BonusScore(int score) { app::MessageBus::Announce({app::MessageBusType::BonusScore, score}); }

// --- a theme's own look

void ComboManager::OnThemeApplied() {
    const auto original = _cosmeticController->GetComboVisualHandler();
    if (!original) return SetVisualHandler(_defaultVisualHandler);
    // The first visit adds an empty entry, and the reference fills it in place. A theme that
    // returns finds its earlier copy instead of making another.
    auto& copy = _visualHandlersDict[original];
    if (!copy) {
        const auto& place = _defaultVisualHandler->Object();
        copy = Instantiate(original, place->Parent());
        copy->Object()->SetPosition(place->Position());
        copy->Object()->SetRotation(place->Rotation());
    }
    SetVisualHandler(copy);
}

void ComboManager::SetVisualHandler(const Ref<ComboVisualHandler>& handler) {
    _visualHandler->Object()->SetActive(false);
    for (const auto& [original, copy] : _visualHandlersDict)
        if (copy) copy->Object()->SetActive(false);
    // The new handler must be set before Init, which sorts and configures whatever _visualHandler
    // holds.
    _visualHandler = handler;
    handler->Object()->SetActive(true);
    Init();
}

void ComboManager::Describe(TypeBuilder<ComboManager>& t) {
    t.Base<Component>();
    t.Fields<&ComboManager::_visualHandler, &ComboManager::_fullBarBonusPoints>();
    // These three may be missing, hence the null checks before their use.
    t.InjectOptional<&ComboManager::_signalBus>();
    t.InjectOptional<&ComboManager::_gamePlayCore>();
    t.InjectOptional<&ComboManager::_cosmeticController>();
}
REGISTER_COMPONENT(ComboManager);

}  // namespace gameplay
