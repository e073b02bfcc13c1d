/*
 * Answers stars 1 to 3 with a visual state if one is set, else with single objects.
 */
#include "themes/variants/ThemeJapan.h"

#include "themes/core/Indexed.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {

void ThemeJapan::OnChangeActionPhase(const app::Message& message) {
    const auto star = message.data.Get<int>();
    if (!star || *star > 3) return;
    if (stateEffectFollowStar) return stateEffectFollowStar->SetState(*star);
    // Star 2 shows entry 1 and star 3 entry 2; star 1 shows nothing.
    if (*star >= 2) Show(EntryAt(_effectsPhase, *star - 1), true);
}

void ThemeJapan::Describe(TypeBuilder<ThemeJapan>& t) {
    t.Base<CrossfadeTheme>();
    t.Field<&ThemeJapan::stateEffectFollowStar>();
}
REGISTER_COMPONENT(ThemeJapan);

}  // namespace themes
