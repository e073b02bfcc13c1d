/*
 * Shows a call-out by two motions side by side: a slide of the object and a fade of its text and
 * picture. SetCombo or SetComboParticle fills in the content first, then PlayAnimation starts
 * both. Their parts are shares of effectDuration, so they end together.
 */
#include "gameplay/core/combo/CallOutText.h"

#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/task/Wait.h"

namespace gameplay {

void CallOutText::OnCreate() {
    _countComboText = Object()->GetInChildren<WorldText>(true);
    _spriteRenderer = GetComponent<SpriteRenderer>();
}

void CallOutText::SetAlpha(float alpha) {
    constexpr const char* KEY_COLOR = "_Color";
    _countComboText->SetAlpha(alpha);
    // A material with its own colour gets the new alpha through the renderer's values, which
    // leaves the material itself untouched.
    if (const auto& material = _spriteRenderer->material; material && material->Has(KEY_COLOR)) {
        _spriteRenderer->values.SetColor(KEY_COLOR, material->GetColor(KEY_COLOR).WithAlpha(alpha));
    } else {
        _spriteRenderer->SetAlpha(alpha);
    }
}

void CallOutText::SetBonus(int bonusPoint) {
    _countComboText->Object()->SetActive(bonusPoint != 0);
    _countComboText->SetText("+" + std::to_string(bonusPoint));
}

void CallOutText::SetCombo(const Asset<Sprite>& sprite, int bonusPoint) {
    _spriteRenderer->sprite = sprite;
    SetBonus(bonusPoint);
}

void CallOutText::SetComboParticle(const Ref<ParticleSystem>& particle, int bonusPoint) {
    if (!particle) return;
    if (currentActiveParticle && currentActiveParticle->IsPlaying()) currentActiveParticle->StopAndClear();
    currentActiveParticle = particle;
    SetBonus(bonusPoint);
}

void CallOutText::PlayAnimation() {
    // A call-out may come while the last one still runs. Without ending the old slide and fade,
    // two of each would pull at the same position and alpha.
    moveSeq.Kill();
    Object()->SetLocalPosition(startPos);
    moveSeq = Sequence(this);
    moveSeq.Append(MoveLocalXTo(Object(), 0, 0.4f * effectDuration).With(Ease::OutExpo))
        .Wait(0.4f * effectDuration)
        .Append(MoveLocalXTo(Object(), endPos.x, 0.2f * effectDuration).With(Ease::InExpo));
    fadeRoutine.Stop();
    fadeRoutine = RunRoutine(FadeInAndOut());
    if (currentActiveParticle) currentActiveParticle->Play();
}

Routine CallOutText::FadeInAndOut() {
    // The shares 0.15, 0.7 and 0.15 add up to 1, as do the slide's 0.4, 0.4 and 0.2.
    co_await Fade(0, 1, 0.15f * effectDuration);
    co_await Seconds(0.7f * effectDuration);
    co_await Fade(1, 0, 0.15f * effectDuration);
}

Routine CallOutText::Fade(float from, float to, float duration) {
    for (float time = 0; time < duration; time += Time::Delta()) {
        SetAlpha(Lerp(from, to, time / duration));
        co_await NextFrame();
    }
    // The loop stops short of the end value, and with a duration of 0 it does not run at all, so
    // the end is set here.
    SetAlpha(to);
}

void CallOutText::Describe(TypeBuilder<CallOutText>& t) {
    t.Base<Component>();
    t.Fields<&CallOutText::startPos, &CallOutText::endPos, &CallOutText::effectDuration>();
}
REGISTER_COMPONENT(CallOutText);

}  // namespace gameplay
