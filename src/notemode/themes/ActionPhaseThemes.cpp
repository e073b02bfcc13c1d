/*
 * Turns the run's phase and speed reports into changes of scenery. A phase number arrives in a
 * message and either picks a case here or passes through Decorated to the React of a decor.
 * Touches go on to the theme's pool of effects. A speed report picks a height or pivot from a
 * small table, which reaches that pool only when it differs from the last one. The descriptions
 * and registrations at the end open the classes and their fields to templates.
 */
#include "notemode/themes/ActionPhaseThemes.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "notemode/board/Surroundings.h"
#include "themes/decor/Motions.h"
#include "themes/decor/SpectrumController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace notemode {

// ---- phases of their own

void NormalActionPhaseThemes::OnChangeActionPhase(const app::Message& m) {
    // The object is switched on before playing because phase 4 leaves the snow's object inactive,
    // and phase 5 brings it back through this helper.
    const auto play = [](const Ref<ParticleSystem>& particles) {
        particles->Object()->SetActive(true);
        particles->Play();
    };
    // Phases 0 and 6, like the fallback -1, match no case and leave the scene as it is. Phase 3
    // only raises the bubbles' limit from 10 to 100, so it relies on phase 1 having shown them.
    switch (m.data.Get<int>(-1)) {
        case 1:
            bgAnimator->SetTrigger(TRIGGER_FIRST_STAR);
            particleBubble->most = 10;
            particleBubble->Object()->SetActive(true);
            if (particleWinter && Config().usesnowingame) particleWinter->Object()->SetActive(true);
            return;
        case 2:
            return play(particleSnow);
        case 3:
            particleBubble->most = 100;
            return;
        case 4:
            bgAnimator->SetTrigger(TRIGGER_FIRST_CROWN);
            particleSnow->Stop();
            particleSnow->Object()->SetActive(false);
            return play(particleStarFly);
        case 5:
            bgAnimator->SetTrigger(TRIGGER_SECOND_CROWN);
            return play(particleSnow);
    }
}

void IndependenceDayAPThemes::OnChangeActionPhase(const app::Message& m) {
    const int phase = m.data.Get<int>(-1);
    if (phase == 1) RandomPlayPlanes();
    if (phase == 2) StartFireworks();
}

void IndependenceDayAPThemes::StartFireworks() const {
    for (const auto& show : fireworks) show->ActiveEffect(minRandomFirework, maxRandomFirework);
}

void IndependenceDayAPThemes::OnTest() {
    RandomPlayPlanes();
    StartFireworks();
}

// Hides the veils on each enable, so none covers the scene until phase 1 or 2 switches them on for
// a fade.
void PopularActionPhaseThemes::OnEnable() {
    HideVeils();
    Decorated::OnEnable();
}

// ---- effects of touches, and the speed

void IndipendentEffectActionThemes::NoteTouched(Vector3 wPos, int tileIndex, bool isLongNote) {
    effectTouch->ShowEffectTouch(wPos, tileIndex, isLongNote);
}

// std::exchange stores the new height and hands back the old one. As curY starts at 0, a first
// height of 0 writes nothing, while going to 100 and back to 0 writes both times.
void IndipendentEffectActionThemes::LiftLongEffects(float height) {
    if (std::exchange(curY, height) != height) effectTouch->AddYNoMulti = height;
}

// Upper bounds are inclusive: 2500 gives 0, 2600 gives 100, 2601 gives 150, and anything above
// 2800 gives 200.
void PopularFadedActionPhaseThemes::OnChangeCameraSpeed(float speed) {
    LiftLongEffects(speed <= 2500 ? 0 : speed <= 2600 ? 100 : speed <= 2800 ? 150 : 200);
}

// The lowest step is 315 rather than 0, so even the first report replaces the template's lift.
void BlueSkyReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    LiftLongEffects(speed <= 2500 ? 315 : speed <= 2600 ? 415 : speed <= 2800 ? 515 : 615);
}

void ValleyReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    LiftLongEffects(speed <= 2650 ? 340 : speed <= 3300 ? 550 : speed <= 3500 ? 640 : 740);
}

