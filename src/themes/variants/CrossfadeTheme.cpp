/*
 * Changes the background at once through ThemeController, while a copy of the old picture lies
 * above it and fades out. When that fade ends, the objects of the other moods are hidden. Stars 1
 * and 2 show their objects ahead of the mood, and ShowBlurBG fades in a copy of the current
 * background as a cover.
 */
#include "themes/variants/CrossfadeTheme.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "themes/core/Indexed.h"

namespace themes {

void CrossfadeTheme::OnEnable() {
    for (const auto& part : {_blurRender, _bgTrial})
        if (part) part->SetEnabled(false);
    ThemeController::OnEnable();
}

void CrossfadeTheme::ChangeBgMainSprite(int index) {
    // Has to be read before the base call, which may replace the sprite.
    const auto before = bgSprite ? bgSprite->sprite : nullptr;
    ThemeController::ChangeBgMainSprite(index);
    const auto arrive = [this, index] {
        if (_blurRender) _blurRender->SetEnabled(false);
        ShowOnly(_effectsPhase, index);
    };
    if (!_blurRender) return arrive();
    // An earlier fade holds an older index in its arrive, so it is ended before a new one begins.
    KillTweens(_blurRender);
    if (!before) return arrive();
    ShowPicture(_blurRender, before, 1);
    FadeTo(_blurRender, 0, FADE_DURATION).With(Ease::Linear).OnComplete(this, arrive);
}

void CrossfadeTheme::OnChangeActionPhase(const app::Message& message) {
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

}  // namespace themes
