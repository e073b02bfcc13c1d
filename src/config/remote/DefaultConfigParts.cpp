/*
 * Registers the fields of the small records within DefaultConfig and decides whether the battle
 * ranking is open. That decision combines a version rule with the crowns summed over the player's
 * songs. The sum stays in localCrown, which is not registered as a field.
 */
#include "config/remote/DefaultConfigParts.h"

#include "config/GameConst.h"
#include "player/profile/PlayerDataService.h"

namespace config {

void SessionInfo::Describe(TypeBuilder<SessionInfo>& t) { t.Field<&SessionInfo::revive_times>(); }

void Continue2ButtonConfig::Describe(TypeBuilder<Continue2ButtonConfig>& t) {
    t.Fields<&Continue2ButtonConfig::enable, &Continue2ButtonConfig::session_each_day,
             &Continue2ButtonConfig::all_time>();
}

void IDFAConfig::Describe(TypeBuilder<IDFAConfig>& t) {
    t.Fields<&IDFAConfig::enable, &IDFAConfig::idfaPopupShowTimes, &IDFAConfig::rewardSongToShowPopup,
             &IDFAConfig::notAllowTrackingSongUrl>();
}

void BattleRankingConfig::Describe(TypeBuilder<BattleRankingConfig>& t) {
    t.Fields<&BattleRankingConfig::enable, &BattleRankingConfig::crown>();
}

bool BattleRankingConfig::IsEnable() {
    // The instance check must come first, since the loop below calls Instance().
    if (!player::PlayerDataService::IsInstanceValid() || !enable.GetValueGreaterEqualTo(GameConst::VERSION))
        return false;
    if (localCrown == 0)
        for (const auto& song : player::PlayerDataService::Instance()->GetPlayerData()->PlayerSongs()) {
            if (song) localCrown += std::max(song->crown, 0);
            // Stops early: with crown 5 and songs of 2, 3 and 4, it ends at 5.
            if (localCrown >= crown) break;
        }
    return localCrown >= crown;
}

}  // namespace config
