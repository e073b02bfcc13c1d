/*
 * Puts the same summer decor on two different bases, so that the plain theme and the reskin need
 * no code beyond their descriptions.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

class SummerActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, SummerDecor> {
public:
    static void Describe(TypeBuilder<SummerActionPhaseThemes>& t);
};

class SummerReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, SummerDecor> {
public:
    static void Describe(TypeBuilder<SummerReskinThemesActionThemes>& t);
};

}  // namespace notemode
