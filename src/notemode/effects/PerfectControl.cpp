/*
 * Passes the grade of a hit on to the signs and the line. PerfectControl receives it from
 * onTappedNote, raises onShowStatus for the line effects and then shows it on the sign whose turn
 * it is. Grades are 0 normal, 1 bad, 2 good and 3 perfect, which is also the order of the sprite
 * lists.
 */
#include "notemode/effects/PerfectControl.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"

namespace notemode {

REGISTER_COMPONENT(PerfectEffect);
REGISTER_COMPONENT(PerfectControl);
REGISTER_COMPONENT(LineCenterEffectOp1);
REGISTER_COMPONENT(LineCenterEffectOp2);
REGISTER_COMPONENT(LineCenterGamePlay);

void PerfectEffect::Describe(TypeBuilder<PerfectEffect>& t) {
    t.Base<Component>();
    t.Fields<&PerfectEffect::animator, &PerfectEffect::spriteImage, &PerfectEffect::lstSprite>();
}

void PerfectEffect::Display(size_t picture) const {
    spriteImage->sprite = lstSprite[picture];
    // A normal hit changes the picture without starting the animation.
    if (picture > 0) animator->SetTrigger("Show");
}

void PerfectControl::Describe(TypeBuilder<PerfectControl>& t) {
    t.Base<Component>();
    t.Field<&PerfectControl::lstPerfect>();
}

void PerfectControl::OnCreate() { InGameUIControllerSyncOp3::onTappedNote->Add(this, &PerfectControl::ShowStatus); }

void PerfectControl::ShowStatus(int status) {
    // The flag is latched: one hit while the object is inactive turns it false, and nothing here
    // sets it again.
    needShow = needShow && Object()->IsActiveInScene();
    if (!needShow) return;
    onShowStatus.Raise(status);
    // With three signs the turns go 0, 1, 2, 0. The list must not be empty, as its size is the
    // divisor.
    const auto& sign = *lstPerfect[std::exchange(count, (count + 1) % lstPerfect.size())];
    status == 2 ? sign.ShowGood() : status == 1 ? sign.ShowBad() : status == 0 ? sign.ShowNormal() : sign.ShowPerfect();
}

void LineCenterEffectOp1::Describe(TypeBuilder<LineCenterEffectOp1>& t) {
    using L = LineCenterEffectOp1;
    t.Base<Component>();
    t.Fields<&L::perfectCtr, &L::animator, &L::spriteImage, &L::lstSprite>();
}

void LineCenterEffectOp1::ShowStatus(int status) {
    // Unlike the signs, which take any other number for perfect, the line ignores what is outside
    // 1 to 3.
    if (status < 1 || status > 3) return;
    spriteImage->sprite = lstSprite[static_cast<size_t>(status)];
    animator->SetTrigger("Show");
}

void LineCenterEffectOp1::ShowNormal() const { spriteImage->sprite = lstSprite[0]; }

void LineCenterEffectOp2::Describe(TypeBuilder<LineCenterEffectOp2>& t) {
    t.Base<Component>();
    t.Fields<&LineCenterEffectOp2::perfectCtr, &LineCenterEffectOp2::animator>();
}

void LineCenterEffectOp2::ShowStatus(int) { animator->SetTrigger("Show"); }

}  // namespace notemode
