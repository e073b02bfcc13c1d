/*
 * Drives one background animator and several particle systems from the phase number. Stars add
 * bubbles and then snow; the first crown swaps the snow for flying stars, and the second brings
 * the snow back. Each case changes only its own part, so the look at any phase is the sum of the
 * earlier ones.
 */
#include "notemode/themes/NormalActionPhaseThemes.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

void NormalActionPhaseThemes::OnChangeActionPhase(const app::Message& m) {
    const auto play = [](const Ref<ParticleSystem>& particles) {
        particles->Object()->SetActive(true);
        particles->Play();
    };
    switch (m.data.Get<int>(-1)) {
        case 1:
            bgAnimator->SetTrigger(TRIGGER_FIRST_STAR);
            particleBubble->most = 10;
            particleBubble->Object()->SetActive(true);
            // Winter particles need both a reference in the template and the config switch;
            // lacking either, the phase goes on without them.
            if (particleWinter && Config().usesnowingame) particleWinter->Object()->SetActive(true);
            return;
        case 2:
            return play(particleSnow);
        case 3:
            particleBubble->most = 100;
            return;
        case 4:
            bgAnimator->SetTrigger(TRIGGER_FIRST_CROWN);
            // The snow is stopped and its object hidden, so phase 5 has to activate it again,
            // which play does before it starts the particles.
            particleSnow->Stop();
            particleSnow->Object()->SetActive(false);
            return play(particleStarFly);
        case 5:
            bgAnimator->SetTrigger(TRIGGER_SECOND_CROWN);
            return play(particleSnow);
    }
}

void NormalActionPhaseThemes::Describe(TypeBuilder<NormalActionPhaseThemes>& t) {
    using N = NormalActionPhaseThemes;
    t.Base<ActionPhaseBGMainGameController>();
    t.Fields<&N::bgAnimator, &N::particleBubble, &N::particleSnow, &N::particleStarFly, &N::particleWinter>();
}
REGISTER_COMPONENT(NormalActionPhaseThemes);

}  // namespace notemode
