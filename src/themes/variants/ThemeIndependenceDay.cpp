/*
 * Starts a randomly timed clip at the first star and the fireworks at the second, skipping empty
 * slots.
 */
#include "themes/variants/ThemeIndependenceDay.h"

#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"

namespace themes {

void ThemeIndependenceDay::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    // Replaces any loop already pending, so a repeated first star restarts the wait of 5 to 14 s.
    if (star == 1) PlayAtRandom(planes, 5, 14);
    for (const auto& firework : fireworks)
        if (star == 2 && firework) firework->ActiveEffect(minRandomFirework, maxRandomFirework);
}

void ThemeIndependenceDay::Describe(TypeBuilder<ThemeIndependenceDay>& t) {
    using T = ThemeIndependenceDay;
    t.Base<ThemeWithLoop>();
    t.Fields<&T::planes, &T::fireworks, &T::minRandomFirework, &T::maxRandomFirework>();
}
REGISTER_COMPONENT(ThemeIndependenceDay);

}  // namespace themes
