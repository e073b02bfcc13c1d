/*
 * Keeps Counter::score and tells listeners of new totals. Graded presses, completed long tiles,
 * bonus messages and checkpoint starts go through AddScoreToGame, which applies fever and the
 * player's multiplier; UpdateScore and ResetScore write the total directly. While another player
 * is watched, AddScoreToGame announces that player's score and leaves the own one as it is.
 */
#include "gameplay/core/IncreaseScoreInGame.h"

#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "battle/client/ServerPlayerView.h"
#include "battle/match/OnlineHandleManager.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigModel.h"
#include "engine/motion/Animator.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {

void IncreaseScoreInGame::OnCreate() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &IncreaseScoreInGame::OnGraded);
    TileStart::onStartInCheckPoint.Add(this, &IncreaseScoreInGame::OnStartFromCheckPoint);
    app::MessageBus::Subscribe(app::MessageBusType::BonusScore, {this, &IncreaseScoreInGame::AddBonusScoreToGame});
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &IncreaseScoreInGame::OnReplay});
    core = GamePlayCore::Instance();
    // The subscriptions above hold without a core too, which is why AddScoreToGame tests for it.
    if (!core) return;
    core->OnTileHit_Completed.Add(this, &IncreaseScoreInGame::OnTileCompleted);
    core->OnGameStart.Add(this, &IncreaseScoreInGame::OnFirstStart);
}

void IncreaseScoreInGame::InCreaseScore(HitPrecision grade) {
    const auto& config = *config::ConfigManager::Instance()->configs;
    const std::array points = {config.SCORE_PERFECT, config.SCORE_GREAT, config.SCORE_GOOD, config.SCORE_BAD};
    // NONE is -1 and would index far outside the array, whose order has to follow the enum from
    // PERFECT = 0 to BAD = 3.
    if (grade == HitPrecision::NONE) return;
    const auto& feature = app::Singleton::FeatureConfig()->ScoreMultiplier;
    const float multiplier = feature.IsEnabled() ? feature.Config().Multiplier : 1;
    AddScoreToGame(RoundToInt(static_cast<float>(points[static_cast<std::size_t>(grade)]) * multiplier));
}

void IncreaseScoreInGame::AddScoreToGame(int scoreIncrease) {
    if (core && core->isInSpectatorMode) {
        if (core->spectatorReady && core->inspectedPlayer) Announce(core->inspectedPlayer->score);
        return;
    }
    // Gains below 1 are dropped, so points can't be taken away through here.
    if (scoreIncrease < 1 || battle::OnlineHandleManager::isWinning) return;
    const int fever = core && core->IsInFeverMode() ? 2 : 1;
    // A gain of 50 in fever with a total multiplier of 3 adds 50 * 2 * 3 = 300.
    Counter::score = Counter::score + scoreIncrease * fever * config::MultiplierSystem::Instance()->TotalMultiplier();
    Announce(Counter::score);
}

// Only what is longer than a lamp has earned more than its press.
void IncreaseScoreInGame::OnTileCompleted(const Ref<TileBase>& tile) {
    if (tile->ContentSize().y > tile->tileSizeY) AddScoreToGame(tile->bonus);
}

void IncreaseScoreInGame::AddBonusScoreToGame(const app::Message& message) { AddScoreToGame(message.data.Get<int>(0)); }

void IncreaseScoreInGame::OnStartFromCheckPoint(int, int score) {
    if (score == Counter::score) return;
    // AddScoreToGame adds to what is there, so the old total has to go first.
    Counter::score = 0;
    AddScoreToGame(score);
}

void IncreaseScoreInGame::UpdateScore(int from, int to, float duration) {
    // Two counts at once would both write Counter::score. From 100 to 200 in 2 seconds, the linear
    // count stands at 150 after 1 second.
    updateProgressTween.Kill();
    Counter::score = from;
    const auto step = [this](double score) {
        Counter::score = RoundToInt(score);
        Announce(Counter::score);
    };
    updateProgressTween = TweenValue(this, from, to, duration, step).With(Ease::Linear);
}

void IncreaseScoreInGame::ResetScore() {
    // A count still running would write its own numbers over the zero.
    updateProgressTween.Kill();
    Counter::score = 0;
    Announce(0);
    ShowDisplay(false);
}

void IncreaseScoreInGame::OnFirstStart(int) { ShowDisplay(true); }

void IncreaseScoreInGame::Announce(int score) {
    OnScoreChange.Raise(score);
    if (animScoreDisplay) animScoreDisplay->SetTrigger("Jump");
}

void IncreaseScoreInGame::ShowDisplay(bool on) {
    if (animScoreDisplay) animScoreDisplay->Object()->SetActive(on);
}

void IncreaseScoreInGame::Describe(TypeBuilder<IncreaseScoreInGame>& t) {
    t.Base<Component>();
    t.Fields<&IncreaseScoreInGame::animScoreDisplay>();
    // The bus may be missing, hence the test in OnCreate; a replay then doesn't reset the score
    // from here.
    t.InjectOptional<&IncreaseScoreInGame::_signalBus>();
}
REGISTER_COMPONENT(IncreaseScoreInGame);

}  // namespace gameplay
