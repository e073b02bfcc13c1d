/*
 * Puts the sprites of a container on the parts of a theme. DressTiles serves any theme and looks
 * its tiles up by kind, while ApplyAssets of the template controller calls it and then sets the
 * backgrounds as well. The tiles are changed in place, so whatever else holds the same tile
 * objects sees the new sprites.
 */
#include "themes/templates/TemplateThemeController.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/start/TileStart.h"

namespace themes {

namespace {

// An empty list gives null, and Dress sets that too: a container without a picture clears the part
// instead of leaving the template's own.
Asset<Sprite> FirstOf(const OtaThemeAssetContainer::Sprites& sprites) { return sprites.empty() ? nullptr : sprites[0]; }

void Dress(const Ref<SpriteRenderer>& part, const Asset<Sprite>& sprite) {
    if (part) part->sprite = sprite;
}

// Looks only at the first tile of the Kind. If that one is not a TemplateKind, nothing is dressed,
// even when a template tile stands later in the list.
template <class Kind, class TemplateKind>
void DressFirst(const ThemeController& theme, const OtaThemeAssetContainer& container) {
    const auto first = std::ranges::find_if(theme.tiles, [](const auto& tile) { return !!tile.template As<Kind>(); });
    if (first == theme.tiles.end()) return;
    if (const auto tile = first->template As<TemplateKind>()) tile->ApplyAssets(container);
}

}  // namespace

void TemplateTileShort::ApplyAssets(const OtaThemeAssetContainer& container) {
    Dress(sprite, FirstOf(container.TileShortSprites));
    Dress(touchSprite, FirstOf(container.TileShortTappedSprites));
}

void TemplateTileLong::ApplyAssets(const OtaThemeAssetContainer& container) {
    Dress(spriteLong, FirstOf(container.TileLongSprites));
    s1 = s2 = s3 = FirstOf(container.TileLongHoldSprites);
    Dress(spriteHold, s1);
}

void TemplateThemeController::DressTiles(const ThemeController& theme, const OtaThemeAssetContainer& container) {
    DressFirst<gameplay::TileShort, TemplateTileShort>(theme, container);
    DressFirst<gameplay::TileLong, TemplateTileLong>(theme, container);
    if (theme.tileStart) Dress(theme.tileStart->sprite, container.TileStartSprite);
}

void TemplateThemeController::ApplyAssets(const OtaThemeAssetContainer& container) {
    DressTiles(*this, container);
    // Replaced even by an empty list, unlike in ApplyThemeControllerAssets; bgSprite then gets
    // null below.
    moodChangeBgs = container.ThemeBackgroundSprites;
    Dress(bgSprite, FirstOf(moodChangeBgs));
}

void TemplateTileShort::Describe(TypeBuilder<TemplateTileShort>& t) { t.Base<TileShortCustom>(); }
void TemplateTileLong::Describe(TypeBuilder<TemplateTileLong>& t) { t.Base<TileLongDefault>(); }
void TemplateThemeController::Describe(TypeBuilder<TemplateThemeController>& t) { t.Base<ThemeNormal>(); }
REGISTER_COMPONENT(TemplateTileShort);
REGISTER_COMPONENT(TemplateTileLong);
REGISTER_COMPONENT(TemplateThemeController);

}  // namespace themes
