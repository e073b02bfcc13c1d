// What every game built on this kit is packaged with. The game's own record extends it.
#pragma once
#include "app/Room.h"
#include "engine/scene/Assets.h"

namespace app::kit {

class GameInfo : public SettingsAsset {
public:
    const std::string& BundleId() const { return _bundleId; }
    const std::string& ProductName() const { return _productName; }
    const std::string& Version() const { return _version; }
    int BuildNumber() const { return _buildNumber; }

    static void Describe(TypeBuilder<GameInfo>& t);

protected:
    std::string _bundleId;
    std::string _productName;
    std::string _version;
    int _buildNumber = 0;
};

// A package for rewarded videos that a build can contain.
class BaseAdSdk : public SettingsAsset {
public:
    virtual std::string PrefabName() const = 0;  // template with its provider; "" for none
    virtual std::vector<std::string> ScriptingDefineSymbols() const = 0;
    virtual void Install() = 0;
    virtual void Uninstall() = 0;
    static void Describe(TypeBuilder<BaseAdSdk>& t);
};

}  // namespace app::kit
