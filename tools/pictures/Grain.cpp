#include "Grain.h"

#include <algorithm>
#include <cmath>

namespace pictures {
namespace {

constexpr int reach = 16;       // texels above and below, over which a stripe is evened out
constexpr int sameSurface = 3;  // steps of colour; more is an edge in the drawing

// What the colour would be there if there were steps between the steps.
float Even(const Pixels& pixels, int x, int y, int channel) {
    const int here = pixels.At(x, y)[channel];
    const int far = std::min({reach, y, pixels.height - 1 - y});
    int sum = here, count = 1;
    for (int i = 1; i <= far; ++i) {
        const int above = pixels.At(x, y - i)[channel], below = pixels.At(x, y + i)[channel];
        if (std::max(std::abs(above - here), std::abs(below - here)) > sameSurface) break;
        sum += above + below;
        count += 2;
    }
    return static_cast<float>(sum) / static_cast<float>(count);
}

// 0 to 1, evenly spread over any 8 by 8 texels: such a pattern packs far better than chance.
float Threshold(int x, int y) {
    int order = 0;
    for (int bit = 0; bit < 3; ++bit) order = order << 2 | ((x ^ y) >> bit & 1) << 1 | (y >> bit & 1);
    return (static_cast<float>(order) + 0.5f) / 64;
}

}  // namespace

void AddGrain(Pixels& pixels) {
    const Pixels drawn = pixels;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            for (int channel = 0; channel < 3; ++channel)
                pixels.At(x, y)[channel] = static_cast<uint8_t>(Even(drawn, x, y, channel) + Threshold(x, y));
}

}  // namespace pictures
