/*
 * Gives the plain rock theme and its reskin one shared behaviour, through a template over their
 * differing bases.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

template <class Theme>
class RockTheme : public Decorated<Theme, RockDecor> {
public:
    using Theme::NoteTouched;
    // The using line above keeps the base's other overloads visible, which this override would
    // otherwise hide.
    void NoteTouched(bool touchOn, bool endRoundMidi) override { this->Answer(touchOn, endRoundMidi); }
    void OnEnable() override {
        Theme::OnEnable();
        // Starts the audience's lights at the first one, once the theme itself is enabled.
        this->PlayEffectAudience(0);
    }
    void OnDestroy() override { this->tween.Kill(); }
};

class RockThemesActionThemes : public RockTheme<ActionPhaseBGMainGameController> {
public:
    static void Describe(TypeBuilder<RockThemesActionThemes>& t);
};

class RockReskinThemesActionThemes : public RockTheme<IndipendentEffectActionThemes> {
public:
    static void Describe(TypeBuilder<RockReskinThemesActionThemes>& t);
};

}  // namespace notemode
