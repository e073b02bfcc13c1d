/*
 * Shows one of four words with its sound and tells the board when to wait. The hold starts in
 * OnStart, is renewed by ShowEffect and ends after the routine's two pauses, or in OnDisable if
 * that comes first.
 */
#include "gameplay/effects/stars/EffectSongEnd.h"

#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

// A challenge gets no praise, so its board has nothing to wait for.
void EffectSongEnd::OnStart() {
    if (app::Singleton::FeatureConfig()->SongEndEffect.IsEnabled() &&
        !player::GlobalService::Instance()->IsChallengeMode())
        HoldBoard(true);
}

// A stopped routine never reaches its own release, so the board is released here.
void EffectSongEnd::OnDisable() {
    praising.Stop();
    HoldBoard(false);
}

void EffectSongEnd::HoldBoard(bool on) {
    if (_signalBus) _signalBus->Fire(app::SongEndEffectSignal{on});
}

void EffectSongEnd::HideTexts() {
    for (const auto& text : _textEffects)
        if (text) text->Object()->SetActive(false);
}

// Whole-number division forms the groups: 5 gives 7 / 4 = 1 and 6 gives 8 / 4 = 2. Without the
// range check 0 would yield the first word and 11 the last.
int EffectSongEnd::GetEffectStateIndex(int stateFinish) {
    if (stateFinish < 1 || stateFinish > 10) return -1;
    return (stateFinish + 2) / 4;  // 1; 2 to 5; 6 to 9; 10
}

void EffectSongEnd::ShowEffect(int state) {
    // Stopping the old routine keeps its late release from freeing the board during the new
    // praise.
    praising.Stop();
    praising = RunRoutine(Praise(state));
}

Routine EffectSongEnd::Praise(int state) {
    // After a replay it comes a second time.
    HideTexts();
    // Held for both pauses even if the state has no word.
    HoldBoard(true);
    co_await Seconds(_delayShowEffect);
    if (const int index = GetEffectStateIndex(state); index >= 0) {
        // The lists may be shorter than four or have gaps; then the word or the sound is left out.
        if (index < std::ssize(_textEffects) && _textEffects[index]) _textEffects[index]->Object()->SetActive(true);
        if (app::Singleton::FeatureConfig()->SongEndEffect.Config().EnableSFX && index < std::ssize(_soundEffects))
            songs::AudioEffectManager::Instance()->PlaySound(_soundEffects[index], 1, false);
    }
    co_await Seconds(_durationEffect);
    HoldBoard(false);
}

void EffectSongEnd::Describe(TypeBuilder<EffectSongEnd>& t) {
    using E = EffectSongEnd;
    t.Base<Component>();
    t.Fields<&E::_textEffects, &E::_soundEffects, &E::_delayShowEffect, &E::_durationEffect>();
    t.InjectOptional<&E::_signalBus>();
}
REGISTER_COMPONENT(EffectSongEnd);

}  // namespace gameplay
