/*
 * Packs baked pictures into one texture and writes it with a JSON table of where they lie. Pack
 * lays the pictures out on a fresh Skyline for one texture width after another, keeps the layout
 * whose longer side is shortest, and only then lets Copy move texels. Places keep the order of the
 * pictures given, not that of packing, so WriteAtlas can join both lists by index.
 */
#include "Atlas.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstring>
#include <nlohmann/json.hpp>
#include <numeric>

namespace pictures {
namespace {

constexpr int Rim = 1;
constexpr int LargestSide = 4096;  // phones of the last ten years can do this much

// With its rim a picture takes an even number of texels, for small windows draw from a copy of half the size, where
// two neighbours would share a texel otherwise.
int Room(int texels) { return (texels + 2 * Rim + 1) / 2 * 2; }

// The upper outline of what has been placed: how far down each column is taken.
class Skyline {
public:
    explicit Skyline(int width) : taken(static_cast<size_t>(width), 0) {}

    // Takes the lowest spot, and the leftmost of equals, as only a smaller y replaces the best.
    // The width must not exceed the outline's, or there is no spot to find; Pack skips such widths
    // beforehand.
    Atlas::Place Put(int width, int height) {
        Atlas::Place best{0, INT_MAX};
        for (int x = 0; x + width <= static_cast<int>(taken.size()); ++x) {
            // On a level stretch, starting one column further left is never worse: the column
            // gained is as high as one already covered. So only the first column of a stretch
            // needs a try.
            if (x > 0 && taken[static_cast<size_t>(x)] == taken[static_cast<size_t>(x - 1)]) continue;
            const int y = *std::max_element(taken.begin() + x, taken.begin() + x + width);
            if (y < best.y) best = {x, y};
        }
        // Gaps below are given up: over columns at 0 and 8, a picture 10 high lands at 8 and
        // raises both to 18.
        std::fill(taken.begin() + best.x, taken.begin() + best.x + width, best.y + height);
        return best;
    }
    int Height() const { return *std::max_element(taken.begin(), taken.end()); }

private:
    std::vector<int> taken;
};

void Copy(const Baked& picture, Atlas::Place place, Pixels& texture) {
    const int width = picture.pixels.width, height = picture.pixels.height;
    const bool fills = picture.sprite.rule.fills;
    // A picture that fills covers its whole room, with the texel from rounding up. At width 5 Room
    // gives 8, so x runs from -1 to 6, and 5 and 6 repeat column 4. For others the rim stays as
    // resize left it, zero.
    for (int y = fills ? -Rim : 0; y < (fills ? Room(height) - Rim : height); ++y)
        for (int x = fills ? -Rim : 0; x < (fills ? Room(width) - Rim : width); ++x)
            std::memcpy(texture.At(place.x + x, place.y + y),
                        picture.pixels.At(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1)), 4);
}

double Short(double number) { return std::round(number * 100) / 100; }

}  // namespace

Atlas Pack(const std::vector<Baked>& pictures) {
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    // Equal sizes keep the order given, so the same list packs the same way again.
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        const Pixels &first = pictures[a].pixels, &second = pictures[b].pixels;
        return std::pair(first.height, first.width) > std::pair(second.height, second.width);
    });
    int widest = 0;
    for (const Baked& picture : pictures) widest = std::max(widest, Room(picture.pixels.width));

    Atlas best;
    int side = LargestSide + 1;  // the longer one
    for (int width = 64; width <= LargestSide; width += 64) {
        if (width < widest) continue;
        Skyline skyline(width);
        std::vector<Atlas::Place> places(pictures.size());
        for (size_t i : order) {
            // Rooms are even, so spots start at even numbers, and adding Rim makes places odd.
            const Atlas::Place place = skyline.Put(Room(pictures[i].pixels.width), Room(pictures[i].pixels.height));
            places[i] = {place.x + Rim, place.y + Rim};
        }
        const int height = (skyline.Height() + 3) / 4 * 4;
        // A tie keeps the earlier, narrower try. Layouts above the limit drop out here too, since
        // side starts one past it.
        if (std::max(width, height) >= side) continue;
        side = std::max(width, height);
        best = {{width, height, {}}, std::move(places)};
    }
    // No width was enough if best still has no places. An empty list passes, with a texture of 64
    // by 0.
    if (best.places.size() != pictures.size())
        throw Fault("these pictures need more than " + std::to_string(LargestSide) + " texels each way: part them");

    best.texture.rgba.resize(static_cast<size_t>(best.texture.width) * static_cast<size_t>(best.texture.height) * 4);
    for (size_t i = 0; i < pictures.size(); ++i) Copy(pictures[i], best.places[i], best.texture);
    return best;
}

void WriteAtlas(const std::string& path, const std::vector<Baked>& pictures) {
    const Atlas atlas = Pack(pictures);
    nlohmann::ordered_json sprites = nlohmann::ordered_json::object();
    for (size_t i = 0; i < pictures.size(); ++i) {
        const auto& [sprite, width, height, pixels] = pictures[i];
        const auto [across, up] = sprite.rule.counts;
        const auto& border = sprite.rule.border;
        nlohmann::ordered_json entry = {
            {"texels", {atlas.places[i].x, atlas.places[i].y, pixels.width, pixels.height}},
            {"size", {Short(width * across), Short(height * up)}},
            {"pivot", sprite.rule.pivot},
        };
        if (border != decltype(sprite.rule.border){})
            entry["border"] = {Short(border[0] * across), Short(border[1] * up), Short(border[2] * across),
                               Short(border[3] * up)};
        sprites[sprite.name] = std::move(entry);
    }

    std::string texels = "ATL1";
    for (const int side : {atlas.texture.width, atlas.texture.height})
        for (int shift = 0; shift < 32; shift += 8) texels += static_cast<char>(side >> shift);
    texels.append(atlas.texture.rgba.begin(), atlas.texture.rgba.end());
    // The JSON is written after the texels: BakeGroup takes it as the sign that an atlas is there.
    WriteFile(path + ".rgba", texels.data(), texels.size());

    // A line for each sprite, for people who look one up.
    std::string text = "{ \"width\": " + std::to_string(atlas.texture.width) +
                       ", \"height\": " + std::to_string(atlas.texture.height) + ", \"sprites\": {\n";
    for (auto i = sprites.begin(); i != sprites.end(); ++i)
        text += "    " + nlohmann::json(i.key()).dump() + ": " + i.value().dump() +
                (std::next(i) == sprites.end() ? "\n" : ",\n");
    text += "} }\n";
    WriteFile(path + ".json", text.data(), text.size());
}

}  // namespace pictures
