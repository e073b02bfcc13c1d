/*
 * Shows the logo while the scene with index 1 loads in the background and is held back. Play shows
 * the picture, notes the time and starts the load; then it waits 1.5 s or, in builds without a
 * logo, skips. Both ways end in HandleEndAnimation, which saves the duration and lets the scene
 * begin.
 */
#include "start/IntroLogo.h"

#include "analytics/ScenePopupTracking.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Time.h"
#include "engine/sound/AudioSource.h"
#include "engine/task/Wait.h"
#include "engine/ui/Image.h"
#include "start/IntroAnalytics.h"

namespace app {

void IntroLogo::OnStart() { RunRoutine(Play()); }

Routine IntroLogo::Play() {
    analytics::ScenePopupTracking::StoreCurrentScene("introscene");
    ShowImage();
    timeStart = Time::Real();
    IntroAnalytics::Instance()->SaveSplashScreenType(SplashScreenType::Image);
    co_await NextFrame();
    asyncMainScene = Scenes::LoadInBackground(Scenes::NameOf(1));
    // Without this the scene could take the logo's place as soon as it is loaded.
    asyncMainScene.SetMayStart(false);
    const auto info = Singleton::GameConfigManager()->GameInfo();
    if (info && info->ShowLogo()) {
        co_await Seconds(1.5);
        HandleEndAnimation();
    } else {
        SkipIntro();
    }
}

void IntroLogo::ShowImage() {
    if (!logo) return;
    const auto shown = Instantiate(logo, Object())->GetComponent<IntroLogoImage>();
    const auto info = Singleton::GameConfigManager()->GameInfo();
    if (info && shown->image) shown->image->sprite = info->ShowLogo() ? info->LogoSprite() : _defaultSplashSprite;
    // The end of the clip only notes the time here; Play is what lets the scene begin.
    shown->SetHandleEndAnimation({this, [this] { timeEnd = Time::Real(); }});
}

void IntroLogo::ShowSplashScreenAnimation() {
    const auto shown = Instantiate("start/animated_logo", Object());
    shown->GetComponent<IntroLogoImage>()->SetHandleEndAnimation({this, [this] {
                                                                      timeEnd = Time::Real();
                                                                      HandleEndAnimation();
                                                                  }});
    shown->GetComponent<AudioSource>()->Play();
}

void IntroLogo::SkipIntro() {
    Log::Info("C_SkipIntro");
    HandleEndAnimation();
}

void IntroLogo::HandleEndAnimation() {
    // While timeEnd is still 0 the result is below zero: a start at 2 s gives -2, which
    // IntroAnalytics does not tell.
    IntroAnalytics::Instance()->SaveEndSplashScreenTime(float(timeEnd - timeStart));
    asyncMainScene.SetMayStart(true);
}

void IntroLogo::OnDestroy() {
    // The helper removes itself once it has started, so it may be gone by now.
    if (const auto helper = Scenes::Find("GamePreinitializer")) Destroy(helper);
}

void IntroLogo::Describe(TypeBuilder<IntroLogo>& t) {
    t.Base<Component>();
    t.Fields<&IntroLogo::logo, &IntroLogo::_defaultSplashSprite>();
    t.Operation<&IntroLogo::SkipIntro>();
}
REGISTER_COMPONENT(IntroLogo);

void IntroLogoImage::Describe(TypeBuilder<IntroLogoImage>& t) {
    t.Base<Component>();
    t.Field<&IntroLogoImage::image>();
    t.Operation<&IntroLogoImage::HandleEndAnimation>();
}
REGISTER_COMPONENT(IntroLogoImage);

}  // namespace app
