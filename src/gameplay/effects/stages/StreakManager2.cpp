/*
 * SetValue is the one way the count changes, as Add and ResetStreak go through it, so count and
 * texts stay in step; adding -5 to 3 leaves 0.
 */
#include "gameplay/effects/stages/StreakManager2.h"

#include "engine/draw/WorldText.h"

namespace gameplay {

void StreakManager2::SetValue(float value) {
    streakCount = value > 0 ? value : 0;
    for (const auto& text : streakTexts)
        if (text) text->SetText(FloorToInt(streakCount));
}

void StreakManager2::Describe(TypeBuilder<StreakManager2>& t) {
    t.Base<Component>();
    t.Field<&StreakManager2::streakTexts>();
    t.Operations<&StreakManager2::Add, &StreakManager2::ResetStreak>();
}
REGISTER_COMPONENT(StreakManager2);

}  // namespace gameplay
