/*
 * Puts the valley decor on a plain and a reskin base; only the reskin also follows the camera's
 * speed.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

class BlueSkyActionPhaseThemes : public Decorated<ActionPhaseBGMainGameController, ValleyDecor> {
public:
    static void Describe(TypeBuilder<BlueSkyActionPhaseThemes>& t);
};

class ValleyReskinThemesActionThemes : public Decorated<IndipendentEffectActionThemes, ValleyDecor> {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<ValleyReskinThemesActionThemes>& t);
};

}  // namespace notemode
