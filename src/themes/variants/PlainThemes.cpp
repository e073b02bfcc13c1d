/*
 * Registers these themes so that templates can name them.
 */
#include "themes/variants/PlainThemes.h"

namespace themes {

REGISTER_COMPONENT(QuillrootTheme);
REGISTER_COMPONENT(ThemeCommonSelection);
REGISTER_COMPONENT(ThemePepsi);
REGISTER_COMPONENT(ThemeSprunki);

}  // namespace themes
