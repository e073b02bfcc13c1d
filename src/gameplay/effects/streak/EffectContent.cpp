/*
 * Plays and stops the small effects through the OnShowEffect and OnHideEffect calls they share.
 * What the number means is up to the class: sparks ignore it, a grade hands it to its streak
 * display, and coins turn it into digit sprites. Where a clip is played from here, the object is
 * activated first.
 */
#include "gameplay/effects/streak/EffectContent.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/streak/Digits.h"
#include "gameplay/effects/streak/PerfectContinuity.h"

namespace gameplay {

REGISTER_COMPONENT(EffectContent);
REGISTER_COMPONENT(ActiveEffect);
REGISTER_COMPONENT(EffectNormal);

const Ref<ParticleSystem>& ParticleEffect::Particles() {
    if (!_particleSystem) _particleSystem = GetComponent<ParticleSystem>();
    return _particleSystem;
}

void ParticleEffect::OnShowEffect(int) { Particles()->Play(); }
void ParticleEffect::OnHideEffect() { Particles()->Clear(); }

void ParticleEffect::Describe(TypeBuilder<ParticleEffect>& t) {
    t.Base<EffectContent>();
    t.Field<&ParticleEffect::_particleSystem>();
}
REGISTER_COMPONENT(ParticleEffect);

void EffectPerfect::OnShowEffect(int data) {
    if (perShow) perShow->ShowPerfect(data);
    Object()->SetActive(true);
    // A clip that still runs is left to go on, so only the number above changes; with
    // InterruptsItself, Play is called even then.
    if (InterruptsItself() || !anm->IsPlaying()) anm->Play();
}

void EffectPerfect::OnHideEffect() {
    anm->Stop();
    EffectContent::OnHideEffect();
}

void EffectPerfect::Describe(TypeBuilder<EffectPerfect>& t) {
    t.Base<EffectContent>();
    t.Fields<&EffectPerfect::anm, &EffectPerfect::perShow>();
}
REGISTER_COMPONENT(EffectPerfect);
REGISTER_COMPONENT(EffectGreat);
REGISTER_COMPONENT(EffectFever);

void EffectCoin::OnShowEffect(int add) {
    // Placed once, on the first show that finds a core: the flag is set only after the core check,
    // so a show without one leaves the placing for later.
    if (const auto core = GamePlayCore::Instance(); core && !std::exchange(isSetup, true))
        app::CorHelpers::SetX(Object(), core->right->Position().x - posXWithRatio);
    if (add == 0 || add > 999) return;
    numSplit = SplitDigits(add);
    // For 25, numSplit is {5, 2}: slot 0 gets the 5, slot 1 the 2, slot 2 addSprite, and the slots
    // after it are emptied.
    for (std::size_t i = 0; i < mainRendr.size(); ++i) {
        if (i < numSplit.size()) {
            mainRendr[i]->sprite = SpriteAt(phase_1, numSplit[i]);
        } else {
            mainRendr[i]->sprite = i == numSplit.size() ? addSprite : nullptr;
        }
    }
    Object()->SetActive(true);
    anm->Play();
}

void EffectCoin::Describe(TypeBuilder<EffectCoin>& t) {
    t.Base<EffectContent>();
    t.Fields<&EffectCoin::phase_1, &EffectCoin::mainRendr, &EffectCoin::anm, &EffectCoin::addSprite,
             &EffectCoin::posXWithRatio>();
}
REGISTER_COMPONENT(EffectCoin);

}  // namespace gameplay
