// What data/art/atlases.json says: which folders share an atlas, which are baked to single
// pictures, and how each picture is baked. The file explains its own entries.
#pragma once
#include <array>
#include <string>
#include <vector>

namespace pictures {

struct Rule {
    std::array<double, 2> scale{1, 1};      // texels for each pixel of the drawing
    std::array<double, 2> counts{1, 1};     // pixels of the sprite's size for each pixel of the drawing
    std::array<double, 2> pivot{0.5, 0.5};  // from the lower left
    std::array<double, 4> border{};         // left, bottom, right, top, in pixels of the drawing
    bool fills = false;                     // goes right up to its edges
    bool grain = false;                     // see Grain.h
    std::string color = "#FFFFFF";          // of "currentColor"
};

struct Sprite {
    std::string name;    // "ui/button"
    std::string source;  // the SVG file
    Rule rule;
};

struct Group {
    std::string name;  // of the atlas, or the folder of single pictures
    bool atlas = true;
    std::vector<Sprite> sprites;
};

// Looks through the folders that the plan names; throws Fault when the plan can't be followed.
std::vector<Group> ReadPlan(const std::string& art);

}  // namespace pictures
