/*
 * Subscribes to the attribution service when the component is created and handles its four kinds
 * of message. Each handler first writes the raw text to the debug log. Conversion data are then
 * parsed once and passed to two steps, the install source and the installation event, and a
 * setting remembers that the event has been logged.
 */
#include "analytics/sinks/AppsFlyerCallback.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/gateway/EventGateway.h"
#include "app/LogV2.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"
#include "engine/scene/Scenes.h"

namespace analytics {

namespace {
// A null entry becomes an empty text, so the event still goes out with its other details.
std::string EntryText(const Json& data, std::string_view key) { return data[key].IsNull() ? "" : data[key].ToText(); }
}  // namespace

void AppsFlyerCallback::OnCreate() {
    // The service may report after the first scene has gone, so the listener has to outlive it.
    Scenes::KeepAcrossScenes(Object());
    auto& service = Attribution::Current();
    service.OnConversionData.Add(this, &AppsFlyerCallback::onConversionDataSuccess);
    service.OnConversionFailure.Add(this, &AppsFlyerCallback::onConversionDataFail);
    service.OnOpenedByLink.Add(this, &AppsFlyerCallback::onAppOpenAttribution);
    service.OnOpenedByLinkFailure.Add(this, &AppsFlyerCallback::onAppOpenAttributionFailure);
}

void AppsFlyerCallback::onConversionDataSuccess(std::string conversionData) {
    Attribution::Current().WriteDebugLine("didReceiveConversionData", conversionData);
    const auto data = ReadJson(conversionData);
    if (!data || !data->IsObject()) return;
    SetInstallSource(*data);
    LogNewUserInstallation(*data);
}

void AppsFlyerCallback::SetInstallSource(const Json& data) {
    // Without a status entry the gateway is told nothing and keeps what it has.
    if (const auto gateway = *EventGateway::Instance; gateway && data.Has(DIC_AF_STATUS))
        gateway->SetInstallSource(EntryText(data, DIC_AF_STATUS));
}

void AppsFlyerCallback::LogNewUserInstallation(const Json& data) {
    if (Settings::GetInt(PREF_NEW_USER_INSTALLATION) != 0) return;
    AnalyticsHelper::LogNewUserInstallation(Attribution::Current().InstallId(), EntryText(data, DIC_AF_STATUS),
                                            EntryText(data, DIC_INSTALL_TIME), EntryText(data, DIC_AF_MESSAGE));
    // The mark is set after logging and flushed at once: if the game dies in between, the event is
    // logged twice rather than never.
    Settings::SetInt(PREF_NEW_USER_INSTALLATION, 1);
    Settings::Flush();
}

void AppsFlyerCallback::onConversionDataFail(std::string error) {
    Attribution::Current().WriteDebugLine("didReceiveConversionDataWithError", error);
}

void AppsFlyerCallback::onAppOpenAttribution(std::string attributionData) {
    Attribution::Current().WriteDebugLine("onAppOpenAttribution", attributionData);
    if (!attributionData.empty()) ProcessDeferedDeeplink();
}

void AppsFlyerCallback::onAppOpenAttributionFailure(std::string error) {
    Attribution::Current().WriteDebugLine("onAppOpenAttributionFailure", error);
}

void AppsFlyerCallback::ProcessDeferedDeeplink() { app::LogV2::Log("AppsFlyer new user "); }

void AppsFlyerCallback::Describe(TypeBuilder<AppsFlyerCallback>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AppsFlyerCallback);

}  // namespace analytics
