/*
 * Lifts veils at the first two stars and lays covers over the theme when asked by ShowBlurBG.
 */
#include "themes/variants/ThemeFaded.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "themes/core/Indexed.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {

void ThemeFaded::OnEnable() {
    // Both lists are pruned before use, because the loops here call their entries unchecked.
    std::erase(blurEffect, nullptr);
    std::erase(blurTrialThemes, nullptr);
    for (const auto& veil : blurEffect) veil->SetEnabled(false);
    ThemeController::OnEnable();
}

void ThemeFaded::OnChangeActionPhase(const app::Message& message) {
    const int phase = message.data.Get<int>(0);
    if (phase != 1 && phase != 2) return;
    if (bgVS) bgVS->SetState(phase);
    Tween last;
    for (const auto& veil : blurEffect) {
        veil->SetEnabled(true);
        last = FadeTo(veil, 0, FADE_DURATION);
    }
    // Hangs on the last veil's fade alone; as they start together and take the same time, that
    // marks the end of them all.
    last.OnComplete(this, [this, phase] { ShowOnly(effectsPhase, phase); });
}

void ThemeFaded::ShowBlurBG(Callback<> done) {
    // With no cover there is no fade to wait for, so the caller hears at once.
    if (blurTrialThemes.empty()) return Report(done);
    for (const auto& cover : blurTrialThemes) {
        cover->SetEnabled(true);
        // Every cover carries the callback, but Report lets only the first through.
        FadeCoverIn(cover, fadeOutDuration, done);
    }
}

void ThemeFaded::Describe(TypeBuilder<ThemeFaded>& t) {
    t.Base<ThemeWithCover>();
    t.Fields<&ThemeFaded::bgVS, &ThemeFaded::effectsPhase, &ThemeFaded::blurEffect, &ThemeFaded::blurTrialThemes>();
}
REGISTER_COMPONENT(ThemeFaded);

}  // namespace themes
