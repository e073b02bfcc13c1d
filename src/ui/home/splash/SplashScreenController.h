// The older splash: a message, a button to try again and a sign of loading, and no bar. The start does not drive it;
// developers can see it as the scene "OlderSplash".
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/SSController.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine

namespace home {

class SplashScreenController : public navigation::SSController {
public:
    void Initialize();
    void ShowMessage(const std::string& message);
    void HideMessage();
    void ShowRetryButton();
    void HideRetryButton();
    void ShowLoading() { loadingAnimation->SetActive(true); }
    // Once the logo has faded: home for who is known, the welcome for who is new.
    void EnterGame();

    void OnShow() override;
    static void Describe(TypeBuilder<SplashScreenController>& t);

private:
    void GoOn();

    Ref<CanvasGroup> logoFadeOutTween, logoFadeOutTween1;  // the second may be none
    Ref<SceneObject> ab0, ab1, bg1;                        // the first look, the second, and its background
    Ref<Label> lbMessage;
    Ref<CanvasGroup> retryButton;
    Ref<SceneObject> loadingAnimation;
    float durationFadeIn = 0.1f, durationFadeOut = 0.1f;
};

}  // namespace home
