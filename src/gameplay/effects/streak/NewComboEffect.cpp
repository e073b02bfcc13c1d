/*
 * Turns the grade of a press into a word and, for GREAT and PERFECT, into a stage of the streak.
 * OnGraded and OnShielded settle on a TextEffectType and pass it first to PlayTextEffect, then to
 * PlayParticleEffect. The streak is read from Counter at that moment, so the count has to be up to
 * date before the event is raised. OnCreate prepares the milestones on which both the stage and
 * IsStreakTransition depend.
 */
#include "gameplay/effects/streak/NewComboEffect.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/motion/ClipPlayer.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/streak/PerfectContinuity.h"

namespace gameplay {

void NewComboEffect::OnCreate() {
    // Kept from here on, so that OnDisable removes its handler from the same core to which
    // OnEnable added it.
    core = GamePlayCore::Instance();
    const auto config = app::Singleton::FeatureConfig()->AccuracyText.Config();
    _streakMilestone = config.GetStreakPerfectValidated();
    _streakLast = config.StreakPerfectLast;
    // Adds milestones until there is an effect for the stretch before the first one and for each
    // one after it. With {10, 25}, a step of 50 and five effects, 75 and 125 are added; then 4 + 1
    // is no longer below 5.
    while (!_streakMilestone.empty() && _streakLast > 0 && _streakMilestone.size() + 1 < _perfectEffects.size())
        _streakMilestone.push_back(_streakMilestone.back() + _streakLast);
    Show(_comboEffectRoot, !core || core->GetVFXState(app::VfxId::TextScoreVFX));
}

void NewComboEffect::OnStart() { _perfectTextEffect->ShowPerfect(0); }

void NewComboEffect::OnEnable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &NewComboEffect::OnGraded);
    if (core) core->OnShieldHit_Completed.Add(this, &NewComboEffect::OnShielded);
    if (_signalBus) _signalBus->Subscribe<app::VfxToggleSignal>({this, &NewComboEffect::OnVfxToggled});
}

void NewComboEffect::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &NewComboEffect::OnGraded);
    if (core) core->OnShieldHit_Completed.Remove(this, &NewComboEffect::OnShielded);
    if (_signalBus) _signalBus->Unsubscribe<app::VfxToggleSignal>({this, &NewComboEffect::OnVfxToggled});
}

void NewComboEffect::OnVfxToggled(const app::VfxToggleSignal& signal) {
    if (signal.VfxId == app::VfxId::TextScoreVFX) Show(_comboEffectRoot, signal.IsActive);
}

void NewComboEffect::OnGraded(const OnTileHit_PointerDownArgs& args) {
    const auto type = GetTextEffectType(args.Hit, args.IsTooEarly);
    PlayTextEffect(type);
    PlayParticleEffect(type);
}

void NewComboEffect::OnShielded(const Ref<TileBase>&, Vector3) {
    PlayTextEffect(TextEffectType::LATE);
    PlayParticleEffect(TextEffectType::LATE);
}

TextEffectType NewComboEffect::GetTextEffectType(HitPrecision hit, bool isTooEarly) const {
    switch (hit) {
        case HitPrecision::PERFECT:
            return TextEffectType::PERFECT;
        case HitPrecision::GREAT:
            // With GreatHitEffect switched off, a GREAT is answered as a PERFECT, in its word as
            // well as its particles.
            return !core || core->GetVFXState(app::VfxId::GreatHitEffect) ? TextEffectType::GREAT
                                                                          : TextEffectType::PERFECT;
        case HitPrecision::GOOD:
            return TextEffectType::GOOD;
        case HitPrecision::BAD:
            return isTooEarly ? TextEffectType::EARLY : TextEffectType::LATE;
        case HitPrecision::NONE:
            break;
    }
    return TextEffectType::None;
}

void NewComboEffect::PlayTextEffect(TextEffectType type) {
    const auto found = std::ranges::find(_precisionEffectConfigs, type, &PrecisionEffectConfig::Hit);
    // A type without an entry returns before anything is hidden, so the last word stays up.
    if (found == _precisionEffectConfigs.end()) return;
    // The found word is hidden along with the rest, so that one already up is shown afresh.
    for (const auto& config : _precisionEffectConfigs)
        if (config.TextEffect) config.TextEffect->OnHideEffect();
    if (found->TextEffect) found->TextEffect->OnShowEffect(0);
}

void NewComboEffect::PlayParticleEffect(TextEffectType type) {
    if (type != TextEffectType::PERFECT && type != TextEffectType::GREAT) {
        if (_commonEffect) _commonEffect->OnShowEffect(0);
        return _perfectTextEffect->ShowPerfect(0);
    }
    const int streak = Counter::current_perfect_streak;
    if (!_perfectEffects.empty()) {
        // The index of the first milestone above the streak is also the number of those reached,
        // provided the list ascends. With {10, 25} and three effects, a streak of 9 gives stage 0,
        // 10 gives 1, and 25 or more gives 2, the last.
        const auto reached =
            std::ranges::find_if(_streakMilestone, [streak](int milestone) { return milestone > streak; });
        const int stage =
            static_cast<int>(std::min(reached - _streakMilestone.begin(), std::ssize(_perfectEffects) - 1));
        const auto& effect = _perfectEffects[stage];
        // A gap in the list ends the whole method: the number, its clip and the milestone event
        // are passed over too.
        if (!effect)
            return Log::Warning(
                Format("[NewComboEffect] _perfectEffects[{0}] is null. Check Inspector assignment.", stage));
        // ParticleEffect plays without activating its object, so that is done here.
        effect->Object()->SetActive(true);
        effect->OnShowEffect(0);
    }
    _perfectTextEffect->Object()->SetLocalRotation({0, 0, static_cast<float>(Random::Int(0, 15))});
    _perfectTextEffect->ShowPerfect(streak);
    if (_perfectTextAnimation) _perfectTextAnimation->Play();
    if (!IsStreakTransition(streak)) return;
    if (_transitionEffect) _transitionEffect->OnShowEffect(0);
    OnStreakMilestoneAchieved.Raise();
}

bool NewComboEffect::IsStreakTransition(int streak) const {
    if (_streakMilestone.empty()) return false;
    if (std::ranges::count(_streakMilestone, streak)) return true;
    // Past the list, a transition comes at every further _streakLast: after a last milestone of
    // 125 with a step of 50, 175 and 225 count but 150 does not. The test for 0 keeps the
    // remainder from dividing by it.
    const int beyond = streak - _streakMilestone.back();
    return beyond > 0 && _streakLast != 0 && beyond % _streakLast == 0;
}

void Describe(EnumBuilder<TextEffectType>& e) {
    using enum TextEffectType;
    e.Values<None, PERFECT, GREAT, GOOD, LATE, EARLY>();
}

void NewComboEffect::PrecisionEffectConfig::Describe(TypeBuilder<PrecisionEffectConfig>& t) {
    t.Fields<&PrecisionEffectConfig::Hit, &PrecisionEffectConfig::TextEffect>();
}

void NewComboEffect::Describe(TypeBuilder<NewComboEffect>& t) {
    using N = NewComboEffect;
    t.Base<Component>();
    t.Fields<&N::_precisionEffectConfigs, &N::_transitionEffect, &N::_commonEffect, &N::_perfectEffects,
             &N::_perfectTextEffect, &N::_perfectTextAnimation, &N::_comboEffectRoot>();
    t.InjectOptional<&N::_signalBus>();
}
REGISTER_COMPONENT(NewComboEffect);

}  // namespace gameplay
