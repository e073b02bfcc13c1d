// A picture in memory: what files are read into before it goes to the graphics card, and what
// comes back from there. Colours are multiplied by alpha, as everywhere in drawing; only PNG files
// and At() have them plain. All of this may run on any thread.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace engine {

struct Picture {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;  // red, green, blue, alpha; top row first

    Picture() = default;
    Picture(int width, int height);  // all clear

    explicit operator bool() const { return !pixels.empty(); }
    uint8_t* Row(int y) { return pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width) * 4; }
    const uint8_t* Row(int y) const { return const_cast<Picture*>(this)->Row(y); }
    // Counted from the lower left; clear outside.
    Color At(int x, int y) const;
};

// Reads PNG and JPEG, told apart by their first bytes. What is damaged, cut off, too large or of
// another kind gives no picture.
Picture ReadPicture(std::string_view bytes, int largestSide = 4096);

std::string WritePng(const Picture& picture);

}  // namespace engine
