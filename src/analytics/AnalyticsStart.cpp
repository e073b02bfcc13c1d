// The start of the services behind the facade: attribution, once the player has consented where that is required, our
// own collector, and the second tracker.
#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "analytics/collector/CorAnalyticsManager.h"
#include "analytics/consent/CMPWrapper.h"
#include "analytics/diagnostics/SDKLogger.h"
#include "analytics/events/GameState.h"
#include "analytics/sinks/AppsFlyerCallback.h"
#include "analytics/sinks/SecondTracker.h"
#include "app/Deployment.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/device/Attribution.h"
#include "engine/device/Consent.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataModel.h"

namespace analytics {

namespace {

// Missing settings count as off, so the collector stays off when the configuration has not been
// loaded.
bool IsCollectorOn() {
    const auto settings = config::ConfigManager::Instance()->configs;
    return settings && settings->ENABLE_CORANALYTIC;
}

// The profile is read after the wait, not before it, so that it has had time to load. If there is
// none even then, country and level are sent as empty texts.
Routine SendProfileUserCorAnalytic() {
    co_await RealSeconds(8);
    const auto profile = LoadedProfile();
    CorAnalytics::CorAnalyticsManager::SendProfile(
        CorAnalytics::UserProfile("", {{"facebook_id", ""},
                                       {"country", profile ? profile->country : ""},
                                       {"level", profile ? ToText(profile->Level()) : ""}}));
}

}  // namespace

// Attribution comes first and is awaited, so a wait for consent also holds back the collector and
// the device event. The install id is read only after that start has finished.
Task<> AnalyticsHelper::Initialize() {
    if (const auto remote = config::ConfigManager::Instance()->configsFrb; remote && remote->ENABLE_APPFLYER) {
        co_await InitAppsFlyer();
        MyFireBaseAnalytic::SegmentProperties(MyFireBaseAnalytic::SEGMENT_USER_APPSFLYER_ID,
                                              Attribution::Current().InstallId());
    }
    CorAnalytics::CorAnalyticsManager::Instance()->Enabled = IsCollectorOn();
    initCorAnalytic();
    // A list alternates keys and values, so each new entry needs both, and a key must not be
    // repeated.
    LogNormalAnalyticMultipleKeyValue("event_device_system_info",
                                      List{"cpu_count", Device().processorCount, "cpu_frequency", Device().processorMhz,
                                           "ram", Device().memoryMegabytes});
}

// Needs the remote configuration to be there, as it is read without a check; Initialize tests it
// before calling.
Task<> AnalyticsHelper::InitAppsFlyer() {
    const auto defaults = config::ConfigManager::Instance()->configsFrb->defaultConfig;
    auto key = defaults->APPSFLYER_DEV_KEY_ANDROID;
    auto appId = defaults->APPSFLYER_PACKAGE_NAME;
    if (const auto info = app::Singleton::GameConfigManager()->GameInfo()) {
        // The key and the app id are replaced independently. If the game's info has only an app
        // id, it is used together with the default key.
        if (!info->AppsFlyerDevKey().empty()) key = info->AppsFlyerDevKey();
        if (!info->AppsFlyerAppId().empty()) appId = info->AppsFlyerAppId();
    }
    constexpr auto Listener = "AppsFlyerGO";
    // Reuses an object of this name if the scene has one, and adds the callback only if it is
    // missing, so a second run makes no duplicate.
    const auto found = Scenes::Find(Listener);
    (found ? found : SceneObject::Make(Listener))->GetOrAddComponent<AppsFlyerCallback>();

    Attribution::Current().Initialize(key, appId);
    Attribution::Current().CollectConsentText(true);
    // Only the status Required waits for the form; with any other the service starts right away.
    // The start has to stay below this wait, or it would run before the player has answered.
    if (Consent::Current().Status() == ConsentStatus::Required) {
        CMPWrapper::TryLoadConsentForm();
        co_await Until(CMPWrapper::ConsentCheckPassed);
    }
    auto& service = Attribution::Current();
    service.Start();
    service.StartAdRevenue();
    SDKLogger::Report("AppsFlyer", {"Version: " + service.Version(), "status: success"});
    // Set last, because the facade sends attribution events only once this flag is true.
    userAppsFlyer = true;
}

// Does nothing while the collector is off, which leaves corAnalyticInit untouched.
void AnalyticsHelper::initCorAnalytic() {
    if (!IsCollectorOn()) return;
    CorAnalytics::CorAnalyticsManager::Instance()->Set(app::ServiceAddress("collector", ""),
                                                       app::PackagedKey("collectorAppKey"), 60, 10, 1024, 5);
    // Runs on its own and is not awaited, so the eight seconds do not delay the start.
    SharedRunner().RunRoutine(SendProfileUserCorAnalytic());
    corAnalyticInit = true;
}

// Creates the tracker only if the settings are loaded and switch it on.
void AnalyticsHelper::InitializeTapStream() {
    const auto settings = config::ConfigManager::Instance()->configs;
    if (settings && settings->enableTapStream)
        SecondTracker::Current().Create(settings->tapStreamAccountName, settings->tapStreamSDKSecret);
}

// Hands over the bare name; this path adds neither parameters nor the identity.
void AnalyticsHelper::FireTapStreamEvent(Text name) { SecondTracker::Current().FireEvent(name); }

}  // namespace analytics
