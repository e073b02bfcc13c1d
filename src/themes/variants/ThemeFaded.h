#pragma once
#include "themes/variants/ThemeWithCover.h"

namespace themes {

// At the first two stars a veil lifts, and its background takes another state.
class ThemeFaded : public ThemeWithCover {
public:
    static constexpr float FADE_DURATION = 2;

    Ref<navigation::VisualState> bgVS;
    std::vector<Ref<SceneObject>> effectsPhase;
    std::vector<Ref<SpriteRenderer>> blurEffect;
    std::vector<Ref<SpriteRenderer>> blurTrialThemes;

    void OnEnable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ShowBlurBG(Callback<> done) override;
    static void Describe(TypeBuilder<ThemeFaded>& t);
};

}  // namespace themes
