/*
 * Carries events of the play over into looks. Presses and releases of tiles drive the speed, rate
 * and tint of a particle system: a press sets the excited values at once, and a release starts a
 * routine that leads back to rest over several frames. Each of them first stops the routine that
 * may be running, so two never set the values in turn. Apart from that, a mood colour from the
 * message bus is written into a material.
 */
#include "themes/decor/HitReactive.h"

#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace themes {

// Read once, before a press can raise it. Reading it at each enabling could take a raised rate for
// the normal one.
void ParticleSystemModifierOnHit::OnCreate() { originalEmissionRate = particleSystemToModify->rate; }

void ParticleSystemModifierOnHit::OnEnable() {
    const auto core = gameplay::GamePlayCore::Instance();
    if (!core) return;
    using Tile = const Ref<gameplay::TileBase>&;
    heard.Add(core->OnTileHit_PointerDown.Add(this, [this](Tile, Vector3) { OnHitPress(); }));
    heard.Add(core->OnTileHit_PointerUp.Add(this, [this](Tile, Vector3) { OnHitRelease(); }));
    heard.Add(core->OnTileHit_Completed.Add(this, [this](Tile) { OnHitRelease(); }));
}

void ParticleSystemModifierOnHit::OnHitPress() {
    StopRoutines();
    Calm(0, 1);
}

void ParticleSystemModifierOnHit::OnHitRelease() {
    StopRoutines();
    RunRoutine(EaseBack());
}

// At a decayRate of 5 the way back takes about 0.2 seconds. The last step may pass 1, so the share
// is clamped, or the speed and rate would overshoot their idle values.
Routine ParticleSystemModifierOnHit::EaseBack() {
    for (float share = 0; share < 1;) {
        share += decayRate * Time::Delta();
        Calm(Clamp01(share), share);
        co_await NextFrame();
    }
}

// A share of 0 is the full excitement and 1 is rest. With an original rate of 10 and a multiplier
// of 5, shares of 0, 0.5 and 1 give 50, 30 and 10.
void ParticleSystemModifierOnHit::Calm(float share, float colorAt) {
    auto& particles = *particleSystemToModify;
    particles.Play(false);
    particles.simulationSpeed = std::lerp(hitSimulationSpeed, idleSimulationSpeed, share);
    particles.rate = std::lerp(originalEmissionRate * emissionRateMultiplier, originalEmissionRate, share);
    particles.values.SetColor("_BaseColor", HitColorGradient.At(colorAt));
}

void ParticleSystemModifierOnHit::Describe(TypeBuilder<ParticleSystemModifierOnHit>& t) {
    using M = ParticleSystemModifierOnHit;
    t.Base<Component>();
    t.Fields<&M::particleSystemToModify, &M::decayRate, &M::idleSimulationSpeed, &M::hitSimulationSpeed,
             &M::emissionRateMultiplier, &M::HitColorGradient>();
    t.Operations<&M::OnHitPress, &M::OnHitRelease>();
}
REGISTER_COMPONENT(ParticleSystemModifierOnHit);

void TileGlossMaterialController::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::MoodColorChange,
                               {this, &TileGlossMaterialController::OnMoodColorChange});
}

void TileGlossMaterialController::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::MoodColorChange,
                                 {this, &TileGlossMaterialController::OnMoodColorChange});
}

void TileGlossMaterialController::OnMoodColorChange(const app::Message& message) {
    const auto color = message.data.Get<Color>();
    // Messages without a colour are ignored, and the material keeps its last one.
    if (!tileGlossMaterial || !color) return;
    for (const auto* property : {"_GlowTintColor1", "_GlowTintColor2"}) tileGlossMaterial->SetColor(property, *color);
}

void TileGlossMaterialController::Describe(TypeBuilder<TileGlossMaterialController>& t) {
    t.Base<Component>();
    t.Field<&TileGlossMaterialController::tileGlossMaterial>();
}
REGISTER_COMPONENT(TileGlossMaterialController);

}  // namespace themes
