/*
 * The settings assets of the game are handed out here, each loaded when first asked for and then
 * kept. If one cannot be loaded, an object with the values of the code takes its place, so a
 * getter has something to return either way. WithCodeDefaults fills the same members beforehand,
 * and the getters then load nothing. The developer mode comes from a file of its own and is
 * remembered in the same way.
 */
#include "config/flags/GameConfigManager.h"

#include "app/LogV2.h"
#include "app/kit/GameInfo.h"
#include "config/flags/ActionPhraseSoundSO.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameInfo.h"
#include "config/flags/PackageAssets.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"

namespace config {

namespace {

// The packaged one, else one with the values of the code.
template <class T, class Default = T>
const Asset<T>& Found(Asset<T>& asset, const std::string& name) {
    // The asset is the manager's own member, passed by reference, so what is stored here serves
    // later calls too.
    if (!asset) asset = Assets::Load<T>(name);
    if (!asset) {
        app::LogV2::LogError("settings/" + name + ".json cannot be read: the game goes on with the values of its code");
        // Keeping the substitute also means that the failed load is neither tried nor logged
        // again.
        asset = Asset<T>(new Default());
    }
    return asset;
}

}  // namespace

GameConfigManager::~GameConfigManager() = default;

Asset<GameConfigManager> GameConfigManager::LoadFromResource() {
    return Assets::Load<GameConfigManager>("GameConfigManager");
}

Asset<GameConfigManager> GameConfigManager::WithCodeDefaults() {
    // All five assets are set, but not _isDevMode, which still comes from buildsetting.json when
    // asked for.
    Asset<GameConfigManager> manager(new GameConfigManager());
    manager->_gameInfo = Asset<config::GameInfo>(new config::GameInfo());
    manager->_featureConfig = Asset<config::FeatureConfig>(new config::FeatureConfig());
    manager->_adSdk = Asset<app::kit::BaseAdSdk>(new NoOpAdSdk());
    manager->_sdkInfo = Asset<config::SDKInfoSO>(new config::SDKInfoSO());
    manager->_actionPhraseSoundSO = Asset<config::ActionPhraseSoundSO>(new config::ActionPhraseSoundSO());
    return manager;
}

const Asset<GameInfo>& GameConfigManager::GameInfo() { return Found(_gameInfo, "GameInfo"); }
const Asset<FeatureConfig>& GameConfigManager::FeatureConfig() { return Found(_featureConfig, "FeatureConfig"); }
const Asset<app::kit::BaseAdSdk>& GameConfigManager::AdSdk() {
    // The substitute is of another type than the asset, so both have to be named.
    return Found<app::kit::BaseAdSdk, NoOpAdSdk>(_adSdk, "AdSdk");
}
// The asset name has no SO at its end, unlike the type.
const Asset<SDKInfoSO>& GameConfigManager::SDKInfoSO() { return Found(_sdkInfo, "SDKInfo"); }
const Asset<ActionPhraseSoundSO>& GameConfigManager::ActionPhraseSoundSO() {
    return Found(_actionPhraseSoundSO, "ActionPhraseSoundSO");
}

bool GameConfigManager::IsDevMode() {
    if (_isDevMode) return *_isDevMode;
    std::string problem;
    const auto file = Files::Read(Files::Packaged("buildsetting.json"));
    const auto settings = ReadJson(file.bytes, &problem);
    if (!file || !settings) {
        app::LogV2::LogError("[GameConfigManager] Reading buildsetting.json failed - error: " + file.message + problem);
    } else if (!(*settings)["isDevMode"].IsBool()) {
        app::LogV2::LogError("[GameConfigManager] Unable to get isDevMode property value from buildsetting.json !!!");
    }
    // A file that cannot be read, or a value that is no bool, counts as false. That answer is kept
    // as well, so the error is logged once for this manager.
    _isDevMode = settings && (*settings)["isDevMode"].Bool();
    return *_isDevMode;
}

void GameConfigManager::Describe(TypeBuilder<GameConfigManager>& t) {
    using G = GameConfigManager;
    t.Base<SettingsAsset>();
    // _isDevMode is left out, so it is not read or written with the record.
    t.Fields<&G::_gameInfo, &G::_featureConfig, &G::_adSdk, &G::_sdkInfo, &G::_actionPhraseSoundSO>();
}
REGISTER_TYPE(GameConfigManager);

}  // namespace config
