// Holds the tile sets among which players choose in the A/B tests of theme selection. While one of those runs, a theme
// is only ready in a scene that has this.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"
#include "themes/Room.h"

namespace themes {

struct ThemeSelection {
    std::vector<gameplay::TileSet> listTileSet;
    static void Describe(TypeBuilder<ThemeSelection>& t);
};

class ThemeSelectionLoader : public Component {
public:
    ThemeSelection themeSelection, themeSelectionV2;
    static void Describe(TypeBuilder<ThemeSelectionLoader>& t);
};

}  // namespace themes
