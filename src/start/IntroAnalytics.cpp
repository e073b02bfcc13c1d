/*
 * Keeps the kind and the duration of the logo in the settings until both can be told as one event.
 */
#include "start/IntroAnalytics.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"

namespace app {

void Describe(EnumBuilder<SplashScreenType>& e) {
    using enum SplashScreenType;
    e.Values<Video, Animation, Image, Skip>();
}

void IntroAnalytics::SaveSplashScreenType(SplashScreenType type) { Settings::SetText(splashScreenType, ToText(type)); }

void IntroAnalytics::SaveEndSplashScreenTime(float time) { Settings::SetFloat(duration, time); }

void IntroAnalytics::LogEventSplashScreenInfo() {
    const auto type = Settings::GetText(splashScreenType);
    const float time = Settings::GetFloat(duration, -1);
    // A missing time reads as -1, so it ends here like a zero or a blank type, and nothing is
    // deleted. Once told, both are deleted, and a second call tells nothing.
    if (time <= 0 || Trim(type).empty()) return;
    analytics::AnalyticsHelper::LogAnalyticDic(endSplashScreenEvent, {{splashScreenType, type}, {duration, time}});
    Settings::Delete(splashScreenType);
    Settings::Delete(duration);
}

void IntroAnalytics::Describe(TypeBuilder<IntroAnalytics>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(IntroAnalytics);

}  // namespace app
