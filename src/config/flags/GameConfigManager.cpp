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

// True when it was not there before.
template <class T>
bool Fill(Asset<T>& asset, const std::string& name) {
    if (asset) return false;
    asset = Assets::Load<T>(name);
    if constexpr (!std::is_abstract_v<T>)
        if (!asset) asset = Asset<T>(new T());
    return true;
}

}  // namespace

GameConfigManager::~GameConfigManager() = default;

Asset<GameConfigManager> GameConfigManager::LoadFromResource() {
    return Assets::Load<GameConfigManager>("GameConfigManager");
}

bool GameConfigManager::ValidateProjectConfig() {
    bool filled = Fill(_gameInfo, "GameInfo");
    filled |= Fill(_featureConfig, "FeatureConfig");
    filled |= Fill(_adSdk, "AdSdk");
    filled |= Fill(_sdkInfo, "SDKInfo");
    filled |= Fill(_actionPhraseSoundSO, "ActionPhraseSoundSO");
    if (!_adSdk) _adSdk = Asset<app::kit::BaseAdSdk>(new NoOpAdSdk());
    return filled;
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
    _isDevMode = settings && (*settings)["isDevMode"].Bool();
    return *_isDevMode;
}

void GameConfigManager::Describe(TypeBuilder<GameConfigManager>& t) {
    using G = GameConfigManager;
    t.Base<SettingsAsset>();
    t.Fields<&G::_gameInfo, &G::_featureConfig, &G::_adSdk, &G::_sdkInfo, &G::_actionPhraseSoundSO>();
}
REGISTER_TYPE(GameConfigManager);

}  // namespace config
