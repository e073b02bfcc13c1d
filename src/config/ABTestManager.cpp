/*
 * Turns the player's A/B options into typed answers. Most are read from AbtestController at each
 * call, while the RVD config, the next evolution and the cosmetic shop are kept in members once
 * worked out. The methods for developers write to the saved settings that the older experiments
 * read.
 */
#include "config/ABTestManager.h"

#include <numeric>

#include "analytics/store/SQLiteTableUserProperties.h"
#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/ForcedMissions.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/RVDConfig.h"
#include "config/remote/ReadSetting.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"

namespace config {

namespace {

int Option(ABName name) { return AbtestController::Instance()->GetOptionAb(name); }

// The data of the player's option over the defaults of the record.
template <class T>
T DataOf(ABName name) {
    T record;
    ReadSetting(ToText(name), AbtestController::Instance()->GetDataOptionAb(name), record);
    return record;
}

}  // namespace

// The first call settles the answer for good; later changes to the tests aren't seen. AB_RVD goes
// before AB_RVD2 if the player is in both. The remote config must be present by then, as
// configsFrb is followed at once.
Shared<RVDConfig> ABTestManager::ABTestRVD() {
    if (rvdConfig) return rvdConfig;
    auto& configured = ConfigManager::Instance()->configsFrb->RvdConfig;
    for (const auto test : {ABName::AB_RVD, ABName::AB_RVD2}) {
        if (!AbtestController::IsIn(test)) continue;
        // A reference into the remote config, so this clears RvdConfig there too, for whoever
        // reads it directly.
        configured = nullptr;
        rvdConfig = MakeShared<RVDConfig>(DataOf<RVDConfig>(test));
        break;
    }
    // Outside both tests the answer shares the configured object rather than copying it, so
    // changes made through one are seen through the other.
    if (!rvdConfig) rvdConfig = configured ? configured : MakeShared<RVDConfig>();
    analytics::SQLiteTableUserProperties::InsertOrUpdateIfExist({"rvd", rvdConfig->enable ? "True" : "False"});
    return rvdConfig;
}

// Merges three tests into one record, starting from AB_NEXT_EVOLUTION, whose values stand where
// nothing below replaces them. A change of areMissionsForced rebuilds the whole record. The
// returned reference points at `result`, which a later call may rewrite, so copy what must stay
// fixed.
const AbTestNextEvolution& ABTestManager::ABTestNextEvolution() {
    // Until this player's tests have been drawn, the answer may still change.
    if (result && AbtestController::Instance()->init && result->isUsingMission == *areMissionsForced) return *result;
    result = DataOf<AbTestNextEvolution>(ABName::AB_NEXT_EVOLUTION);
    const auto second = DataOf<AbTestNextEvolution>(ABName::AB_NEXT_EVOLUTION_2);
    const auto shards = DataOf<AbTestNextEvolution>(ABName::AB_NEXT_EVOLUTION_SONGSHARD_REVAMP);
    // Either test can switch these four on, and neither can switch off what the other has on.
    result->isUsingMultiplier |= second.isUsingMultiplier;
    result->isUsingLeaderboard |= second.isUsingLeaderboard;
    result->isUsingResultScreen |= second.isUsingResultScreen;
    result->isUsingReviveScreen |= second.isUsingReviveScreen;
    // These three ignore what the tests' data says.
    result->isUsingMission = *areMissionsForced;
    result->isUsingBooster = true;
    result->isUsingTournament = false;
    // The shard settings come from the revamp test alone, even where AB_NEXT_EVOLUTION has its
    // own.
    result->isUsingSongShard = shards.isUsingSongShard;
    result->shardClaimPerRank = shards.shardClaimPerRank;
    result->unlockShard = shards.unlockShard;
    result->dailyShard = shards.dailyShard;
    result->maxSongResult = shards.maxSongResult;
    return *result;
}

const ABCosmeticShop& ABTestManager::CosmeticShop() {
    if (!_cosmeticShop) {
        _cosmeticShop = DataOf<ABCosmeticShop>(ABName::AB_COSMETIC_SHOP);
        // Set after the data is read, so that membership decides: data with `enable` true still
        // gives false outside the test. The record is then kept, so call this once the player's
        // tests have been drawn.
        _cosmeticShop->enable = AbtestController::IsIn(ABName::AB_COSMETIC_SHOP);
    }
    return *_cosmeticShop;
}

ABPerfectLineOptimization ABTestManager::abPerfectLineOptimization() const {
    return DataOf<ABPerfectLineOptimization>(ABName::AB_PERFECT_LINE_OPTIMIZATION2);
}

std::string ABTestManager::ABTutorialSongConfigUrl() const {
    return AbtestController::Instance()->GetDataOptionAb(ABName::AB_NEW_TUTORIAL_SONG);
}

int ABTestManager::ABPerfectLineOptimization3() const { return Option(ABName::AB_PERFECT_LINE_OPTIMIZATION3); }
bool ABTestManager::IsABPerfectLineOptimization() const {
    return AbtestController::IsIn(ABName::AB_PERFECT_LINE_OPTIMIZATION2);
}
int ABTestManager::ABATTConsentPopupOption() const { return Option(ABName::AB_ATT_CONSENT_POPUP); }
int ABTestManager::AbLYKRecommend() const { return Option(ABName::AB_LYK_RECOMMEND); }
bool ABTestManager::IsOnboardingEnabled() const { return AbtestController::IsIn(ABName::AB_ONBOARDING); }
bool ABTestManager::IsABISAdsRewardSong4Enabled() const {
    return AbtestController::IsIn(ABName::AB_INTERSTITIAL_ADS_REWARD_SONG4);
}

// Data that can't be read as a number counts as 0.
int ABTestManager::ABTestNoISNumMeStart() const {
    return ParseInt(AbtestController::Instance()->GetDataOptionAb(ABName::AB_NO_AD_NUM_ME_START)).value_or(0);
}

int ABTestManager::GetABGamePlaySmooth() const { return Settings::GetInt(GameConst::CACHE_AB_TEST_GAMEPLAY); }

void ABTestManager::GMSetShop(int op) {
    currShopOption = 1;
    Settings::SetInt("SEP1_AB_SHOP", op);
    Settings::Flush();
    app::LogV2::Log(app::LogV2Type::AB_TEST, "shop changed. play song for change UI");
}

// ABThemes reads this key, but keeps a saved option only if it is 2 or 3 and the settings don't
// fix a theme.
void ABTestManager::GMsetThemes(int op) {
    Settings::SetInt("AB_TEST_THEMES", op);
    Settings::Flush();
    app::LogV2::Log(app::LogV2Type::AB_TEST, "change themes. restart game");
}

// Nothing is saved, so each call may answer differently; a caller that needs one stable option
// must keep it. The first weight of 100 or more wins without a draw.
int ABTestManager::ABTestingOnboardingVideo() const {
    const auto& weights = ConfigManager::Instance()->configs->listPercenABTestVideoOnboarding;
    const auto certain = std::ranges::find_if(weights, [](float weight) { return weight >= 100; });
    if (certain != weights.end()) return static_cast<int>(certain - weights.begin());
    // Weights count relative to their sum, which needn't be 100. With {20, 30}, a draw of 35
    // leaves 15 after the first and -15 after the second, which gives index 1.
    float left = Random::Float(0, std::accumulate(weights.begin(), weights.end(), 0.0f));
    for (std::size_t i = 0; i < weights.size(); ++i)
        if ((left -= weights[i]) < 0) return static_cast<int>(i);
    // Reached with an empty list, or when no weight takes the draw below zero.
    return 0;
}

}  // namespace config
