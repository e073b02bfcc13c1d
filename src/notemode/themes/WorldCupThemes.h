/*
 * Gives both World Cup themes a shared enabling step, in which the goal is dimmed after the
 * theme's own OnEnable.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

template <class Theme>
class WorldCupTheme : public Decorated<Theme, WorldCupDecor> {
public:
    void OnEnable() override {
        Theme::OnEnable();
        this->DimGoal();
    }
};

class WorldCupThemesActionThemes : public WorldCupTheme<ActionPhaseBGMainGameController> {
public:
    static void Describe(TypeBuilder<WorldCupThemesActionThemes>& t);
};

class WorldCupReskinThemesActionThemes : public WorldCupTheme<IndipendentEffectActionThemes> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<WorldCupReskinThemesActionThemes>& t);

private:
    // Equals none of the three steps, so the first change of speed is sure to reach the particles.
    float curPivot = -0.31f;
};

}  // namespace notemode
