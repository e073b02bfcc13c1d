// The root of what this build is packaged with: game information, feature flags, the package for videos, sounds of the
// play. Parts that its file leaves out are found by their own names when they are first asked for, since some bring
// pictures and music; what is nowhere has the values of the code.
#pragma once
#include "config/Room.h"
#include "engine/scene/Assets.h"

namespace app::kit {
class BaseAdSdk;
}

namespace config {

class ActionPhraseSoundSO;
class FeatureConfig;
class GameInfo;
class SDKInfoSO;

class GameConfigManager : public SettingsAsset {
public:
    ~GameConfigManager() override;

    static Asset<GameConfigManager> LoadFromResource();
    static Asset<GameConfigManager> WithCodeDefaults();  // whatever this build is packaged with

    const Asset<config::GameInfo>& GameInfo();
    const Asset<config::FeatureConfig>& FeatureConfig();
    const Asset<app::kit::BaseAdSdk>& AdSdk();
    const Asset<config::SDKInfoSO>& SDKInfoSO();
    const Asset<config::ActionPhraseSoundSO>& ActionPhraseSoundSO();

    bool IsDevMode();  // as "buildsetting" says
    void SetIsDevMode(bool isDevMode) { _isDevMode = isDevMode; }

    static void Describe(TypeBuilder<GameConfigManager>& t);

private:
    Asset<config::GameInfo> _gameInfo;
    Asset<config::FeatureConfig> _featureConfig;
    Asset<app::kit::BaseAdSdk> _adSdk;
    Asset<config::SDKInfoSO> _sdkInfo;
    Asset<config::ActionPhraseSoundSO> _actionPhraseSoundSO;
    std::optional<bool> _isDevMode;
};

}  // namespace config
