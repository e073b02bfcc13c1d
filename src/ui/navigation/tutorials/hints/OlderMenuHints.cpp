/*
 * Drives three separate guides for the older menus. The finger follows a song list, which calls
 * back with a point and a step whenever it moves on. The greeting fades in its logo when enabled,
 * then its texts and buttons one by one, and ends by closing or cancelling. The hand fades in and
 * taps once its tween has finished.
 */
#include "ui/navigation/tutorials/hints/OlderMenuHints.h"

#include "app/LogV2.h"
#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "ui/home/legacy/MainMenuController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/effects/UITweener.h"
#include "ui/songs/legacy/SongListView.h"

namespace navigation {

REGISTER_COMPONENT(ForceTutorialUI);
REGISTER_COMPONENT(TutorialScreenShot);
REGISTER_COMPONENT(OnboadingAnimation);

// ---- the finger

void ForceTutorialUI::Describe(TypeBuilder<ForceTutorialUI>& t) {
    t.Base<SSController>();
    t.Fields<&ForceTutorialUI::pontForceClick, &ForceTutorialUI::lblMessage>();
}

void ForceTutorialUI::OnSet(const Value& data) {
    SSController::OnSet(data);
    const auto list = data.Get<Ref<songcards::SongListView>>();
    // Opened without a list, the finger stays where it is and no callback is set.
    if (!list) return;
    list->setPosPointTutorial = {this,
                                 [this](Vector2 point, int step) { SetPosPointTutorial(point.x, point.y, step); }};
    // Called once by hand, because the list's current step was set before this callback existed.
    list->setPosPointTutorial(list->posPoint, list->currentStep);
}

void ForceTutorialUI::SetPosPointTutorial(float x, float y, int step) {
    pontForceClick->SetLocalPosition(Vector3{x, y, 0});
    app::LogV2::Log(Format("SetPosPointTutorial ({0}, {1})", x, y));
    SetLblMessage(step);
}

void ForceTutorialUI::SetLblMessage(int step) {
    // Steps other than 1 and 2 keep the text that is already there, while the finger still moves.
    if (step == 1 || step == 2) lblMessage->SetTextKey(step == 1 ? "315" : "316");
}

// ---- the greeting

void TutorialScreenShot::Describe(TypeBuilder<TutorialScreenShot>& t) {
    using T = TutorialScreenShot;
    t.Base<SingletonMono>();
    t.Fields<&T::logoFadeInTween, &T::lblHello, &T::lblcotans, &T::groupBtn, &T::timetmp>();
    t.Operations<&T::EffectOnBackGroundFinish, &T::CloseTutorial, &T::CancelTutorial>();
}

void TutorialScreenShot::OnStart() { SceneManager::Instance()->LoadMenu(); }
void TutorialScreenShot::OnEnable() { logoFadeInTween->PlayForward(); }

// Each fade waits for the one before. With timetmp at 2 they take 1.5, 2 and 2 seconds, so the
// buttons are fully in after 5.5. Keep timetmp above 0.5, or the first length is no longer
// positive.
Routine TutorialScreenShot::Greet() {
    co_await FadeTo(lblHello->GetComponent<CanvasGroup>(), 1, timetmp - 0.5f);
    co_await FadeTo(lblcotans->GetComponent<CanvasGroup>(), 1, timetmp);
    co_await FadeTo(groupBtn->GetComponent<CanvasGroup>(), 1, 2);
    // The image has an alpha of its own, which fading the group does not set.
    groupBtn->GetInChildren<Button>()->GetComponent<Image>()->SetAlpha(1);
}

void TutorialScreenShot::CloseTutorial() {
    const auto menu = engine::Scenes::FindFirst<home::MainMenuController>();
    // The menu or its animator may be absent; the panel then closes all the same.
    if (menu && menu->menuAnimator) menu->menuAnimator->SetTrigger(triggerHideAll);
    Object()->SetActive(false);
    // Comes last, so the listener finds the panel already switched off.
    onShowMeStartGame();
}

void TutorialScreenShot::CancelTutorial() {
    Settings::SetInt(config::GameConst::playerPrefsTutorial, 1);
    // The tutorial is stored as done before the play mode changes.
    Settings::Flush();
    player::GlobalService::Instance()->SetPlayMode(player::GAME_PLAY_MODE::NORMAL);
}

// ---- the hand

void OnboadingAnimation::Describe(TypeBuilder<OnboadingAnimation>& t) {
    using A = OnboadingAnimation;
    t.Base<Component>();
    t.Fields<&A::alphaTween, &A::anm>();
    t.Operations<&A::PlayAnimation, &A::TapEffect>();
}

void OnboadingAnimation::PlayAnimation() {
    // Subscribed before the tween starts, so that its end cannot be missed.
    alphaTween->OnFinished.AddOnce(this, &OnboadingAnimation::TapEffect);
    alphaTween->PlayForward();
}

void OnboadingAnimation::TapEffect() { anm->SetTrigger("play"); }

}  // namespace navigation
