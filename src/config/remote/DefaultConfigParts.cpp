#include "config/remote/DefaultConfigParts.h"

#include "config/GameConst.h"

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
    return enable.GetValueGreaterEqualTo(GameConst::VERSION) && localCrown >= crown;
}

}  // namespace config
