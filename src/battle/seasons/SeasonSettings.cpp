/*
 * Answers from the remote config and the player's A/B option whether seasons and their tutorial
 * are on. Nothing is kept here: each question reads the current settings again, so an answer can
 * change once they are loaded.
 */
#include "battle/seasons/SeasonSettings.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/DefaultConfigParts.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Record.h"

namespace battle {

std::optional<ConditionBattleRankingPromote> ConditionBattleRankingPromote::OfPlayer() {
    const auto data = config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_BATTLE_RANKING_PROMOTE);
    return data.empty() ? std::nullopt : ReadRecord<ConditionBattleRankingPromote>(data);
}

void ConditionBattleRankingPromote::Describe(TypeBuilder<ConditionBattleRankingPromote>& t) {
    using C = ConditionBattleRankingPromote;
    t.Fields<&C::enableTutorial, &C::enablePopup, &C::dayDiff, &C::hours, &C::numShow, &C::loopIndex>();
}

bool IsRankingEnabled() {
    // The remote config, its default part and the ranking's part may each be missing; that counts
    // as switched off.
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    const auto ranking = remote && remote->defaultConfig ? remote->defaultConfig->battleRankConfig : nullptr;
    return ranking && ranking->IsEnable();
}

bool IsRankingTutorialEnabled() {
    const auto condition = ConditionBattleRankingPromote::OfPlayer();
    // The test alone can't bring up the tutorial: the ranking itself must be on too.
    return condition && condition->enableTutorial && IsRankingEnabled();
}

}  // namespace battle
