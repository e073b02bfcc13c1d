/*
 * Runs three effects on menu buttons as routines that start when their component is enabled. One
 * lets several play buttons take turns, with currentIndexObj tying together the button, its switch
 * object and its slider. One loops through a list of sprites with a short swell, and one plays a
 * clip after a delay. The two endless loops first stop earlier routines, so enabling them again
 * does not leave two running.
 */
#include "ui/home/widgets/ButtonAnimations.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Assets.h"
#include "engine/ui/ElementTweens.h"

namespace home {

using config::ConfigManager;

REGISTER_COMPONENT(SliderHomeButton);

void SliderHomeButton::Describe(TypeBuilder<SliderHomeButton>& t) {
    using S = SliderHomeButton;
    t.Base<Component>();
    t.Fields<&S::objActive, &S::objSwich, &S::objslider, &S::groupSwich, &S::timeWaiting>();
}

REGISTER_COMPONENT(FlashAnimationButton);

void FlashAnimationButton::Describe(TypeBuilder<FlashAnimationButton>& t) {
    using F = FlashAnimationButton;
    t.Base<Component>();
    t.Fields<&F::mainAnm, &F::itemScale, &F::listImage, &F::changeImgValue, &F::timeLoopFlash, &F::timeDelayFlash,
             &F::timeScaling, &F::scaleValue>();
    t.Operation<&F::MenuContext>();
}

REGISTER_COMPONENT(DelayShowObject);

void DelayShowObject::Describe(TypeBuilder<DelayShowObject>& t) {
    t.Base<Component>();
    t.Fields<&DelayShowObject::time_delay, &DelayShowObject::focusAnm>();
}

void SliderHomeButton::OnEnable() {
    // Takes turns only with the config flag on, a stored test value of 1 and at least one button.
    // A value not yet stored reads as -1 and changes nothing. An empty list would also make the
    // modulo in Rotate divide by zero.
    if (!ConfigManager::Instance()->configs->enableSwichPlayBtnHome ||
        Settings::GetInt("CACHE_AB_TEST_BTNPLAYHOME", -1) != 1 || objActive.empty())
        return;
    Show(groupSwich, true);
    currentIndexObj = Random::Shared().Index(objActive.size());
    ShowCurrent(0);
    StopRoutines();
    RunRoutine(Rotate());
}

void SliderHomeButton::ShowCurrent(float fadeSeconds) const {
    for (size_t i = 0; i < objActive.size(); ++i) {
        const bool isCurrent = i == currentIndexObj;
        const auto& button = objActive[i];
        // Lists are matched by index: objSwich here and objslider in Rotate need an entry for each
        // button, as at throws beyond the end.
        objSwich.at(i)->SetActive(isCurrent);
        // During a fade the button on its way out stays active, or its fade could not be seen. It
        // therefore remains active at alpha 0, and the raycastTarget below keeps it from catching
        // taps.
        if (isCurrent || fadeSeconds == 0) button->Object()->SetActive(isCurrent);
        button->raycastTarget = isCurrent;
        if (fadeSeconds > 0)
            FadeTo(button, isCurrent ? 1 : 0, fadeSeconds);
        else
            button->color.a = isCurrent ? 1 : 0;
    }
}

Routine SliderHomeButton::Rotate() {
    constexpr int steps = 30;
    for (;;) {
        // Counts 30 down to 0, which is 31 waits of a thirtieth each: with 8 seconds set, a button
        // stays for about 8.27.
        for (int left = steps; left >= 0; --left) {
            objslider.at(currentIndexObj)->SetQuiet(static_cast<float>(left) / steps);
            co_await Seconds(timeWaiting / steps);
        }
        currentIndexObj = (currentIndexObj + 1) % objActive.size();
        ShowCurrent(0.35f);
    }
}

void FlashAnimationButton::MenuContext() {
    if (!mainAnm) mainAnm = GetComponent<Image>();
    if (listImage.empty()) return;
    // Shown at once, because Flash waits before it changes the picture.
    ShowPicture(listImage.front());
    StopRoutines();
    RunRoutine(Flash());
}

void FlashAnimationButton::ShowPicture(const std::string& name) const { mainAnm->sprite = Assets::Load<Sprite>(name); }

Routine FlashAnimationButton::Flash() {
    co_await FrameEnd();
    if (timeDelayFlash > 0) co_await Seconds(timeDelayFlash);
    for (;;) {
        co_await Seconds(timeLoopFlash);
        for (size_t i = 0; i < listImage.size(); ++i) {
            ShowPicture(listImage[i]);
            // The swell starts with the second picture and is not waited for. By default it takes
            // 0.3 seconds up and 0.3 down, while the pictures go on changing every 0.15, so it
            // spans four of them.
            if (i == 1 && itemScale)
                Sequence(this)
                    .Append(ScaleTo(itemScale, scaleValue, timeScaling))
                    .Append(ScaleTo(itemScale, 1, timeScaling));
            co_await Seconds(changeImgValue);
        }
    }
}

Routine DelayShowObject::PlayLater() {
    if (!focusAnm) focusAnm = GetComponent<ClipPlayer>();
    if (!focusAnm) co_return;
    // Keeps a clip that is already playing from running through the delay.
    focusAnm->Stop();
    co_await Seconds(time_delay);
    focusAnm->Play();
}

}  // namespace home