void WorldCupReskinThemesActionThemes::OnChangeCameraSpeed(float speed) {
    // Here the bounds are exclusive: 4499 gives -0.19, 4500 gives -0.15 and 5000 gives -0.13. The
    // initial -0.31 is none of these, so the first report always gets past the check below.
    const float pivot = speed < 4500 ? -0.19f : speed < 5000 ? -0.15f : -0.13f;
    if (std::exchange(curPivot, pivot) == pivot) return;
    for (const auto& effect : effectTouch->getListMulti())
        if (const auto particles = effect->GetComponent<ParticleSystem>()) particles->pivot = {0, pivot};
}

// ---- for templates

void NormalActionPhaseThemes::Describe(TypeBuilder<NormalActionPhaseThemes>& t) {
    using N = NormalActionPhaseThemes;
    t.Base<ActionPhaseBGMainGameController>();
    t.Fields<&N::bgAnimator, &N::particleBubble, &N::particleSnow, &N::particleStarFly, &N::particleWinter>();
}

void IndependenceDayAPThemes::Describe(TypeBuilder<IndependenceDayAPThemes>& t) {
    using I = IndependenceDayAPThemes;
    t.Base<ActionPhaseBGMainGameController>();
    t.Fields<&I::fireworks, &I::planes, &I::minRandomFirework, &I::maxRandomFirework>();
    t.Operation<&I::OnTest>();
}

void IndipendentEffectActionThemes::Describe(TypeBuilder<IndipendentEffectActionThemes>& t) {
    t.Base<ActionPhaseBGMainGameController>();
    t.Field<&IndipendentEffectActionThemes::effectTouch>();
}

void PopularFadedActionPhaseThemes::Describe(TypeBuilder<PopularFadedActionPhaseThemes>& t) {
    t.Base<PopularActionPhaseThemes>();
}

// DescribeBoth names the theme beneath Decorated as the base and then lets the decor add its own
// part, so Decorated and the rock and World Cup templates do not appear as bases themselves.
void PianoActionPhaseThemes::Describe(TypeBuilder<PianoActionPhaseThemes>& t) { DescribeBoth(t); }
void BlueSkyActionPhaseThemes::Describe(TypeBuilder<BlueSkyActionPhaseThemes>& t) { DescribeBoth(t); }
void SummerActionPhaseThemes::Describe(TypeBuilder<SummerActionPhaseThemes>& t) { DescribeBoth(t); }
void RockThemesActionThemes::Describe(TypeBuilder<RockThemesActionThemes>& t) { DescribeBoth(t); }
void WorldCupThemesActionThemes::Describe(TypeBuilder<WorldCupThemesActionThemes>& t) { DescribeBoth(t); }
void PopularActionPhaseThemes::Describe(TypeBuilder<PopularActionPhaseThemes>& t) { DescribeBoth(t); }
void BlueSkyReskinThemesActionThemes::Describe(TypeBuilder<BlueSkyReskinThemesActionThemes>& t) { DescribeBoth(t); }
void ValleyReskinThemesActionThemes::Describe(TypeBuilder<ValleyReskinThemesActionThemes>& t) { DescribeBoth(t); }
void SummerReskinThemesActionThemes::Describe(TypeBuilder<SummerReskinThemesActionThemes>& t) { DescribeBoth(t); }
void RockReskinThemesActionThemes::Describe(TypeBuilder<RockReskinThemesActionThemes>& t) { DescribeBoth(t); }
void WorldCupReskinThemesActionThemes::Describe(TypeBuilder<WorldCupReskinThemesActionThemes>& t) { DescribeBoth(t); }

REGISTER_COMPONENT(NormalActionPhaseThemes);
REGISTER_COMPONENT(IndependenceDayAPThemes);
REGISTER_COMPONENT(IndipendentEffectActionThemes);
REGISTER_COMPONENT(PianoActionPhaseThemes);
REGISTER_COMPONENT(BlueSkyActionPhaseThemes);
REGISTER_COMPONENT(SummerActionPhaseThemes);
REGISTER_COMPONENT(RockThemesActionThemes);
REGISTER_COMPONENT(WorldCupThemesActionThemes);
REGISTER_COMPONENT(PopularActionPhaseThemes);
REGISTER_COMPONENT(PopularFadedActionPhaseThemes);
REGISTER_COMPONENT(BlueSkyReskinThemesActionThemes);
REGISTER_COMPONENT(ValleyReskinThemesActionThemes);
REGISTER_COMPONENT(SummerReskinThemesActionThemes);
REGISTER_COMPONENT(RockReskinThemesActionThemes);
REGISTER_COMPONENT(WorldCupReskinThemesActionThemes);

}  // namespace notemode
