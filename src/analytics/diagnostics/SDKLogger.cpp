/*
 * Turns a report about a service into one log entry. ShowLog looks the name up among the services
 * with a packaged version, ShowSDKLog sets the lines out as text, and WriteSoon holds the text
 * back until the log is ready.
 */
#include "analytics/diagnostics/SDKLogger.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/PackageAssets.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace analytics {

void SDKLogger::Report(const std::string& sdkName, const Lines& description) {
    if (const auto logger = *app::Singleton::SDKLogger) logger->ShowLog(sdkName, description);
}

void SDKLogger::OnStart() { ShowLog("AndroidAPI", {"Version: " + SDKInfoSO()->AndroidAPI}); }

void SDKLogger::ShowLog(const std::string& sdkName, const Lines& description) {
    using Info = config::SDKInfoSO;
    // Aliases lead to one name: "IronSource" with "status: success" is shown as IronSourceSDK, its
    // version line first and the status second. The member pointer picks the version from the
    // asset at each call.
    static const struct {
        Lines names;  // the first is shown
        std::string Info::* version;
    } known[] = {
        {{"FirebaseSDK", "Firebase"}, &Info::FirebaseSDKVersion},
        {{"MaxSDK"}, &Info::MaxSDKVersion},
        {{"IronSourceSDK", "IronSource"}, &Info::IronSourceSDKVersion},
        {{"AdQuality", "AdQualitySDK", "Ad Quality", "Ad Quality SDK"}, &Info::AdQualitySDKVersion},
    };
    for (const auto& [names, version] : known)
        if (std::ranges::count(names, sdkName))
            return ShowSDKLog(names.front(), Join2StringArray({"Version: " + (*SDKInfoSO()).*version}, description));
    ShowSDKLog(sdkName, description);
}

void SDKLogger::ShowLog(const std::string& message) { RunRoutine(WriteSoon(message)); }

void SDKLogger::ShowSDKLog(const std::string& sdkName, const Lines& description) {
    Lines quoted;
    // Written as JSON, a line with quotes or line breaks in it still takes up one line.
    for (const auto& line : description) quoted.push_back("  " + Json(line).Write());
    ShowLog("SDK Init: " + sdkName + " - " + (quoted.empty() ? "[]" : Join(quoted, ",\n")));
}

SDKLogger::Lines SDKLogger::Join2StringArray(Lines arrayJoin, const Lines& arrayWantToJoin) {
    arrayJoin.insert(arrayJoin.end(), arrayWantToJoin.begin(), arrayWantToJoin.end());
    return arrayJoin;
}

Asset<config::SDKInfoSO> SDKLogger::SDKInfoSO() { return app::Singleton::GameConfigManager()->SDKInfoSO(); }

// The text is taken by value because the routine outlives the caller's string.
Routine SDKLogger::WriteSoon(std::string line) {
    while (!app::LogV2::IsInited()) co_await NextFrame();
    co_await NextFrame();
    Log::Info(line);
}

void SDKLogger::Describe(TypeBuilder<SDKLogger>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(SDKLogger);

}  // namespace analytics
