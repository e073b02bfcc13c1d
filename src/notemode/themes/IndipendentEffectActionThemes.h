#pragma once
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "notemode/themes/EffectTouchPopularController.h"

namespace notemode {

// Hands the touches of themed notes to its pool of effects.
class IndipendentEffectActionThemes : public ActionPhaseBGMainGameController {
public:
    Ref<EffectTouchPopularController> effectTouch;

    using ActionPhaseBGMainGameController::NoteTouched;
    void NoteTouched(Vector3 wPos, int tileIndex, bool isLongNote) override;
    void NoteEnded(int tileIndex) override { effectTouch->EndedEffectLong(tileIndex); }
    static void Describe(TypeBuilder<IndipendentEffectActionThemes>& t);

protected:
    // Passed on only when it differs from the last one, so the template's own value holds until then.
    void LiftLongEffects(float height);

private:
    float curY = 0;
};

}  // namespace notemode
