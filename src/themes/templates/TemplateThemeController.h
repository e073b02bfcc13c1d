// The theme and the two tiles of a template, which take their pictures from a container before they are copied. A
// template keeps its tiles inside its own tree, so that dressing one theme leaves all others alone.
#pragma once
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/short/TileShortCustom.h"
#include "themes/templates/OtaThemeAssetContainer.h"
#include "themes/variants/ThemeNormal.h"

namespace themes {

class TemplateTileShort : public gameplay::TileShortCustom {
public:
    void ApplyAssets(const OtaThemeAssetContainer& container);
    static void Describe(TypeBuilder<TemplateTileShort>& t);
};

class TemplateTileLong : public gameplay::TileLongDefault {
public:
    void ApplyAssets(const OtaThemeAssetContainer& container);
    static void Describe(TypeBuilder<TemplateTileLong>& t);
};

class TemplateThemeController : public ThemeNormal {
public:
    void ApplyAssets(const OtaThemeAssetContainer& container);
    // Of any theme: its start tile, and its first short and first long tile where those are template tiles.
    static void DressTiles(const ThemeController& theme, const OtaThemeAssetContainer& container);
    static void Describe(TypeBuilder<TemplateThemeController>& t);
};

}  // namespace themes
