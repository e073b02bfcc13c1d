/*
 * Adds the packaging fields to what SettingsAsset describes, while the ad package record adds no
 * fields of its own.
 */
#include "app/kit/GameInfo.h"

namespace app::kit {

void GameInfo::Describe(TypeBuilder<GameInfo>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&GameInfo::_bundleId, &GameInfo::_productName, &GameInfo::_version, &GameInfo::_buildNumber>();
}

void BaseAdSdk::Describe(TypeBuilder<BaseAdSdk>& t) { t.Base<SettingsAsset>(); }

}  // namespace app::kit
