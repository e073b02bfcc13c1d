/*
 * Animates sprites in four independent ways. The dissolve is a routine that writes a material
 * property frame by frame, the group opacity is pushed to all sprites below an object, the sparkle
 * counts its scale and pause in OnFrame, and the star is a chain of tweens that starts itself
 * again.
 */
#include "themes/decor/SpriteAnimators.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"

namespace themes {

using gameplay::GamePlayCore;

namespace {

// In seconds; the sparkle and the star draw their pauses from 0 up to this, so several of them
// fall out of step.
constexpr float LongestPause = 1.5f;

}  // namespace

void SpriteDissolveEffect::OnCreate() {
    // Without a renderer of its own the material stays empty, and PlayDissolve then starts
    // nothing.
    if (const auto own = GetComponent<SpriteRenderer>()) {
        if (_mainSpriteRenderer) own->sprite = _mainSpriteRenderer->sprite;
        material = own->OwnMaterial();
    }
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Add(this, &SpriteDissolveEffect::OnGameStart);
}

void SpriteDissolveEffect::OnEnable() {
    const auto core = GamePlayCore::Instance();
    // The start of the game only sets playOnEnable, so it takes the next enabling to play. Asking
    // the core as well covers an object that is enabled during a running game without having heard
    // the start.
    if (playOnEnable || (core && core->isPlaying)) PlayDissolve();
}

void SpriteDissolveEffect::OnDisable() {
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Remove(this, &SpriteDissolveEffect::OnGameStart);
}

void SpriteDissolveEffect::PlayDissolve() {
    // An earlier run must end first, or two routines would write the same property.
    StopRoutines();
    if (material) RunRoutine(Dissolve());
}

Routine SpriteDissolveEffect::Dissolve() {
    const float start = _reverse ? _maxRate : 0, end = _reverse ? 0 : _maxRate;
    for (float elapsed = 0; elapsed < _duration; elapsed += Time::Delta()) {
        // In reverse with a _maxRate of 3, a curve value of 0.25 gives 3 - 0.75 = 2.25.
        material->SetFloat("_Rate", start + Clamp01(_dissolveCurve.At(elapsed / _duration)) * (end - start));
        co_await NextFrame();
    }
    // The loop ends without reaching the exact end, so it is set here. A duration of 0 comes
    // straight to this line and never divides.
    material->SetFloat("_Rate", end);
}

void SpriteDissolveEffect::Describe(TypeBuilder<SpriteDissolveEffect>& t) {
    using D = SpriteDissolveEffect;
    t.Base<Component>();
    t.Fields<&D::_reverse, &D::_duration, &D::_maxRate, &D::_mainSpriteRenderer, &D::_dissolveCurve>();
    t.Operation<&D::PlayDissolve>();
}
REGISTER_COMPONENT(SpriteDissolveEffect);

void SpriteGroupAlpha::SetAlpha(float alpha) {
    // The value is kept even without an object, and OnEnable applies it later.
    _alpha = alpha;
    if (!Object()) return;
    for (const auto& sprite : Object()->GetAllInChildren<SpriteRenderer>(true)) sprite->SetAlpha(alpha);
}

void SpriteGroupAlpha::Describe(TypeBuilder<SpriteGroupAlpha>& t) {
    t.Base<Component>();
    t.Property<&SpriteGroupAlpha::Alpha, &SpriteGroupAlpha::SetAlpha>("_alpha");
}
REGISTER_COMPONENT(SpriteGroupAlpha);

void RotateEffect::ResetEffect() {
    direction = 1;
    currentScale = 0;
    // The pause is drawn once for each enabling; delay keeps it for the rests between later
    // pulses.
    timer = delay = Random::Float(0, LongestPause);
    Object()->SetLocalScale(0);
}

// The frame in which it turns back still goes the old way.
void RotateEffect::OnFrame() {
    // During the pause the scale stays 0, so nothing is seen and the spin stands still.
    if (timer > 0) {
        timer -= Time::Delta();
        return;
    }
    Object()->SetLocalRotation(Object()->LocalRotation() + Vector3{0, 0, rotateSpeed * Time::Delta()});
    const float way = direction;
    if (way > 0 && currentScale >= scaleTo) direction = -1;
    if (way < 0 && currentScale <= 0) {
        direction = 1;
        timer = delay;
        return Object()->SetLocalScale(0);
    }
    currentScale += scaleSpeed * way * Time::Delta();
    Object()->SetLocalScale({currentScale, currentScale, 0});
}

void RotateEffect::Describe(TypeBuilder<RotateEffect>& t) {
    t.Base<Component>();
    t.Fields<&RotateEffect::rotateSpeed, &RotateEffect::scaleTo, &RotateEffect::scaleSpeed>();
}
REGISTER_COMPONENT(RotateEffect);

void starEffect::startEffect() {
    // Ends what is left of an earlier round, so that calling this again doesn't stack tweens.
    KillTweens(Object());
    const float pause = Random::Float(0, LongestPause);
    Object()->SetLocalRotation(Vector3::Zero);
    // The turn has the same pause and twice the duration, so it spans growing and shrinking: one
    // second with the default 0.5.
    RotateTo(Object(), 180, 2 * duration).Delay(pause);
    ScaleTo(Object(), scaleTo, duration).From(0).Delay(pause).OnComplete(this, [this] {
        ScaleTo(Object(), 0, duration).OnComplete(this, &starEffect::startEffect);
    });
}

// Without this the chain would go on restarting itself on a disabled star.
void starEffect::OnDisable() { KillTweens(Object()); }

void starEffect::Describe(TypeBuilder<starEffect>& t) {
    t.Base<Component>();
    t.Fields<&starEffect::duration, &starEffect::scaleTo>();
}
REGISTER_COMPONENT(starEffect);

}  // namespace themes
