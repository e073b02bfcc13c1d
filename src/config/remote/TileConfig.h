// How slide tiles are shaped, and in which colours slide and hold tiles appear.
#pragma once
#include "config/Room.h"
#include "engine/base/Color.h"

namespace config {

// A set of colours, as texts like "#FF8800".
struct TileConfigItem {
    std::string type = "slider";  // its name
    std::vector<std::string> colors;
    bool repeat = false;  // along the strip, instead of going on with the last colour
    std::string holdColor;

    std::vector<Color> Colors() const;
    Color HoldColor() const;
    static void Describe(TypeBuilder<TileConfigItem>& t);
};

struct TileConfig {
    bool enable = false;  // the colours count
    bool showLine = false;
    float tileSlideWidth = 1;
    float sliderOffsetX = 0.6f;  // margins of the place where a finger holds, in lanes
    float sliderOffsetY = 0.2f;
    float sliderPercentY = 0.125f;
    float sliderFill = 1.25f;  // how far the filled part runs ahead of the finger, in units
    std::string currentSlider = "slider2";
    std::string currentHolder = "holder";
    std::vector<TileConfigItem> tiles;

    // Null for a name that no set has.
    const TileConfigItem* GetConfigItem(std::string_view name) const;
    const TileConfigItem* GetSliderConfig() const { return GetConfigItem(currentSlider); }
    const TileConfigItem* GetHolderConfig() const { return GetConfigItem(currentHolder); }
    static void Describe(TypeBuilder<TileConfig>& t);
};

}  // namespace config
