// Introduces the seasons in two steps, each shown once: in the menu of duels it points at the button that starts one,
// and on the first result at the player's own row. The setting PREF_BATTLE_TUT counts the steps that were set up.
//
// Its data is a std::vector<Ref<RectTransform>> of the elements in question. It lays copies over them, which stand out
// from the dimmed screen and take the taps.
#pragma once
#include "app/Message.h"
#include "battle/Room.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/After.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}
namespace navigation {
class ScaleRectByRatio;
}

namespace battle {

class BattleRankingTutorial : public navigation::SVView {
public:
    Asset<Sprite> cardUser;
    Ref<SceneObject> content;  // all that it shows
    Ref<SceneObject> parent;   // of the copies
    Ref<SceneObject> handObj, gotObj;
    Ref<Label> introTxt, handTxt, congratTxt;
    Ref<navigation::ScaleRectByRatio> scaleRect;
    Ref<RectTransform> newObj1, newObj2;  // the copies

    void ClosePopup();  // once that is allowed: three seconds after it came
    void JustClosePopup();
    void SendEventAfterClicked(bool dontSendCloseMsg);
    void RuleClicked();

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnBeforeHide() override;
    static void Describe(TypeBuilder<BattleRankingTutorial>& t);

private:
    using Elements = std::vector<Ref<RectTransform>>;

    void SetUpMenuStep(const Elements& elements);
    void SetUpResultStep(const Elements& elements);
    Ref<RectTransform> CopyOf(const Ref<RectTransform>& element);
    Routine RecalculatePosition();
    Tween Cover(const Ref<RectTransform>& copy, const Ref<RectTransform>& element, Vector3 scale);
    void ShowHand();
    void ShowCongratulation();
    void AllowClosing();
    void OnViewClosed(const app::Message& message);
    void CleanUp();

    bool abtestNewUI = false;
    int step = 0;
    Vector3 scaleV;
    bool okToClose = false, dontSend = false, onRuleClicked = false;
    Ref<RectTransform> source1, source2;
    DelayedCall closeDelay;
    RoutineHandle placing;
};

}  // namespace battle
