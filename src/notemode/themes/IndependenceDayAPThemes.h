#pragma once
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "notemode/themes/PhaseDecor.h"

namespace engine {
class ClipPlayer;
}
namespace themes {
class FireworkShow;
}

namespace notemode {

class IndependenceDayAPThemes : public ActionPhaseBGMainGameController {
public:
    std::vector<Ref<themes::FireworkShow>> fireworks;
    Ref<ClipPlayer> planes;
    float minRandomFirework = 2, maxRandomFirework = 4;  // seconds between two bursts of a show

    void OnChangeActionPhase(const app::Message& m) override;
    void RandomPlayPlanes() const { PlayNowAndThen(planes, 5, 14); }
    void OnTest();  // the first two phases at once
    static void Describe(TypeBuilder<IndependenceDayAPThemes>& t);

private:
    void StartFireworks() const;
};

}  // namespace notemode
