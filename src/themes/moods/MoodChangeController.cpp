/*
 * Turns messages about mood, fever, stars, speed and effect switches into objects shown or hidden
 * and transitions played. OnEnable applies the current switches and attaches the handlers, and
 * OnDisable detaches them. OnMoodChange reads a code, where zero begins a run and other codes
 * choose an entry of moodEffect. The choice is kept in idxBck, which OnFeverColor also uses to
 * remember what it hid, so a mood that comes during fever can be stored there and shown
 * afterwards.
 */
#include "themes/moods/MoodChangeController.h"

#include "app/LogV2.h"
#include "app/MessagePayloads.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/GameSettingInitial.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/StarCrownManager.h"
#include "themes/core/Indexed.h"
#include "themes/moods/ProgressiveMoodVFXHandler.h"

namespace themes {

using app::MessageBus;
using app::MessageBusType;
using gameplay::GamePlayCore;

namespace {

bool IsInFever() { return GamePlayCore::Instance() && GamePlayCore::Instance()->IsInFeverMode(); }

}  // namespace

void MoodChangeTransition::RunTransitionEffect() {
    if (_effects.empty()) return app::LogV2::LogWarning("No effects to run.");
    // Everything is hidden first so that the next effect is switched on afresh. With a single
    // effect the index stays 0, and it would otherwise simply remain active.
    ShowOnly(_effects, -1);
    ShowOnly(_effects, _effectIndex);
    // With three effects the calls show 0, 1, 2 and then 0 again.
    _effectIndex = (_effectIndex + 1) % static_cast<int>(_effects.size());
}

void MoodChangeTransition::Describe(TypeBuilder<MoodChangeTransition>& t) {
    t.Base<Component>();
    t.Field<&MoodChangeTransition::_effects>();
}
REGISTER_COMPONENT(MoodChangeTransition);

// --- what it hears

void MoodChangeController::OnCreate() {
    OnSpeedChange(1);
    // Where a fever variant is found, it overrides the value set in the field.
    if (const auto fever = gameplay::FeverModeController::VariantOfPlayer()) ignoreFeverMess = !fever->needSliceAnim;
    ShowOnly(starEffect, None);
    // Trimmed and put in capitals, so an id such as "halloween " matches as well.
    const auto theme = Upper(Trim(ThemeId()));
    Show(initialMoodChange, theme == "HALLOWEEN" || theme == "NEW_DEFAULT");
    if (config::GameSettingInitial::Instance()->bDevMode)
        MessageBus::Subscribe(MessageBusType::CreativeThemeChange,
                              {this, &MoodChangeController::OnCreativeThemeChange});
}

MessageBus::Listeners MoodChangeController::Listeners() {
    // OnEnable and OnDisable both take this list, so a message added here is also unsubscribed.
    return {{MessageBusType::MoodChange, {this, &MoodChangeController::OnMoodChange}},
            {MessageBusType::GameplayEndlessStart, {this, &MoodChangeController::OnEndlessStart}},
            {MessageBusType::FeverModeColor, {this, &MoodChangeController::OnFeverColor}}};
}

void MoodChangeController::OnEnable() {
    const auto core = GamePlayCore::Instance();
    // Toggle signals are not heard while the object is disabled, so the present state is read
    // here. This comes before the test for the progressive layers and so applies with them too.
    if (core) {
        Show(_moodEffectParent, core->GetVFXState(app::VfxId::MoodEffect));
        Show(_bgEffect, core->GetVFXState(app::VfxId::BGEffect));
    }
    if (ProgressiveMoodVFXHandler::IsInForce()) return;
    MessageBus::Subscribe(Listeners());
    gameplay::StarCrownManager::onStarChange.AddOnce(this, &MoodChangeController::OnStarChange);
    if (core) core->OnChangeCurrentScale.AddOnce(this, &MoodChangeController::OnSpeedChange);
    if (_signalBus) _signalBus->Subscribe<app::VfxToggleSignal>({this, &MoodChangeController::OnVfxToggled});
}

void MoodChangeController::OnDisable() {
    // Has to give the same answer as it did in OnEnable, since the handlers are removed under the
    // condition they were added under.
    if (ProgressiveMoodVFXHandler::IsInForce()) return;
    MessageBus::Unsubscribe(Listeners());
    gameplay::StarCrownManager::onStarChange.Remove(this, &MoodChangeController::OnStarChange);
    if (const auto core = GamePlayCore::Instance())
        core->OnChangeCurrentScale.Remove(this, &MoodChangeController::OnSpeedChange);
    if (_signalBus) _signalBus->Unsubscribe<app::VfxToggleSignal>({this, &MoodChangeController::OnVfxToggled});
}

std::string MoodChangeController::ThemeId() const { return _themeManager ? _themeManager->GetCurrentThemeID() : ""; }

// --- moods

// In the chorus fever may have a background of its own.
bool MoodChangeController::FeverTakesOver(int index) const {
    // The index counts from zero, so Chorus, which is 3, is reached by mood code 4.
    const auto& fever = app::Singleton::FeatureConfig()->FeverMode;
    return index == Chorus && moodFever && fever.IsEnabled() && fever.Config().IsEnableBackground &&
           !fever.Config().IsThemeExcluded(ThemeId());
}

void MoodChangeController::PlayTransitionEffect(bool withAnimator) {
    // Without a particle system a star falls back on the animator's trigger.
    if (!withAnimator && particleTransition) return particleTransition->Play();
    if (anim) anim->SetTrigger(ANIM_TRANS);
}

void MoodChangeController::OnMoodChange(const app::Message& message) {
    const auto code = message.data.Get<int>();
    if (!code) return;
    // Such a theme gets no effects or transitions from here. Code 4 alone can go further, and then
    // the effects are hidden and idxBck is set to Chorus.
    if (_themeManager && _themeManager->IsNotUsingDefaultMoodChange(ThemeId())) {
        Show(initialMoodChange, false);
        if (!FeverTakesOver(*code - 1)) return;
        ShowOnly(moodEffect, None);
        idxBck = Chorus;
        return;
    }
    if (*code == 0) return BeginRun();
    if (*code > 0) Show(initialMoodChange, false);
    // With five effects, code 2 gives index 1, code 9 gives 4 and a negative code gives 0. With no
    // effects a positive code gives -1, which is None.
    const int target = *code < 0 ? 0 : std::min(*code, static_cast<int>(moodEffect.size())) - 1;
    // During fever, unless it is ignored, the objects stay as they are and the new target is
    // merely stored in idxBck.
    if (ignoreFeverMess || !IsInFever()) {
        if (target != idxBck) PlayTransitionEffect(true);
        if (!FeverTakesOver(target)) Show(moodFever, false);
        ShowOnly(moodEffect, FeverTakesOver(target) ? None : target);
    }
    // Stored after the comparison above, which needs the previous mood to tell whether a
    // transition is due.
    idxBck = target;
    if (moodChangeTransition) moodChangeTransition->RunTransitionEffect();
}

void MoodChangeController::BeginRun() {
    ShowOnly(moodEffect, None);
    // The exchange stands first so that the flag is cleared whatever the other conditions say. The
    // first run starts without a transition, and later ones play it if the last mood was not index
    // 0.
    if (!std::exchange(firstTimePlay, false) && idxBck != 0 && !IsInFever()) PlayTransitionEffect(true);
    // Index 0 is noted though no effect is shown, so a following code 1 shows its effect without a
    // transition.
    idxBck = 0;
}

void MoodChangeController::OnFeverColor(const app::Message& message) {
    const auto color = message.data.Get<Color>();
    if (ignoreFeverMess || !color) return;
    // White brings back what another colour hid. The initial effect is the exception: it stays
    // hidden, and idxBck passes from Initial to None.
    if (*color == Color::White) {
        Show(EntryAt(moodEffect, idxBck), true);
        if (idxBck == Initial) idxBck = None;
    } else if (initialMoodChange && initialMoodChange->IsActive()) {
        // This object is not in moodEffect, so Initial stands in for an index.
        initialMoodChange->SetActive(false);
        idxBck = Initial;
    } else {
        // The objects themselves are asked, because after BeginRun idxBck is 0 while no effect is
        // active.
        const auto shown = std::ranges::find_if(moodEffect, [](const auto& each) { return each && each->IsActive(); });
        idxBck = shown == moodEffect.end() ? None : static_cast<int>(shown - moodEffect.begin());
        Show(EntryAt(moodEffect, idxBck), false);
    }
}

// --- all else

void MoodChangeController::OnStarChange(int star, bool) {
    // Stars count from one, so star 1 lights entry 0. A star without an entry plays no transition
    // either.
    if (!HasIndex(starEffect, star - 1)) return;
    PlayTransitionEffect(false);
    // Effects of earlier stars are not hidden, so they add up.
    Show(EntryAt(starEffect, star - 1), true);
}

void MoodChangeController::OnSpeedChange(float scale) {
    if (anim) anim->speed = scale;
}

void MoodChangeController::OnVfxToggled(const app::VfxToggleSignal& signal) {
    if (signal.VfxId == app::VfxId::MoodEffect) Show(_moodEffectParent, signal.IsActive);
    if (signal.VfxId == app::VfxId::BGEffect) Show(_bgEffect, signal.IsActive);
}

void MoodChangeController::OnCreativeThemeChange(const app::Message& message) {
    const auto drawings = message.data.Get<app::CreativeThemeChangeEventData>();
    // This can switch the transition off but does not switch it on again.
    if (drawings && !drawings->enableMoodChangeTransitionFX && moodChangeTransition)
        moodChangeTransition->Object()->SetActive(false);
}

void MoodChangeController::Describe(TypeBuilder<MoodChangeController>& t) {
    using M = MoodChangeController;
    t.Base<Component>();
    t.Fields<&M::anim, &M::moodEffect, &M::moodFever, &M::initialMoodChange, &M::starEffect, &M::particleTransition,
             &M::moodChangeTransition, &M::_bgEffect, &M::_moodEffectParent, &M::ignoreFeverMess>();
    t.InjectOptional<&M::_signalBus>();
    t.InjectOptional<&M::_themeManager>();
}
REGISTER_COMPONENT(MoodChangeController);

}  // namespace themes
