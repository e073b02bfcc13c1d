/*
 * Fades a theme's pictures as moods and stars arrive, and covers them at the end of a trial. Moods
 * come in through ChangeBgMainSprite and stars through OnChangeActionPhase; the answer is an
 * overlay that fades out, a picture that fades in, or veils that lift. Objects of other phases are
 * hidden in the completion of a fade, so a fade that is replaced has to be ended first. Covers go
 * from ShowBlurBG through FadeCoverIn to Report, and a theme that lacks its cover calls Report
 * directly, so that the caller still hears back.
 */
#include "themes/variants/FadingThemes.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "themes/audio/AudioReact.h"
#include "themes/core/Indexed.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {

namespace {

// Switches on both the renderer and its object, since some themes here hide their parts with
// SetEnabled and others with SetActive.
void ShowPicture(const Ref<SpriteRenderer>& renderer, const Asset<Sprite>& picture, float alpha) {
    renderer->sprite = picture;
    renderer->color = Color::White.WithAlpha(alpha);
    renderer->SetEnabled(true);
    renderer->Object()->SetActive(true);
}

}  // namespace

void ThemeWithCover::FadeCoverIn(const Ref<SpriteRenderer>& cover, float seconds, const Callback<>& done) {
    FadeTo(cover, 1, seconds).OnComplete(this, [this, done] { Report(done); });
}

void ThemeWithCover::Report(const Callback<>& done) {
    // The flag falls before done runs, so a call that done itself sets off cannot report again.
    if (std::exchange(canCallback, false)) done();
}

// --- crossfade

void CrossfadeTheme::OnEnable() {
    for (const auto& part : {_blurRender, _bgTrial})
        if (part) part->SetEnabled(false);
    ThemeController::OnEnable();
}

void CrossfadeTheme::ChangeBgMainSprite(int index) {
    // Kept before the base call puts the new sprite in its place; the overlay needs the old one.
    const auto before = bgSprite ? bgSprite->sprite : nullptr;
    ThemeController::ChangeBgMainSprite(index);
    const auto arrive = [this, index] {
        if (_blurRender) _blurRender->SetEnabled(false);
        ShowOnly(_effectsPhase, index);
    };
    if (!_blurRender) return arrive();
    // The arrive of an earlier fade would bring back the objects of an older mood.
    KillTweens(_blurRender);
    // The first background has nothing to fade from, so its objects come at once.
    if (!before) return arrive();
    ShowPicture(_blurRender, before, 1);
    FadeTo(_blurRender, 0, FADE_DURATION).With(Ease::Linear).OnComplete(this, arrive);
}

void CrossfadeTheme::OnChangeActionPhase(const app::Message& message) {
    // A message without a number reads as 0 and does nothing. The star's objects join those
    // already shown, which stay until the next arrive.
    if (const int star = message.data.Get<int>(0); star == 1 || star == 2) Show(EntryAt(_effectsPhase, star), true);
}

void CrossfadeTheme::ShowBlurBG(Callback<> done) {
    if (!_bgTrial || !bgSprite) return Report(done);
    ShowPicture(_bgTrial, bgSprite->sprite, 0);
    FadeCoverIn(_bgTrial, 1, done);
}

void CrossfadeTheme::Describe(TypeBuilder<CrossfadeTheme>& t) {
    t.Base<ThemeWithCover>();
    t.Fields<&CrossfadeTheme::_effectsPhase, &CrossfadeTheme::_blurRender, &CrossfadeTheme::_bgTrial>();
}
REGISTER_COMPONENT(ThemeChina);
REGISTER_COMPONENT(ThinkingOutLoudTheme);
REGISTER_COMPONENT(LetItGoTheme);
REGISTER_COMPONENT(XmasTheme);

void ThemeJapan::OnChangeActionPhase(const app::Message& message) {
    // Read without a default, because star 0 is a state of its own for stateEffectFollowStar and
    // must differ from a missing number.
    const auto star = message.data.Get<int>();
    if (!star || *star > 3) return;
    if (stateEffectFollowStar) return stateEffectFollowStar->SetState(*star);
    // Star 2 shows entry 1 and star 3 entry 2, where the base would show entry 1 at star 1.
    if (*star >= 2) Show(EntryAt(_effectsPhase, *star - 1), true);
}

