/*
 * Answers what the game asks about the applied theme by passing each question on to dataTheme, and
 * gives a neutral value when there is nothing to ask. Questions about taps go through TapEffects,
 * which finds out whether the theme has effects of its own. Readiness is kept in themeProgress,
 * which StartLoadCosmetic sets and IsThemesReady reads.
 */
#include "themes/CosmeticController.h"

#include "themes/ThemeController.h"

namespace themes {

gameplay::TileSet CosmeticController::GetTileSet() const {
    // The caller gets a set by value, so it is an empty one, not a null, while no theme is
    // applied.
    return dataTheme ? dataTheme->GetTileSet() : gameplay::TileSet();
}

// A theme need not implement the interface, so the three methods below check the result before
// they use it.
Ref<IThemeTapEffectProvider> CosmeticController::TapEffects() const { return dataTheme.As<IThemeTapEffectProvider>(); }

Color CosmeticController::GetTapEffectColor(int type) const {
    const auto theme = TapEffects();
    return theme ? theme->GetTapEffectColor(type) : Color::White;
}

Asset<gameplay::GameplayTapEffectConfig> CosmeticController::GetTapEffectConfig() const {
    const auto theme = TapEffects();
    return theme ? theme->GetTapEffectConfig() : nullptr;
}

std::vector<gameplay::TapEffectType> CosmeticController::GetExcludedTapEffectTypes() const {
    const auto theme = TapEffects();
    return theme ? theme->GetExcludedTapEffectTypes() : std::vector<gameplay::TapEffectType>();
}

Vector2 CosmeticController::GetScoreIngameOffset() const {
    // Two things can be missing here, the theme and its config; either way the score stays where
    // it is, at offset zero.
    return dataTheme && dataTheme->_themeConfig ? dataTheme->_themeConfig->ScoreIngameOffset : Vector2::Zero;
}

// --- still to come

void CosmeticController::StartLoadCosmetic() {
    // Set before the events, so a listener that asks IsThemesReady from within one gets true. Both
    // events are raised before this returns: subscribe first, then call.
    themeProgress = 1;
    OnProgress.Raise();
    OnFinish.Raise();
}
bool CosmeticController::IsThemesReady() const { return themeProgress == 1; }
void CosmeticController::ApplyThemes() { OnThemeApplied.Raise(); }
bool CosmeticController::IsThemeValid(const std::string& name) { return name == "DEFAULT"; }
void CosmeticController::StartLoadThemeFromShop(const std::string&, LoaderCallback, LoaderCallback, LoaderCallback) {}
void CosmeticController::ApplyThemesByThemeLoader(const Ref<IThemeLoader>&, const std::string&) {}
void CosmeticController::LoadMoodChangeForTheme(const std::string&) {}

void CosmeticController::Describe(TypeBuilder<CosmeticController>& t) {
    t.Base<Component>();
    t.Fields<&CosmeticController::themesParent, &CosmeticController::tranSliceAnim>();
}
REGISTER_COMPONENT(CosmeticController);

}  // namespace themes
