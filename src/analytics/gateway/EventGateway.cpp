/*
 * Keeps one gateway across scenes and supplies the facts that its records need: dates,
 * microseconds, and descriptions of app and device. The first component created becomes Instance,
 * and its start marks it ready and tells the listeners. The descriptions are built at the first
 * request and then returned from the members, so later changes of their sources don't show.
 */
#include "analytics/gateway/EventGateway.h"

#include "app/Deployment.h"
#include "app/sdk/ICorPassport.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"

namespace analytics {

void EventGateway::OnCreate() {
    // A later gateway removes its own object and leaves Instance pointing to the first.
    if (*Instance) return Destroy(Object());
    Instance = Ref(this);
    Scenes::KeepAcrossScenes(Object());
}

void EventGateway::OnStart() {
    // Set before the event, so a listener that asks IsInitialized gets true.
    isInitialized = true;
    OnInitComplete.Raise("");
}

std::string EventGateway::ChangeDateFormat(DateTime date) {
    // D2 pads to two digits: 5 January 2026 gives 20260105.
    return Format("{0}{1:D2}{2:D2}", date.Year(), date.Month(), date.Day());
}

// A tick is 100 ns, so ten make a microsecond.
std::int64_t EventGateway::Microseconds() { return (DateTime::UtcNow() - DateTime::FromUnixMs(0)).ticks / 10; }

std::string EventGateway::AnalyticsAppId() { return app::PackagedKey("analyticsAppId"); }

const std::string& EventGateway::Platform() {
    const auto& platform = Device().platform;
    if (_platform.empty()) _platform = platform == "Android" || platform == "iOS" ? platform : "Desktop";
    return _platform;
}

const EventGateway::Parameters& EventGateway::DeviceInfo() {
    if (!_deviceInfo.IsEmpty()) return _deviceInfo;
    const auto passport = app::CorSDK::GetService<app::ICorPassport>();
    return _deviceInfo = {{"mobile_model_name", Device().model},
                          {"mobile_os_hardware_model", Device().processor},
                          {"operating_system", Platform()},
                          {"operating_system_version", Device().system},
                          {"advertising_id", passport ? Value(passport->ADVERTISING_ID()) : Value()},
                          {"language", passport ? Value(passport->LANGUAGE()) : Value()},
                          {"is_limited_ad_tracking", passport ? Value(!passport->IS_TRACKING_ENABLED()) : Value()},
                          {"time_zone_offset_seconds", int(DateTime::Now().UtcOffset().TotalSeconds())}};
}

const EventGateway::Parameters& EventGateway::AppInfo() {
    if (!_appInfo.IsEmpty()) return _appInfo;
    return _appInfo = {{"id", Device().appId},
                       {"firebase_app_id", AnalyticsAppId()},
                       {"install_source", ""},
                       {"version", Device().appVersion}};
}

void EventGateway::SetInstallSource(const std::string& installSource) {
    // Builds the map first; a lone install_source would make it non-empty, and AppInfo would then
    // return it without id and version.
    AppInfo();
    _appInfo.Set("install_source", installSource);
}

void EventGateway::Describe(TypeBuilder<EventGateway>& t) {
    t.Base<Component>();
    t.Field<&EventGateway::configuration>();
}
REGISTER_COMPONENT(EventGateway);

}  // namespace analytics
