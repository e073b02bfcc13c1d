#include "themes/ThemeShop.h"

#include "engine/data/Settings.h"
#include "gameplay/tiles/start/TileStart.h"

namespace themes {

const std::vector<std::string>& ThemeShop::defaultThemes() {
    static const std::vector<std::string> paths{"themes/default", "moodchanges/default", "themes/mooddefault",
                                                "themes/new_gameplay_element"};
    return paths;
}

void ThemeShop::SaveThemeLocally(const std::string& themeId) {
    Settings::SetInt(themeId + "_Unlocked", 1);
    Settings::Flush();
}

void ThemeShop::Describe(TypeBuilder<ThemeShop>& t) {
    t.Base<Component>();
    t.Field<&ThemeShop::moodDefault>();
    t.Field<&ThemeShop::startTile>();
}
REGISTER_COMPONENT(ThemeShop);

}  // namespace themes
