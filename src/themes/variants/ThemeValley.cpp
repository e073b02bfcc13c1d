/*
 * Shows one object at the first star and another at the third; the second star and the crowns
 * change nothing.
 */
#include "themes/variants/ThemeValley.h"

namespace themes {

void ThemeValley::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) Show(effectLacay, true);
    if (star == 3) Show(effectChim, true);
}

void ThemeValley::Describe(TypeBuilder<ThemeValley>& t) {
    t.Base<ThemeController>();
    t.Fields<&ThemeValley::effectLacay, &ThemeValley::effectChim>();
}
REGISTER_COMPONENT(ThemeValley);

}  // namespace themes
