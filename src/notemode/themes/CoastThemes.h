/*
 * Pairs the coast decor with two bases: the plain controller, which ignores touches, and the one
 * with touch effects, whose lift the reskin adjusts on speed reports.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

class PianoActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, CoastDecor> {
public:
    static void Describe(TypeBuilder<PianoActionPhaseThemes>& t);
};

class BlueSkyReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, CoastDecor> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<BlueSkyReskinThemesActionThemes>& t);
};

}  // namespace notemode
