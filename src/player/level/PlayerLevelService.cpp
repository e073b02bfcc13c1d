/*
 * Works out what each level costs and turns gained experience into levels. A processed song result
 * becomes an AddExpSignal on the bus; the level service hears it, adds the amount to the model and
 * then pays for one level after another while the stored experience covers the next. The results
 * side and the level side share only the bus.
 */
#include "player/level/PlayerLevelService.h"

#include "app/signals/ProjectSignals.h"

namespace player {

// ---- the formula

config::PlayerLevelConfig PlayerLevelExpCalculator::GetDefaultConfig() {
    return {.BaseNoteExp = 0, .ExpLevelScaleMultiplier = 1, .BaseSongNeeded = 2, .Step = 1, .AverageNoteCount = 200};
}

// Whole numbers wrap at 32 bits and the product is one of floats, in this order: saved levels were counted so.
uint32_t PlayerLevelExpCalculator::GetExpRequiredForLevel(int level) const {
    // Going through unsigned makes an overflow wrap instead of being undefined. The halving on the
    // next line cuts towards zero: with Step -3, level 2 gives -3 / 2 = -1, so two base songs
    // become one.
    const auto steps = static_cast<int32_t>(uint32_t(formula.Step) * (uint32_t(level) - 1));
    const auto songs = static_cast<int32_t>(uint32_t(formula.BaseSongNeeded) + uint32_t(steps / 2));
    const float notes = formula.ExpLevelScaleMultiplier * float(formula.AverageNoteCount) * float(level) * float(songs);
    // A cast of NaN or of a float out of range is undefined, hence the 0 and the bounds. A
    // negative product survives and is subtracted by wrapping: base 10 and -3 give 7.
    const double bounded = std::isnan(notes) ? 0 : std::clamp<double>(notes, INT32_MIN, UINT32_MAX);
    return uint32_t(formula.BaseNoteExp) + static_cast<uint32_t>(static_cast<int64_t>(bounded));
}

// ---- the service

PlayerLevelService::PlayerLevelService(Ref<PlayerLevelModel> model, Ref<PlayerLevelExpCalculator> calculator,
                                       Ref<app::SignalBus> signalBus)
    : _model(std::move(model)), _calculator(std::move(calculator)), _signalBus(std::move(signalBus)) {
    _signalBus->Subscribe<AddExpSignal>({this, [this](const AddExpSignal& signal) { AddExp(signal.Exp); }});
}

void PlayerLevelService::Describe(TypeBuilder<PlayerLevelService>& t) {
    t.Constructor<Ref<PlayerLevelModel>, Ref<PlayerLevelExpCalculator>, Ref<app::SignalBus>>();
}

void PlayerLevelService::AddExp(uint32_t exp) {
    const int level = GetPlayerLevel();
    const uint32_t before = GetCurrentExp();
    _signalBus->Fire(
        PlayerExpChangedSignal{.NewExp = _model->AddExp(exp), .OldExp = before, .OldLevel = level, .NewLevel = level});
    CheckLevelUp();
}

void PlayerLevelService::CheckLevelUp() {
    // The cost is asked again on each pass because the level has risen. A cost of 0 must end the
    // loop, since paying it would not shrink the experience. 1300 pays 400 and 800, and the 100
    // left stop short of 1800.
    for (auto need = GetNextLevelExpThreshhold(); need > 0 && GetCurrentExp() >= need;
         need = GetNextLevelExpThreshhold()) {
        const int old = GetPlayerLevel();
        const uint32_t exp = GetCurrentExp();
        _model->ModifyPlayerLevel(old + 1, exp - need);
        _signalBus->Fire(PlayerLevelChangedSignal{.NewLevel = old + 1, .OldLevel = old});
        _signalBus->Fire(
            PlayerExpChangedSignal{.NewExp = exp - need, .OldExp = exp, .OldLevel = old, .NewLevel = old + 1});
    }
}

// ---- results

SongResultExpReward::SongResultExpReward(Ref<app::SignalBus> signalBus) : _signalBus(std::move(signalBus)) {
    _signalBus->Subscribe<app::SongResultProcessedSignal>({this, &SongResultExpReward::OnSongResultProcessed});
}

void SongResultExpReward::Describe(TypeBuilder<SongResultExpReward>& t) { t.Constructor<Ref<app::SignalBus>>(); }

void SongResultExpReward::OnSongResultProcessed(const app::SongResultProcessedSignal& signal) {
    // A negative count would turn into a huge unsigned gain, so it counts as 0.
    _signalBus->Fire(AddExpSignal{static_cast<uint32_t>(std::max(signal.ResultContext.NoteTappedCount, 0))});
}

}  // namespace player
