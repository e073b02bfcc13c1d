/*
 * Builds the one description of all feature flags by passing a single builder through the group
 * functions, each of which adds its own flags.
 */
#include "config/flags/FeatureConfig.h"

#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FlagLists.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/ReportFlags.h"
#include "config/flags/TileFlags.h"

namespace config {

// Defined here, not in the header, because the records are only forward-declared there and are
// complete here.
FeatureConfig::FeatureConfig() = default;
FeatureConfig::~FeatureConfig() = default;

void FeatureConfig::Describe(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    t.Base<SettingsAsset>();
    DescribeEffectFlags(t);
    DescribeEventFlags(t);
    DescribeMenuFlags(t);
    DescribeReportFlags(t);
    DescribeTileFlags(t);
    // These flags hold EmptyFeatureConfig: they are only on or off.
    t.Fields<&F::DefaultTextEffect, &F::FreeSongTutorial, &F::SimpleTapEffect, &F::BattleMode, &F::LevelUpUI,
             &F::WaitForSongListOTA, &F::RewardAdPopupVFX, &F::NewDefaultTheme, &F::SnapPerfectZone,
             &F::DynamicMoodchangeSound, &F::SwitchBackgroundAnim>();
}
REGISTER_TYPE(FeatureConfig);

}  // namespace config
