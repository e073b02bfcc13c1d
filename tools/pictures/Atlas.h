// Many pictures in one texture. Written as two files:
//   NAME.rgba  "ATL1", width and height as 32-bit numbers (little end first), then the texels:
//              red, green, blue, alpha, colours multiplied by alpha, top row first
//   NAME.json  { "width": 1024, "height": 1476, "sprites": { "ui/button": {
//                  "texels": [x, y, width, height],         from the upper left corner of the texture
//                  "size": [width, height],                 in source pixels, whatever was baked
//                  "pivot": [x, y],                         0 to 1, from the lower left corner
//                  "border": [left, bottom, right, top]     in source pixels; absent when all are 0
//              } } }
#pragma once
#include "Drawing.h"
#include "Plan.h"

namespace pictures {

struct Baked {
    Sprite sprite;
    double width = 0, height = 0;  // of the drawing
    Pixels pixels;
};

struct Atlas {
    struct Place {
        int x = 0, y = 0;  // of the picture itself, inside its rim
    };
    Pixels texture;
    std::vector<Place> places;  // one for each picture, in the same order
};

// Each picture keeps a rim of a texel: clear, or its own edge again for pictures that fill their frame.
Atlas Pack(const std::vector<Baked>& pictures);

void WriteAtlas(const std::string& path, const std::vector<Baked>& pictures);

}  // namespace pictures
