/*
 * Describes the tile settings and turns their texts into colours and sets on demand. Nothing is
 * kept, so changed settings count at the next call.
 */
#include "config/remote/TileConfig.h"

namespace config {

void TileConfigItem::Describe(TypeBuilder<TileConfigItem>& t) {
    t.Fields<&TileConfigItem::type, &TileConfigItem::colors, &TileConfigItem::repeat, &TileConfigItem::holdColor>();
}

void TileConfig::Describe(TypeBuilder<TileConfig>& t) {
    t.Fields<&TileConfig::enable, &TileConfig::showLine, &TileConfig::tileSlideWidth, &TileConfig::sliderOffsetX,
             &TileConfig::sliderOffsetY, &TileConfig::sliderPercentY, &TileConfig::sliderFill,
             &TileConfig::currentSlider, &TileConfig::currentHolder, &TileConfig::tiles>();
}

std::vector<Color> TileConfigItem::Colors() const {
    std::vector<Color> parsed;
    // Texts that are no colour are skipped, so the result can be shorter than the list, or empty.
    for (const auto& text : colors)
        if (const auto color = Color::FromHtml(text)) parsed.push_back(*color);
    return parsed;
}

Color TileConfigItem::HoldColor() const { return Color::FromHtml(holdColor).value_or(Color::White); }

const TileConfigItem* TileConfig::GetConfigItem(std::string_view name) const {
    // The first of several sets with one name wins. The pointer leads into tiles and ends with any
    // change to that list.
    const auto found = std::ranges::find(tiles, name, &TileConfigItem::type);
    return found == tiles.end() ? nullptr : &*found;
}

}  // namespace config
