// Colours along a way from 0 to 1, with the opacity on keys of its own. Without keys it is white.
#pragma once
#include <vector>

#include "engine/base/Color.h"

namespace engine {

class Gradient {
public:
    struct ColorKey {
        float time = 0;
        Color color = Color::White;  // its opacity does not count
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        float time = 0, alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };

    Gradient() = default;
    Gradient(Color from, Color to);
    Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);  // in any order

    Color At(float time) const;
    const std::vector<ColorKey>& Colors() const { return colors; }
    const std::vector<AlphaKey>& Alphas() const { return alphas; }
    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;
};

}  // namespace engine
