/*
 * Fades its star pictures in slowly, over three seconds, and its cover in one.
 */
#pragma once
#include "themes/variants/PhaseFadeTheme.h"

namespace themes {

class ShapeOfYouTheme : public PhaseFadeTheme {
public:
    static constexpr float FADE_DURATION = 3;

    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override { Cover(1, done); }
};

}  // namespace themes
