/*
 * Gives themes the steps to set a picture, fade a cover in and report its end.
 */
#include "themes/variants/ThemeWithCover.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"

namespace themes {

void ThemeWithCover::ShowPicture(const Ref<SpriteRenderer>& renderer, const Asset<Sprite>& picture, float alpha) {
    renderer->sprite = picture;
    renderer->color = Color::White.WithAlpha(alpha);
    renderer->SetEnabled(true);
    renderer->Object()->SetActive(true);
}

void ThemeWithCover::FadeCoverIn(const Ref<SpriteRenderer>& cover, float seconds, const Callback<>& done) {
    FadeTo(cover, 1, seconds).OnComplete(this, [this, done] { Report(done); });
}

void ThemeWithCover::Report(const Callback<>& done) {
    // The flag drops before the callback runs, so neither a second cover nor a call from inside
    // done can report again.
    if (std::exchange(canCallback, false)) done();
}

}  // namespace themes