void ThemeJapan::Describe(TypeBuilder<ThemeJapan>& t) {
    t.Base<CrossfadeTheme>();
    t.Field<&ThemeJapan::stateEffectFollowStar>();
}
REGISTER_COMPONENT(ThemeJapan);

// --- a picture for each star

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
    // A full copy of the picture before stands in while the new one climbs from alpha 0.
    if (blurEffect && before) ShowPicture(blurEffect, before->sprite, 1);
    ShowPicture(arriving, arriving->sprite, 0);
    changeTween = FadeTo(arriving, 1, seconds).OnComplete(this, [this, phase] {
        if (blurEffect) blurEffect->Object()->SetActive(false);
        // Goes through the whole list, as stars may be skipped: at phase 2 of three pictures, 0
        // and 1 both go off.
        for (int i = 0; i < std::ssize(effectsPhase); ++i)
            if (const auto picture = EntryAt(effectsPhase, i)) picture->Object()->SetActive(i == phase);
    });
}

void PhaseFadeTheme::Cover(float seconds, const Callback<>& done) {
    // Follows curPhase, which changes as a fade starts, so a cover laid in mid-fade already has
    // the arriving picture.
    const auto shown = NearestEntry(effectsPhase, curPhase);
    if (!bgTrial || !shown) return Report(done);
    ShowPicture(bgTrial, shown->sprite, 0);
    FadeCoverIn(bgTrial, seconds, done);
}

void PhaseFadeTheme::Describe(TypeBuilder<PhaseFadeTheme>& t) {
    t.Base<ThemeWithCover>();
    t.Fields<&PhaseFadeTheme::effectsPhase, &PhaseFadeTheme::blurEffect, &PhaseFadeTheme::bgTrial>();
}

void ShapeOfYouTheme::OnChangeActionPhase(const app::Message& message) {
    if (const int star = message.data.Get<int>(0); star == 1 || star == 2) ShowPhase(star, FADE_DURATION);
}
REGISTER_COMPONENT(ShapeOfYouTheme);

void VisualTheme::OnEnable() {
    PhaseFadeTheme::OnEnable();
    // Enabling the theme again finds the component added the first time.
    song = Object()->GetOrAddComponent<QuietSongCopy>();
    song->Follow(auReacts);
}

void VisualTheme::OnDisable() {
    PhaseFadeTheme::OnDisable();
    if (song) song->Leave();
}

// Relies on OnEnable having set song.
void VisualTheme::OnFrame() { song->CountFrame(frame2Visual, powerFFT); }

void VisualTheme::OnChangeActionPhase(const app::Message& message) {
    // Unlike ShapeOfYouTheme it answers star 3 as well, and fades in a tenth of a second.
    if (const int star = message.data.Get<int>(0); star >= 1 && star <= 3) ShowPhase(star, 0.1f);
}

void VisualTheme::Describe(TypeBuilder<VisualTheme>& t) {
    t.Base<PhaseFadeTheme>();
    t.Fields<&VisualTheme::frame2Visual, &VisualTheme::powerFFT, &VisualTheme::auReacts>();
}
REGISTER_COMPONENT(VisualTheme);

// --- a veil

void ThemeFaded::OnEnable() {
    // Empty slots go first, since the loops below and in the other methods use the entries without
    // a check.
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
    // The veils all fade for the same time, so the last one's end stands for all of them.
    last.OnComplete(this, [this, phase] { ShowOnly(effectsPhase, phase); });
}

void ThemeFaded::ShowBlurBG(Callback<> done) {
    if (blurTrialThemes.empty()) return Report(done);
    for (const auto& cover : blurTrialThemes) {
        cover->SetEnabled(true);
        // Every cover carries the same done, and Report lets the first to finish through.
        FadeCoverIn(cover, fadeOutDuration, done);
    }
}

void ThemeFaded::Describe(TypeBuilder<ThemeFaded>& t) {
    t.Base<ThemeWithCover>();
    t.Fields<&ThemeFaded::bgVS, &ThemeFaded::effectsPhase, &ThemeFaded::blurEffect, &ThemeFaded::blurTrialThemes>();
}
REGISTER_COMPONENT(ThemeFaded);

}  // namespace themes
