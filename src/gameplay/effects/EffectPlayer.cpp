/*
 * Offers two ways to play a hit effect behind one interface: switching an object on for a while,
 * or starting a list of particle systems. The first puts its timer in OnEnable, so Play merely has
 * to switch the object.
 */
#include "gameplay/effects/EffectPlayer.h"

#include "engine/draw/ParticleSystem.h"

namespace gameplay {

void EnableEffectPlayer::Play() {
    Object()->SetActive(false);  // begins anew when it is still on
    Object()->SetActive(true);
}

void EnableEffectPlayer::Clear() { Object()->SetActive(false); }

void EnableEffectPlayer::OnEnable() {
    // Started here and not in Play, so an object that something else switches on goes off again as
    // well.
    if (_duration > 0) RunRoutine(HideLater());
}

Routine EnableEffectPlayer::HideLater() {
    co_await Seconds(_duration);
    Object()->SetActive(false);
}

void EnableEffectPlayer::Describe(TypeBuilder<EnableEffectPlayer>& t) {
    t.Base<EffectPlayer>();
    t.Field<&EnableEffectPlayer::_duration>();
}
REGISTER_COMPONENT(EnableEffectPlayer);

void ParticleEffectPlayer::Play() {
    for (const auto& particles : _onPlay)
        if (particles) particles->Play();
}

void ParticleEffectPlayer::Clear() {
    // Also takes away the particles already in the air, which stopping alone would leave to die
    // out.
    for (const auto& particles : _onPlay)
        if (particles) particles->StopAndClear();
}

void ParticleEffectPlayer::Describe(TypeBuilder<ParticleEffectPlayer>& t) {
    t.Base<EffectPlayer>();
    t.Field<&ParticleEffectPlayer::_onPlay>();
}
REGISTER_COMPONENT(ParticleEffectPlayer);

}  // namespace gameplay
