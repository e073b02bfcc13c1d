// Hears the attribution service. Conversion data tell the event gateway where the installation came from, and are
// logged once as an event; links that open the game are only written to the service's debug log.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Component.h"

namespace analytics {

class AppsFlyerCallback : public Component {
public:
    static constexpr const char* PREF_NEW_USER_INSTALLATION = "PREF_NEW_USER_INSTALLATION";
    static constexpr const char* DIC_AF_STATUS = "af_status";
    static constexpr const char* DIC_INSTALL_TIME = "install_time";
    static constexpr const char* DIC_AF_MESSAGE = "af_message";

    void onConversionDataSuccess(std::string conversionData);
    void onConversionDataFail(std::string error);
    void onAppOpenAttribution(std::string attributionData);
    void onAppOpenAttributionFailure(std::string error);

    void OnCreate() override;
    static void Describe(TypeBuilder<AppsFlyerCallback>& t);

private:
    static void SetInstallSource(const Json& data);
    static void LogNewUserInstallation(const Json& data);
    static void ProcessDeferedDeeplink();
};

}  // namespace analytics
