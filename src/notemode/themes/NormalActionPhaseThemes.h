// The usual theme of the note mode. Like its neighbours here it stands on the root of a template in
// "ThemesActionPhase/"; their names are only keys.
#pragma once
#include "notemode/themes/ActionPhaseBGMainGameController.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace notemode {

class NormalActionPhaseThemes : public ActionPhaseBGMainGameController {
public:
    static constexpr const char* TRIGGER_FIRST_STAR = "FirstStar";
    static constexpr const char* TRIGGER_FIRST_CROWN = "FirstCrown";
    static constexpr const char* TRIGGER_SECOND_CROWN = "SecondCrown";

    Ref<Animator> bgAnimator;
    Ref<ParticleSystem> particleBubble, particleSnow, particleStarFly;
    Ref<ParticleSystem> particleWinter;  // optional

    void OnChangeActionPhase(const app::Message& m) override;
    static void Describe(TypeBuilder<NormalActionPhaseThemes>& t);
};

}  // namespace notemode
