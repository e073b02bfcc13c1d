/*
 * Names the fields through which the settings for reviving after a lost run are read and written.
 * Each record starts from the defaults in its header, and a text replaces just the values that it
 * names. A new member needs an entry here, or texts cannot set it.
 */
#include "config/remote/ReviveConfig.h"

namespace config {

void HighValueUserConfig::Describe(TypeBuilder<HighValueUserConfig>& t) {
    t.Fields<&HighValueUserConfig::isActive, &HighValueUserConfig::minDiamond>();
}

void RevivePackageConfig::Describe(TypeBuilder<RevivePackageConfig>& t) {
    t.Fields<&RevivePackageConfig::type, &RevivePackageConfig::song_fail_count, &RevivePackageConfig::revive_count,
             &RevivePackageConfig::for_revive_user>();
}

void ReviveTutorialConfig::Describe(TypeBuilder<ReviveTutorialConfig>& t) {
    t.Fields<&ReviveTutorialConfig::enable, &ReviveTutorialConfig::freeReviveAmount>();
}

void RestartReviveConfig::Describe(TypeBuilder<RestartReviveConfig>& t) {
    t.Fields<&RestartReviveConfig::enable, &RestartReviveConfig::revive_count_per_song_start>();
}

void ReviveUIConfig::Describe(TypeBuilder<ReviveUIConfig>& t) {
    t.Fields<&ReviveUIConfig::color, &ReviveUIConfig::overlay, &ReviveUIConfig::tap_hint, &ReviveUIConfig::new_ui>();
}

}  // namespace config
