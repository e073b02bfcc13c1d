/*
 * Loads the versions of the build and then the default remote values, marks each as loaded in the
 * settings once its load has returned, and removes its own object, which writes the settings out
 * as it goes.
 */
#include "start/GamePreinitializer.h"

#include "config/FireBaseConfigManager.h"
#include "config/GameSettingInitial.h"
#include "engine/data/Settings.h"

namespace app {

using config::GameSettingInitial;

void GamePreinitializer::OnStart() {
    GameSettingInitial::Instance()->LoadLocalGameVersions();
    Settings::SetInt(GameSettingInitial::isLoadLocalGameVersions, 1);
    config::FireBaseConfigManager::Instance()->InitDefaultData();
    Settings::SetInt(GameSettingInitial::isLoadDefaultFirebaseConfig, 1);
    Destroy(Object());
}

void GamePreinitializer::OnDestroy() { Settings::Flush(); }

void GamePreinitializer::Describe(TypeBuilder<GamePreinitializer>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(GamePreinitializer);

}  // namespace app
