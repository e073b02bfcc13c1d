// How long the logo was to be seen at the start. It is noted before analytics run, and told once they do.
#pragma once
#include "app/Singletons.h"

namespace app {

enum class SplashScreenType : int { Video = 0, Animation = 1, Image = 2, Skip = 3 };
void Describe(EnumBuilder<SplashScreenType>& e);

class IntroAnalytics : public MonoSingleton<IntroAnalytics> {
public:
    static constexpr const char* endSplashScreenEvent = "splashscreen_end";
    static constexpr const char* splashScreenType = "splashscreen_type";
    static constexpr const char* duration = "splashscreen_duration";

    void SaveSplashScreenType(SplashScreenType type);
    void SaveEndSplashScreenTime(float time);  // seconds; below 0 when the logo was cut short
    void LogEventSplashScreenInfo();

    static void Describe(TypeBuilder<IntroAnalytics>& t);
};

}  // namespace app
