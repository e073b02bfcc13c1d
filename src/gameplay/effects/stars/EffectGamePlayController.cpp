/*
 * Receives the star number as a message and starts what celebrates it. OnActionPhase filters the
 * message, clears an old word, then calls Praise for the third star and shows the row of icons.
 * Praise takes one of two ways by the feature flag: EffectSongEnd, which makes the board wait, or
 * a clip with a visual state and the finish sound.
 */
#include "gameplay/effects/stars/EffectGamePlayController.h"

#include "app/LogV2.h"
#include "app/Message.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/stars/EffectSongEnd.h"
#include "gameplay/effects/stars/ReachPointEffect.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "themes/ThemeProviders.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

void EffectGamePlayController::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ActionPhaseBG, {this, &EffectGamePlayController::OnActionPhase});
}

void EffectGamePlayController::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::ActionPhaseBG, {this, &EffectGamePlayController::OnActionPhase});
}

void EffectGamePlayController::OnActionPhase(const app::Message& message) {
    const auto core = GamePlayCore::Instance();
    const auto star = message.data.Get<int>();
    // The exchange stands last, so a message without a number, or one that comes while the core is
    // skipping, leaves the remembered star alone. Hearing 2, 2, 3 celebrates 2 and 3 once each; a
    // 0 in between is stored too, so the same star can be celebrated again after it.
    if (!star || (core && core->IsSkipping) || std::exchange(_star, *star) == *star) return;
    if (player::GlobalService::Instance()->IsChallengeMode() || _star < 1) return;
    // Has to come before Praise, which may set a word that this would wipe out.
    if (stateUnlockEndlessMode) stateUnlockEndlessMode->SetState(0);
    if (_star == 3) Praise();
    if (reachPointEffect) reachPointEffect->Show(_star);
    songs::AudioEffectManager::Instance()->PlayStarCrownShow();
}

void EffectGamePlayController::Praise() {
    const int state = Counter::GetTextStateWhenFinishSong();
    if (app::Singleton::FeatureConfig()->SongEndEffect.IsEnabled()) {
        if (_effectSongEnd) return _effectSongEnd->ShowEffect(state);
        // With no effect to show the praise, nothing else here would release the board, so it is
        // told at once not to wait.
        if (_signalBus) _signalBus->Fire(app::SongEndEffectSignal{false});
        return;
    }
    // The way without the flag; the finish sound plays even if there is no clip player.
    if (endless) {
        if (stateUnlockEndlessMode) stateUnlockEndlessMode->SetState(state);
        endless->Play();
    }
    PlaySongFinishSound();
}

void EffectGamePlayController::PlaySongFinishSound() {
    // There may be no controller, no theme, or a theme without sounds; each leaves the clip null,
    // which selects the default sound.
    const Ref<themes::ThemeController> theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    const auto sounds = theme.As<themes::IThemeSFXProvider>();
    const Asset<AudioClip> clip = sounds ? sounds->GetSongFinishSound() : nullptr;
    app::LogV2::Log(clip ? "[EffectGamePlayController] Playing Theme SongFinishSound: " + clip->Name()
                         : "[EffectGamePlayController] Playing Default SongFinishSound");
    songs::AudioEffectManager::Instance()->PlaySongFinishSound(clip);
}

void EffectGamePlayController::Describe(TypeBuilder<EffectGamePlayController>& t) {
    using E = EffectGamePlayController;
    t.Base<Component>();
    t.Fields<&E::reachPointEffect, &E::_effectSongEnd, &E::endless, &E::stateUnlockEndlessMode>();
    // Both are optional and may stay null, which is why they are tested before use.
    t.InjectOptional<&E::_cosmeticController>();
    t.InjectOptional<&E::_signalBus>();
}
REGISTER_COMPONENT(EffectGamePlayController);

}  // namespace gameplay
