#pragma once
#include "engine/motion/Tween.h"
#include "themes/variants/ThemeWithCover.h"

namespace themes {

// A picture for each star, which fades in over the one before.
class PhaseFadeTheme : public ThemeWithCover {
public:
    std::vector<Ref<SpriteRenderer>> effectsPhase;
    Ref<SpriteRenderer> blurEffect;  // shows the one before meanwhile
    Ref<SpriteRenderer> bgTrial;

    void OnEnable() override;
    static void Describe(TypeBuilder<PhaseFadeTheme>& t);

protected:
    void ShowPhase(int phase, float seconds);
    void Cover(float seconds, const Callback<>& done);

private:
    int curPhase = 0;
    Tween changeTween;
};

}  // namespace themes
