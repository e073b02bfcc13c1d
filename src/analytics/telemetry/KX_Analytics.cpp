/*
 * Gathers the fields of a funnel event and posts them without waiting for the result. The
 * advertising id is fetched from the platform on demand and kept in a static, so events sent
 * before it arrives carry an empty one. The getters that depend on configuration or location log
 * an error and give "" when their source is absent, so an event still goes out.
 */
#include "analytics/telemetry/KX_Analytics.h"

#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/device/GeoLocationManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/device/Device.h"
#include "social/identity/PlatformIdentity.h"

namespace analytics {

namespace {

Static<std::string> advertisingid;
Tracked funnelClient;

std::string Lacking(std::string_view what) {
    Log::Error(std::string(what) + " == null");
    return "";
}

}  // namespace

void KX_Analytics::ResultData::Describe(TypeBuilder<ResultData>& t) {
    t.Fields<&ResultData::result_code, &ResultData::detail, &ResultData::event_name>();
}

Static<std::string> KX_Analytics::urlLogEventFN{"https://funnel.invalid/analytics/logEventFN"};

void KX_Analytics::LogEventFunnel(const std::string& name) {
    // The empty callback means the answer is only logged. Any platform other than "Android" is
    // sent as "ios".
    IESendRequested<ResultData>(urlLogEventFN,
                                {{"event_name", name},
                                 {"version", config::GameConst::VERSION},
                                 {"advertising_id", GetAdvertisingID()},
                                 {"device_id", GetDeviceID()},
                                 {"appsflyer_id", GetAppsflyerID()},
                                 {"platform", Device().platform == "Android" ? "android" : "ios"}},
                                {});
}

std::string KX_Analytics::GetAdvertisingID() {
    const std::string known = advertisingid;
    if (!known.empty()) return known;
    const auto take = [](const std::string& id) {
        if (id.empty()) Log::Error("Problem when getting adsId");
        // Only a real id is kept; after an empty answer the next call asks again.
        if (!id.empty()) advertisingid = id;
    };
    // A request that fails to start is logged just like an empty answer.
    if (!Guarded([&] { social::AdvertisingIdFetcher::Current().RequestAdvertisingId({&funnelClient, take}); }))
        take("");
    // Even an answer that came during the request is returned only from the next call on.
    return "";
}

std::string KX_Analytics::GetDeviceID() { return Device().id; }

std::string KX_Analytics::GetAppsflyerID() {
    // Checked first, so that asking for an id does not go through Instance() while there is no
    // valid manager.
    if (!config::ConfigManager::IsInstanceValid()) return Lacking("ConfigManager.Instance");
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    if (!remote) return Lacking("ConfigManager.Instance.GameConfigsFrb");
    if (!remote->defaultConfig) return Lacking("ConfigManager.Instance.GameConfigsFrb.defaultConfig");
    return remote->defaultConfig->APPSFLYER_PACKAGE_NAME;
}

std::string KX_Analytics::GetCountryCode() {
    const auto place = Scenes::FindFirst<config::GeoLocationManager>();
    return place ? place->GetCountryCode() : Lacking("GeoLocationManager.Instance");
}

}  // namespace analytics
