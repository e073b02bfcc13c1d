// Themes that add nothing to their templates. The names of classes and fields are keys that templates and catalogues
// use; they say nothing about what is drawn.
#pragma once
#include "themes/variants/ThemeNormal.h"

namespace themes {

class QuillrootTheme : public ThemeController {};
class ThemeCommonSelection : public ThemeController {};
class ThemePepsi : public ThemeController {};
class ThemeSprunki : public ThemeNormal {};

}  // namespace themes
