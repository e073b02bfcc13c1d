#include "app/registry/Singleton.h"

#include "app/registry/OffloadFeaturesManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"

namespace app {

namespace {
Static<Asset<config::GameConfigManager>> registered;
}

Asset<config::GameConfigManager> Singleton::GameConfigManager() {
    if (!*registered) SetGameConfigManager(config::GameConfigManager::LoadFromResource());
    return *registered;
}

void Singleton::SetGameConfigManager(const Asset<config::GameConfigManager>& manager) {
    registered = manager ? manager : Asset<config::GameConfigManager>(new config::GameConfigManager());
    (*registered)->Init();
}

Asset<config::FeatureConfig> Singleton::FeatureConfig() { return GameConfigManager()->FeatureConfig(); }

void Singleton::Instantiate() {
    if (const auto object = engine::Instantiate("Singleton")) Scenes::KeepAcrossScenes(object);
}

void Singleton::Init() {
    SetGameConfigManager(_gameConfigManager ? _gameConfigManager : config::GameConfigManager::LoadFromResource());
    OffloadFeaturesManager = Object()->GetInChildren<app::OffloadFeaturesManager>();
}

void Singleton::Describe(TypeBuilder<Singleton>& t) {
    t.Base<Component>();
    t.Field<&Singleton::_gameConfigManager>();
}
REGISTER_COMPONENT(Singleton);

}  // namespace app
