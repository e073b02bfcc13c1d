/*
 * Maps a grade to its list of effects and plays them. Graded presses and shield hits both end in
 * PlayEffect, which clears the effects of all grades before it shows those of the new one. The
 * streak comes from Counter at that moment, and effects whose entry lacks ShowCombo are given 0
 * instead.
 */
#include "gameplay/effects/streak/NormalComboEffect.h"

#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"

namespace gameplay {

void NormalComboEffect::OnEnable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &NormalComboEffect::OnGraded);
    if (const auto core = GamePlayCore::Instance())
        core->OnShieldHit_Completed.Add(this, &NormalComboEffect::OnShielded);
}

void NormalComboEffect::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &NormalComboEffect::OnGraded);
    if (const auto core = GamePlayCore::Instance())
        core->OnShieldHit_Completed.Remove(this, &NormalComboEffect::OnShielded);
}

void NormalComboEffect::PlayEffect(HitPrecision hit) {
    const auto found = std::ranges::find(_precisionEffectConfigs, hit, &PrecisionEffectConfig::Hit);
    // A grade without an entry changes nothing, so what the last one showed stays up.
    if (found == _precisionEffectConfigs.end()) return;
    // Hiding is finished before any showing starts; otherwise an effect listed under two grades
    // could be hidden again right after it was shown.
    for (const auto& config : _precisionEffectConfigs)
        for (const auto& effect : config.Effects)
            if (effect) effect->OnHideEffect();
    const int streak = Counter::current_perfect_streak;
    for (const auto& effect : found->Effects)
        if (effect) effect->OnShowEffect(found->ShowCombo ? streak : 0);
}

void NormalComboEffect::PrecisionEffectConfig::Describe(TypeBuilder<PrecisionEffectConfig>& t) {
    t.Fields<&PrecisionEffectConfig::Hit, &PrecisionEffectConfig::Effects, &PrecisionEffectConfig::ShowCombo>();
}

void NormalComboEffect::Describe(TypeBuilder<NormalComboEffect>& t) {
    t.Base<Component>();
    t.Field<&NormalComboEffect::_precisionEffectConfigs>();
}
REGISTER_COMPONENT(NormalComboEffect);

}  // namespace gameplay
