// Turns finished songs into experience, one for each tile hit, and experience into levels. Each step is saved before it
// is announced, so a listener sees the record of that step.
#pragma once
#include "app/SignalBus.h"
#include "config/flags/EventFlags.h"
#include "player/level/IPlayerLevelService.h"
#include "player/level/LevelSignals.h"
#include "player/level/PlayerLevelModel.h"

namespace app {
struct SongResultProcessedSignal;
}

namespace player {

class PlayerLevelExpCalculator : public Tracked {
public:
    // What it takes to rise to this level from the one before. 0: there is no such level.
    uint32_t GetExpRequiredForLevel(int level) const;
    void ApplyRemoteConfig(config::PlayerLevelConfig remote) { formula = std::move(remote); }
    static config::PlayerLevelConfig GetDefaultConfig();

private:
    config::PlayerLevelConfig formula = GetDefaultConfig();
};

class PlayerLevelService : public Tracked, public IPlayerLevelService {
public:
    PlayerLevelService(Ref<PlayerLevelModel> model, Ref<PlayerLevelExpCalculator> calculator,
                       Ref<app::SignalBus> signalBus);

    int GetPlayerLevel() override { return _model->GetPlayerLevel(); }
    uint32_t GetCurrentExp() override { return _model->GetCurrentExp(); }
    uint32_t GetAccumulatedExp() override { return _model->GetAccumulatedExp(); }
    uint32_t GetNextLevelExpThreshhold() override { return GetLevelExpThreshhold(GetPlayerLevel() + 1); }
    uint32_t GetLevelExpThreshhold(int level) override { return _calculator->GetExpRequiredForLevel(level); }
    void AddExp(uint32_t exp) override;

    static void Describe(TypeBuilder<PlayerLevelService>& t);

private:
    void CheckLevelUp();

    Ref<PlayerLevelModel> _model;
    Ref<PlayerLevelExpCalculator> _calculator;
    Ref<app::SignalBus> _signalBus;
};

// Asks for the experience of each booked result.
class SongResultExpReward : public Tracked {
public:
    explicit SongResultExpReward(Ref<app::SignalBus> signalBus);
    static void Describe(TypeBuilder<SongResultExpReward>& t);

private:
    void OnSongResultProcessed(const app::SongResultProcessedSignal& signal);

    Ref<app::SignalBus> _signalBus;
};

}  // namespace player
