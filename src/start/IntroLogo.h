// The logo that the program opens with, while the next scene loads behind it.
#pragma once
#include "app/Room.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Routine.h"

namespace engine {
class Image;
}

namespace app {

// On the template of the logo, whose clip calls HandleEndAnimation at its end.
class IntroLogoImage : public Component {
public:
    Ref<Image> image;

    void SetHandleEndAnimation(Callback<> callback) { handleEndAnimationCallBack = std::move(callback); }
    void HandleEndAnimation() { handleEndAnimationCallBack(); }
    static void Describe(TypeBuilder<IntroLogoImage>& t);

private:
    Callback<> handleEndAnimationCallBack;
};

class IntroLogo : public Component {
public:
    void ShowSplashScreenAnimation();  // the livelier logo, which the start does not use
    void SkipIntro();
    void HandleEndAnimation();  // the next scene may begin

    void OnStart() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<IntroLogo>& t);

private:
    Routine Play();
    void ShowImage();

    Ref<SceneObject> logo;               // a template
    Asset<Sprite> _defaultSplashSprite;  // of builds that show no logo
    SceneLoad asyncMainScene;
    double timeStart = 0;  // in seconds since the program began
    double timeEnd = 0;    // 0 until the logo has been shown to its end
};

}  // namespace app
