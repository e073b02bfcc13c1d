/*
 * Reveals one object at the first star and two more at the third; other numbers change nothing,
 * and what is shown stays shown.
 */
#include "themes/variants/ThemeBlueSky.h"

namespace themes {

void ThemeBlueSky::OnChangeActionPhase(const app::Message& message) {
    const int star = message.data.Get<int>(0);
    if (star == 1) Show(chim, true);
    if (star != 3) return;
    Show(song, true);
    Show(botbien, true);
}

void ThemeBlueSky::Describe(TypeBuilder<ThemeBlueSky>& t) {
    t.Base<ThemeController>();
    t.Fields<&ThemeBlueSky::chim, &ThemeBlueSky::song, &ThemeBlueSky::botbien>();
}
REGISTER_COMPONENT(ThemeBlueSky);

}  // namespace themes
