/*
 * Decides which events may go to the attribution service by an exact search in a list of names,
 * and puts the asset that holds the list into the container. The constructor fills the default
 * list, and IsEventValid gets its answer from IsInWhiteList. The installer registers the asset as
 * an IAnalyticConfig under the AppsFlyer key.
 */
#include "analytics/filters/AppsFlyerAnalyticConfig.h"

#include "engine/base/Format.h"

namespace analytics {

AppsFlyerAnalyticConfig::AppsFlyerAnalyticConfig()
    : _eventWhiteList{"af_video_reward_ads",
                      "ad_impression",
                      "song_start",
                      "af_ad_revenue",
                      "af_video_reward_ads_seen",
                      "imp_rw",
                      "af_video_reward_inads_click",
                      "song_start_2",
                      "song_start_3",
                      "videoads_show_1",
                      "song_start_4"} {
    // Adds videoads_show_2 to videoads_show_15; with the listed videoads_show_1 that makes 15
    // numbered names, while a plain videoads_show is not among them.
    for (int number = 2; number <= 15; ++number) _eventWhiteList.push_back("videoads_show_" + ToText(number));
}

bool AppsFlyerAnalyticConfig::IsInWhiteList(const std::string& eventName) const {
    return std::ranges::count(_eventWhiteList, eventName) > 0;
}

void AppsFlyerAnalyticConfig::Describe(TypeBuilder<AppsFlyerAnalyticConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&AppsFlyerAnalyticConfig::_eventWhiteList>();
}
REGISTER_TYPE(AppsFlyerAnalyticConfig);

void AnalyticInstaller::Install(ContainerBuilder& builder) {
    ScriptableObjectInstaller::Install(builder);
    builder.RegisterInstance(_appsFlyerAnalyticConfig).As<IAnalyticConfig>().Keyed(AnalyticConfigTag::AppsFlyer);
}

void AnalyticInstaller::Describe(TypeBuilder<AnalyticInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&AnalyticInstaller::_appsFlyerAnalyticConfig>();
}
REGISTER_TYPE(AnalyticInstaller);

}  // namespace analytics
