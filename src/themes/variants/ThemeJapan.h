#pragma once
#include "themes/variants/CrossfadeTheme.h"

namespace themes {

// Its objects come a star later, or it has a look for each star.
class ThemeJapan : public CrossfadeTheme {
public:
    Ref<navigation::VisualState> stateEffectFollowStar;

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeJapan>& t);
};

}  // namespace themes
