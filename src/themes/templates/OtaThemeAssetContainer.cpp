/*
 * Describes the container's fields to the type system, so that its sprites are known by member; a
 * sprite field added to the class has to be listed here too.
 */
#include "themes/templates/OtaThemeAssetContainer.h"

namespace themes {

void OtaThemeAssetContainer::Describe(TypeBuilder<OtaThemeAssetContainer>& t) {
    using O = OtaThemeAssetContainer;
    t.Base<SettingsAsset>();
    t.Fields<&O::TileShortSprites, &O::TileShortTappedSprites, &O::TileShortDecorSprites,
             &O::TileShortTappedDecorSprites, &O::TileLongSprites, &O::TileLongHoldSprites, &O::ThemeBackgroundSprites,
             &O::TileStartSprite>();
}
REGISTER_TYPE(OtaThemeAssetContainer);

}  // namespace themes
