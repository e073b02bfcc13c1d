// What themes share that lay a cover over themselves when a trial has ended (ShowBlurBG), which reports at most once in
// the life of the theme.
#pragma once
#include "themes/core/ThemeController.h"

namespace themes {

class ThemeWithCover : public ThemeController {
protected:
    static void ShowPicture(const Ref<SpriteRenderer>& renderer, const Asset<Sprite>& picture, float alpha);
    void FadeCoverIn(const Ref<SpriteRenderer>& cover, float seconds, const Callback<>& done);
    void Report(const Callback<>& done);

private:
    bool canCallback = true;
};

}  // namespace themes
