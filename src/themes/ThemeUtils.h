// Names that follow from a theme's id.
#pragma once
#include "themes/Room.h"

namespace themes {

class ThemeUtils {
public:
    // "NEW_DEFAULT" has "moodNewDefault"; no id has no name.
    static std::string GetMoodObjectName(std::string_view themeID);
};

}  // namespace themes
