// What guides a new player through the older menus: a finger over the song list, the panel that greets, and a hand that
// fades in and taps.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace navigation {

class UITweener;

// The scene "ForceTutorialUI", opened with the Ref<SongListView> whose steps it shows.
class ForceTutorialUI : public SSController {
public:
    void SetPosPointTutorial(float x, float y, int step);
    void SetLblMessage(int step);

    void OnSet(const Value& data) override;
    void OnKeyBack() override {}  // there is no way around a guided step
    static void Describe(TypeBuilder<ForceTutorialUI>& t);

private:
    Ref<SceneObject> pontForceClick;  // the finger
    Ref<Label> lblMessage;
};

// Template: "tutorials/greeting".
class TutorialScreenShot : public app::SingletonMono<TutorialScreenShot> {
public:
    static constexpr const char* triggerHideAll = "hideall";

    Callback<> onShowMeStartGame;

    void EffectOnBackGroundFinish() { RunRoutine(Greet()); }
    void CloseTutorial();
    void CancelTutorial();

    void OnStart() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<TutorialScreenShot>& t);

private:
    Routine Greet();

    Ref<UITweener> logoFadeInTween;
    Ref<SceneObject> lblHello, lblcotans, groupBtn;  // each with a CanvasGroup
    float timetmp = 2;                               // seconds
};

// Template: "tutorials/tapping_hand".
class OnboadingAnimation : public Component {
public:
    void PlayAnimation();
    void TapEffect();
    static void Describe(TypeBuilder<OnboadingAnimation>& t);

private:
    Ref<UITweener> alphaTween;
    Ref<Animator> anm;
};

}  // namespace navigation
