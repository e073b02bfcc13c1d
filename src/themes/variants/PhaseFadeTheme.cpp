/*
 * Keeps one picture per phase and fades the next one in over a copy of the one before. ShowPhase
 * records the phase in curPhase and runs the fade in changeTween, whose completion hides the copy
 * and the other pictures. Cover later reads curPhase to lay the matching picture over the theme.
 */
#include "themes/variants/PhaseFadeTheme.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "themes/core/Indexed.h"

namespace themes {

void PhaseFadeTheme::OnEnable() {
    for (const auto& part : {blurEffect, bgTrial})
        if (part) part->Object()->SetActive(false);
    ThemeController::OnEnable();
}

// A fade that still runs is completed first, for its end would hide the new picture.
void PhaseFadeTheme::ShowPhase(int phase, float seconds) {
    changeTween.Kill(true);
    curPhase = phase;
    const auto arriving = NearestEntry(effectsPhase, phase), before = NearestEntry(effectsPhase, phase - 1);
    if (!arriving) return;
    if (blurEffect && before) ShowPicture(blurEffect, before->sprite, 1);
    ShowPicture(arriving, arriving->sprite, 0);
    changeTween = FadeTo(arriving, 1, seconds).OnComplete(this, [this, phase] {
        // The new picture is at full alpha by now, so the copy is no longer needed.
        if (blurEffect) blurEffect->Object()->SetActive(false);
        for (int i = 0; i < std::ssize(effectsPhase); ++i)
            if (const auto picture = EntryAt(effectsPhase, i)) picture->Object()->SetActive(i == phase);
    });
}

void PhaseFadeTheme::Cover(float seconds, const Callback<>& done) {
    const auto shown = NearestEntry(effectsPhase, curPhase);
    // With nothing to fade, done is reported at once, else the caller would go on waiting.
    if (!bgTrial || !shown) return Report(done);
    ShowPicture(bgTrial, shown->sprite, 0);
    FadeCoverIn(bgTrial, seconds, done);
}

void PhaseFadeTheme::Describe(TypeBuilder<PhaseFadeTheme>& t) {
    t.Base<ThemeWithCover>();
    t.Fields<&PhaseFadeTheme::effectsPhase, &PhaseFadeTheme::blurEffect, &PhaseFadeTheme::bgTrial>();
}

}  // namespace themes
