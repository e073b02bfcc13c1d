/*
 * Switches the pieces of a splash screen on and off and leaves it for the game. Initialize hides
 * the message, the retry button and the loading sign; showing the message or the button takes the
 * loading sign away, and only HideRetryButton brings it back here. EnterGame fades the logo, and
 * the end of that fade calls GoOn, which counts the session, loads the menu and opens the scene
 * that suits a new or a known user.
 */
#include "ui/home/splash/SplashScreenController.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ABTestManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"

namespace home {

DEVELOPER_ENTRY("Menus/Older splash", From::Home, [] { devtools::OpenSandbox("OlderSplash"); });

void SplashScreenController::OnShow() {
    SSController::OnShow();
    engine::Show(ab0, false);
    engine::Show(ab1, true);
    engine::Show(bg1, true);
    navigation::SmoothSwichScene::Instance()->Show(false, 0.2f);
}

void SplashScreenController::Initialize() {
    for (const auto& part : {lbMessage->Object(), retryButton->Object(), loadingAnimation}) part->SetActive(false);
}

void SplashScreenController::ShowMessage(const std::string& message) {
    lbMessage->SetText(message);
    lbMessage->Object()->SetActive(true);
    // A fade out begun by HideMessage may still run; left alone, it would pull the same alpha
    // towards 0 while this one raises it.
    KillTweens(lbMessage);
    FadeTo(lbMessage, 1, durationFadeIn).From(0);
    loadingAnimation->SetActive(false);
}

void SplashScreenController::HideMessage() {
    KillTweens(lbMessage);
    // Just the alpha goes down: the object stays active, and the loading sign is not brought back.
    FadeTo(lbMessage, 0, durationFadeOut);
}

void SplashScreenController::ShowRetryButton() {
    retryButton->Object()->SetActive(true);
    FadeTo(retryButton, 1, durationFadeIn).From(0);
    loadingAnimation->SetActive(false);
}

void SplashScreenController::HideRetryButton() {
    retryButton->Object()->SetActive(false);
    ShowLoading();
}

void SplashScreenController::EnterGame() {
    constexpr float fade = 0.3f;
    if (logoFadeOutTween1) FadeTo(logoFadeOutTween1, 0, fade);
    // Leaving the splash hangs on this fade and not on the optional one, so logoFadeOutTween has
    // to be set.
    FadeTo(logoFadeOutTween, 0, fade).OnComplete(this, &SplashScreenController::GoOn);
}

void SplashScreenController::GoOn() {
    using analytics::AnalyticsHelper;
    SplashSceneUGUI::CountSession();
    navigation::SmoothSwichScene::Instance()->Show(true, 0.2f);
    const auto scenes = navigation::SceneManager::Instance();
    // Asked once, so that the log, the test and the choice of scene agree on one answer.
    const bool isNew = player::GlobalService::Instance()->IsNewUser();
    AnalyticsHelper::LogNormalAnalytic("FN Loading End");
    scenes->LoadMenu();
    if (isNew) AnalyticsHelper::LogNormalAnalytic("FN New User");
    AnalyticsHelper::LogNormalAnalytic("FN Game Start");
    // A new user gets B for every test value but 1; for a known user the setting is left as it is.
    if (isNew && config::ABTestManager::Instance()->ABTestingOnboardingVideo() != 1)
        Settings::SetText("ABOnboadingType", "B");
    scenes->OpenScene(isNew ? navigation::Scenes::OnBoarding : navigation::Scenes::MergeSceneUI_3);
}

void SplashScreenController::Describe(TypeBuilder<SplashScreenController>& t) {
    using S = SplashScreenController;
    t.Base<SSController>();
    t.Fields<&S::logoFadeOutTween, &S::logoFadeOutTween1, &S::ab0, &S::ab1, &S::bg1, &S::lbMessage, &S::retryButton,
             &S::loadingAnimation, &S::durationFadeIn, &S::durationFadeOut>();
    t.Operation<&S::HideRetryButton>();
}
REGISTER_COMPONENT(SplashScreenController);

}  // namespace home
