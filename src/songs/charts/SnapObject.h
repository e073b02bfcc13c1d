// How many notes of one piece of music were moved onto its grid, and which way.
#pragma once
#include <string>

namespace songs {

struct SnapObject {
    std::string audioName;
    int totalNote = 0;
    int totalSnappedNote = 0;
    int forwardNote = 0;
    int backwardNote = 0;
};

}  // namespace songs
