// Which package for rewarded videos a build has, and the versions of the services that it was built with.
#pragma once
#include "app/kit/GameInfo.h"
#include "config/Room.h"

namespace config {

// Packages are chosen when the game is built; at run time only the name of their template counts.
class PackagedAdSdk : public app::kit::BaseAdSdk {
public:
    std::string PrefabName() const override { return _prefabName; }
    std::vector<std::string> ScriptingDefineSymbols() const override { return _scriptingDefineSymbols; }
    void Install() override {}
    void Uninstall() override {}
    static void Describe(TypeBuilder<PackagedAdSdk>& t);

protected:
    std::string _prefabName;
    std::vector<std::string> _scriptingDefineSymbols;
};

class IronSourceAdSdk : public PackagedAdSdk {
public:
    IronSourceAdSdk() { _scriptingDefineSymbols = {"ADS_IRON_SOURCE"}; }
};
class MaxAdSdk : public PackagedAdSdk {};
class NoOpAdSdk : public PackagedAdSdk {
public:
    std::string PrefabName() const override { return ""; }
};

// What an edition of the game brings beside the features of all.
class GameCustomFeatureConfig : public SettingsAsset {
public:
    Dictionary<std::string, Asset<AssetObject>> CustomFeatures;
    static void Describe(TypeBuilder<GameCustomFeatureConfig>& t);
};

class SDKInfoSO : public SettingsAsset {
public:
    std::string AndroidAPI, FirebaseSDKVersion, MaxSDKVersion, IronSourceSDKVersion, AdQualitySDKVersion;
    static void Describe(TypeBuilder<SDKInfoSO>& t);
};

}  // namespace config
