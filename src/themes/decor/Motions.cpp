/*
 * Keeps decorations moving without a per-frame update: a delayed call or the end of a tween leads
 * to the next round, and the twitching object runs a routine. Where a component has a pending
 * call, it is held in next and cancelled before a new one is made, so showing an object again
 * doesn't leave two chains running. Positions, pauses and speeds are drawn at random within limits
 * from the fields.
 */
#include "themes/decor/Motions.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"

namespace themes {

namespace {

float AnyOf(Vector2 limits) { return Random::Float(limits.x, limits.y); }

Vector2 AnywhereIn(Vector2 low, Vector2 high) { return {Random::Float(low.x, high.x), Random::Float(low.y, high.y)}; }

}  // namespace

void FireworkShow::ActiveEffect(float min, float max) {
    // Cancelling comes before the check, so a pending burst is dropped even when there are no
    // particles to show.
    next.Cancel();
    if (!pars) return;
    next = AfterReal(this, Random::Float(min, max), [=, this] {
        Burst();
        ActiveEffect(min, max);
    });
}

void FireworkShow::Burst() {
    tfMain->SetLocalPosition(WithZ(AnywhereIn(bottomLeft, topRight), 2500));
    tfMain->SetLocalScale(Random::Float(minScale, maxScale));
    // Particles of the last burst are cleared, since the object has just jumped elsewhere.
    pars->StopAndClear();
    pars->Play();
}

void FireworkShow::Describe(TypeBuilder<FireworkShow>& t) {
    using F = FireworkShow;
    t.Base<Component>();
    t.Fields<&F::bottomLeft, &F::topRight, &F::tfMain, &F::pars, &F::minScale, &F::maxScale>();
}
REGISTER_COMPONENT(FireworkShow);

void RandomPosMove::OnEnable() {
    KillTweens(Object());
    Move();
}

void RandomPosMove::Move() {
    const Vector2 start = AnywhereIn(bottomLeft, topRight);
    // The start's height is the lower limit for the end, so the way never leads down. With corners
    // (0, 0) and (10, 20) and a start at (4, 15), the end has x in 0 to 10 and y in 15 to 20.
    const Vector2 end = AnywhereIn({bottomLeft.x, start.y}, topRight);
    const float distance = (end - start).Length();
    // A way of 30 units at 10 units a second takes 3 seconds. The lower limit keeps a speed of 0
    // from dividing by zero.
    const float seconds = distance / std::max(AnyOf(normalSpeed), 0.001f);
    Object()->SetLocalPosition(WithZ(start, 0));
    // A way straight up, at 90 degrees, gives no rotation. Without any distance there is no
    // direction, so the old rotation stays.
    if (distance > 1e-5f) Object()->SetLocalRotation({0, 0, Angle(end - start) - 90});
    next.Cancel();
    next = After(this, AnyOf(limmitTimeWait), [=, this] {
        // OnDisable() kills the tweens but not this pending call, so the call itself must check.
        if (!IsActiveAndEnabled()) return;
        // Both tweens last equally long, so the object has shrunk to nothing on arrival and its
        // jump to the next start isn't seen.
        ScaleTo(Object(), 0, seconds).From(1);
        MoveLocalTo(Object(), end, seconds).OnComplete(this, &RandomPosMove::Move);
    });
}

void RandomPosMove::Describe(TypeBuilder<RandomPosMove>& t) {
    using R = RandomPosMove;
    t.Base<Component>();
    t.Fields<&R::bottomLeft, &R::topRight, &R::limmitTimeWait, &R::normalSpeed>();
}
REGISTER_COMPONENT(RandomPosMove);

Routine RandomRotateObj::Twitch() {
    // Taken once, so x and y stay as they were, and each tilt replaces the last instead of adding
    // to it.
    const Vector3 angles = Object()->LocalRotation();
    co_await NextFrame();
    while (true) {
        while (anm && anm->IsPlaying()) co_await NextFrame();
        co_await Seconds(AnyOf(limmitTimeWait));
        Object()->SetLocalRotation({angles.x, angles.y, AnyOf(limmitRotate)});
        if (anm) anm->Play();
    }
}

void RandomRotateObj::Describe(TypeBuilder<RandomRotateObj>& t) {
    t.Base<Component>();
    t.Fields<&RandomRotateObj::limmitRotate, &RandomRotateObj::limmitTimeWait, &RandomRotateObj::anm>();
}
REGISTER_COMPONENT(RandomRotateObj);

void CloudsMove::Cross() {
    // An old crossing must end here; its completion would call Cross() a second time.
    KillTweens(tfMove);
    tfMove->SetLocalPosition(WithZ(startPos, 0));
    if (!clounds.empty()) rend->sprite = Random::Pick(clounds);
    next.Cancel();
    next = AfterReal(this, Random::Float(0, randomDelay), [this] {
        MoveLocalXTo(tfMove, endPos.x, speed).With(Ease::Linear).OnComplete(this, &CloudsMove::Cross);
    });
}

void CloudsMove::Describe(TypeBuilder<CloudsMove>& t) {
    using C = CloudsMove;
    t.Base<Component>();
    t.Fields<&C::startPos, &C::endPos, &C::tfMove, &C::rend, &C::clounds, &C::randomDelay, &C::speed>();
    t.Operations<&C::SetStartPos, &C::SetEndPos>();
}
REGISTER_COMPONENT(CloudsMove);

void LightFade::OnCreate() {
    if (!rend) rend = GetComponent<SpriteRenderer>();
    // Noted before any fade has changed it, as the level to which each showing returns.
    fullAlpha = rend->color.a;
}

void LightFade::OnEnable() {
    KillTweens(rend);
    // Without this, a light hidden at an alpha of 0.3 would from then on breathe only between 0.3
    // and fadeEndValue.
    rend->SetAlpha(fullAlpha);
    next.Cancel();
    // The loop has no end. At a speedFade of 0.5, dimming and brightening take 1 second together.
    next = AfterReal(this, delayFade, [this] { FadeTo(rend, fadeEndValue, speedFade).Loop(-1, Loops::BackAndForth); });
}

void LightFade::Describe(TypeBuilder<LightFade>& t) {
    t.Base<Component>();
    t.Fields<&LightFade::rend, &LightFade::delayFade, &LightFade::speedFade, &LightFade::fadeEndValue>();
}
REGISTER_COMPONENT(LightFade);

void SmokeEffect::OnEnable() {
    next.Cancel();
    // The callback holds the clip player itself and doesn't use this component when it runs.
    if (anm) next = AfterReal(anm, time, [clip = anm] { clip->Play(); });
}

void SmokeEffect::Describe(TypeBuilder<SmokeEffect>& t) {
    t.Base<Component>();
    t.Fields<&SmokeEffect::anm, &SmokeEffect::time>();
}
REGISTER_COMPONENT(SmokeEffect);

}  // namespace themes
