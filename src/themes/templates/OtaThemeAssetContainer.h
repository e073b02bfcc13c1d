// The pictures of a template theme, downloaded as one asset at "<ID>_ThemeAssetContainer". Of the lists for tiles only
// the first entries are shown.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "themes/Room.h"

namespace themes {

class OtaThemeAssetContainer : public SettingsAsset {
public:
    using Sprites = std::vector<Asset<Sprite>>;

    Sprites TileShortSprites, TileShortTappedSprites;
    Sprites TileShortDecorSprites, TileShortTappedDecorSprites;  // only carried
    Sprites TileLongSprites, TileLongHoldSprites;
    Sprites ThemeBackgroundSprites;  // by mood
    Asset<Sprite> TileStartSprite;

    static void Describe(TypeBuilder<OtaThemeAssetContainer>& t);
};

}  // namespace themes
