/*
 * Looks up a colour set by name in the remote tile config and keeps a copy of it.
 */
#include "gameplay/tiles/TileColorize.h"

#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"

namespace gameplay {

void TileColorize::Init(std::string_view setName, const Handler<void()>& done) {
    // Once a set is kept, a later call goes straight to the callback, even if it asks for another
    // name.
    if (!configItem) {
        const auto& settings = config::ConfigManager::Instance()->configsFrb->defaultConfig;
        if (!settings || !settings->tileConfig || !settings->tileConfig->enable) return;
        const auto* found = settings->tileConfig->GetConfigItem(setName);
        if (!found || found->colors.empty()) return;
        configItem = *found;
    }
    if (done) done();
}

void TileColorize::Describe(TypeBuilder<TileColorize>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(TileColorize);

}  // namespace gameplay
