/*
 * Builds a theme's mood object name by capitalising each underscore-separated part of its id, so
 * "THEME_08" gives "moodTheme08".
 */
#include "themes/ThemeUtils.h"

namespace themes {

std::string ThemeUtils::GetMoodObjectName(std::string_view themeID) {
    if (themeID.empty()) return "";
    std::string name = "mood";
    for (const auto& part : Split(themeID, '_'))
        if (!part.empty()) name += Upper(part.substr(0, 1)) + Lower(part.substr(1));
    return name;
}

}  // namespace themes
