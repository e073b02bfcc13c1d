/*
 * Joins the independent effect theme with the popular decor; the faded variant inherits all of
 * that and differs only in its answer to the camera's speed.
 */
#pragma once
#include "notemode/themes/Decorated.h"
#include "notemode/themes/IndipendentEffectActionThemes.h"

namespace notemode {

class PopularActionPhaseThemes : public Decorated<IndipendentEffectActionThemes, PopularDecor> {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<PopularActionPhaseThemes>& t);
};

class PopularFadedActionPhaseThemes : public PopularActionPhaseThemes {
public:
    void OnChangeCameraSpeed(float speed) override;
    static void Describe(TypeBuilder<PopularFadedActionPhaseThemes>& t);
};

}  // namespace notemode
