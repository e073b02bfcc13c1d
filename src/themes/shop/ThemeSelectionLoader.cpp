/*
 * Describes the loader's two selections and the list of tile sets in each, and registers the
 * loader as a component.
 */
#include "themes/shop/ThemeSelectionLoader.h"

namespace themes {

void ThemeSelection::Describe(TypeBuilder<ThemeSelection>& t) { t.Field<&ThemeSelection::listTileSet>(); }

void ThemeSelectionLoader::Describe(TypeBuilder<ThemeSelectionLoader>& t) {
    t.Base<Component>();
    t.Fields<&ThemeSelectionLoader::themeSelection, &ThemeSelectionLoader::themeSelectionV2>();
}
REGISTER_COMPONENT(ThemeSelectionLoader);

}  // namespace themes
