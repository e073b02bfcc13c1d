/*
 * Starts planes at phase 1 and fireworks at phase 2, and ignores the other phases. Nothing here
 * stops either one, so later phases leave them as they are. OnTest runs both starters without a
 * message, and is described as an operation so that templates can name it.
 */
#include "notemode/themes/IndependenceDayAPThemes.h"

#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"

namespace notemode {

void IndependenceDayAPThemes::OnChangeActionPhase(const app::Message& m) {
    const int phase = m.data.Get<int>(-1);
    if (phase == 1) RandomPlayPlanes();
    if (phase == 2) StartFireworks();
}

void IndependenceDayAPThemes::StartFireworks() const {
    for (const auto& show : fireworks) show->ActiveEffect(minRandomFirework, maxRandomFirework);
}

void IndependenceDayAPThemes::OnTest() {
    RandomPlayPlanes();
    StartFireworks();
}

void IndependenceDayAPThemes::Describe(TypeBuilder<IndependenceDayAPThemes>& t) {
    using I = IndependenceDayAPThemes;
    t.Base<ActionPhaseBGMainGameController>();
    t.Fields<&I::fireworks, &I::planes, &I::minRandomFirework, &I::maxRandomFirework>();
    t.Operation<&I::OnTest>();
}
REGISTER_COMPONENT(IndependenceDayAPThemes);

}  // namespace notemode
