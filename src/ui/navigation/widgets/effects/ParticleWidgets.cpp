/*
 * Three separate helpers that drive particle systems from component events: two start a system
 * when they are enabled, and one deals out random cells to the live particles in each late frame.
 */
#include "ui/navigation/widgets/effects/ParticleWidgets.h"

#include "engine/draw/ParticleSystem.h"

namespace navigation {

REGISTER_COMPONENT(AutoPlay);
REGISTER_COMPONENT(ParticlePlayBox);
REGISTER_COMPONENT(ParticleUVSetter);

void AutoPlay::Describe(TypeBuilder<AutoPlay>& t) {
    t.Base<Component>();
    t.Field<&AutoPlay::particle>();
}

void AutoPlay::OnCreate() { particle->Object()->SetActive(true); }
void AutoPlay::OnEnable() { particle->Play(true); }

void AutoPlay::OnDisable() {
    // The system may have been destroyed before this component is disabled.
    if (particle) particle->Stop(true);
}

void ParticlePlayBox::Describe(TypeBuilder<ParticlePlayBox>& t) {
    t.Base<Component>();
    t.Field<&ParticlePlayBox::particle>();
}

void ParticlePlayBox::OnCreate() {
    if (!particle) particle = GetComponent<ParticleSystem>();
}

void ParticlePlayBox::OnEnable() { RunRoutine(PlayOnce()); }

Routine ParticlePlayBox::PlayOnce() {
    particle->Play();
    co_await Seconds(particle->duration);
    // Switching the object off is also what lets OnEnable run, and so play again, at the next
    // activation.
    Object()->SetActive(false);
}

void ParticleUVSetter::Describe(TypeBuilder<ParticleUVSetter>& t) {
    using S = ParticleUVSetter;
    t.Base<Component>();
    t.Fields<&S::targetMaterial, &S::targetSystems, &S::uvInfos>();
    t.ExecutionOrder(1);  // after the systems have thrown this frame's particles
}

void ParticleUVSetter::OnStart() {
    // Matches are added to the systems already listed. The search is made once, so systems that
    // join the hierarchy later are not picked up.
    for (const auto& system : Object()->GetAllInChildren<ParticleSystem>(true))
        if (system->material == targetMaterial) targetSystems.push_back(system);
}

void ParticleUVSetter::OnLateFrame() {
    // Picking needs at least one cell to choose from.
    if (uvInfos.empty()) return;
    for (const auto& system : targetSystems)
        for (int i = 0; system && i < system->ParticleCount(); ++i) system->SetCell(i, Random::Pick(uvInfos));
}

}  // namespace navigation
