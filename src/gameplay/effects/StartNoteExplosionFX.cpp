/*
 * Plays the burst and its sounds when the game starts, provided that the feature is both included
 * and enabled. The start event leads to a routine, which either gathers first or bursts at once,
 * depending on the configured type.
 */
#include "gameplay/effects/StartNoteExplosionFX.h"

#include "app/OffloadFeatureType.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/GamePlayCore.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

void StartNoteExplosionFX::OnEnable() {
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.AddOnce(this, &StartNoteExplosionFX::OnGameStart);
}

void StartNoteExplosionFX::OnDisable() {
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Remove(this, &StartNoteExplosionFX::OnGameStart);
}

void StartNoteExplosionFX::OnGameStart(int) {
    // Without a manager to ask, there is no burst.
    const Ref<app::OffloadFeaturesManager> features = app::Singleton::OffloadFeaturesManager;
    if (features && features->IsIncludedAndEnabled(app::OffloadFeatureType::StartNoteExplosionVFX))
        RunRoutine(Explode());
}

// For the default type the gathering begins after 1 s and the closing sound comes 1.5 s later, at
// 2.5 s; for any other type it comes at once. A particle system that is not set is passed over,
// but its sound is still played.
Routine StartNoteExplosionFX::Explode() {
    const auto sounds = songs::AudioEffectManager::Instance();
    const auto& flag = app::Singleton::FeatureConfig()->StartExplode;
    if (flag.Config().ExplosionType == config::StartExplosionType::Default) {
        co_await Seconds(1);
        sounds->PlayActionPhaseExplosionBuildup();
        if (_buildUpExplosionFX) _buildUpExplosionFX->Play();
        co_await Seconds(1.5);
    } else if (_instantExplosionFX) {
        _instantExplosionFX->Play();
    }
    sounds->PlayActionPhaseExplosionExplode();
}

void StartNoteExplosionFX::Describe(TypeBuilder<StartNoteExplosionFX>& t) {
    t.Base<Component>();
    t.Fields<&StartNoteExplosionFX::_buildUpExplosionFX, &StartNoteExplosionFX::_instantExplosionFX>();
}
REGISTER_COMPONENT(StartNoteExplosionFX);

}  // namespace gameplay
