// Which events the attribution service receives. The project's scope gets the list from AnalyticInstaller, and
// AnalyticsHelper asks it before each event that it would send there.
#pragma once
#include "analytics/Room.h"
#include "app/scopes/Installers.h"

namespace analytics {

// The key under which a service's filter is registered.
enum class AnalyticConfigTag : int { AppsFlyer = 0, Firebase = 1 };

class IAnalyticConfig {
public:
    virtual ~IAnalyticConfig() = default;
    virtual bool IsEventValid(const std::string& eventName) const = 0;
};

class AppsFlyerAnalyticConfig : public SettingsAsset, public IAnalyticConfig {
public:
    AppsFlyerAnalyticConfig();

    bool IsEventValid(const std::string& eventName) const override { return IsInWhiteList(eventName); }
    bool IsInWhiteList(const std::string& eventName) const;  // letter for letter
    static void Describe(TypeBuilder<AppsFlyerAnalyticConfig>& t);

private:
    std::vector<std::string> _eventWhiteList;
};

class AnalyticInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<AnalyticInstaller>& t);

private:
    Asset<AppsFlyerAnalyticConfig> _appsFlyerAnalyticConfig;
};

}  // namespace analytics
