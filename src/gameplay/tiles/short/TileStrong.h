// A short tile of which nothing is left once it is hit. No note asks for it: a theme lists it before its short tile.
#pragma once
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

class TileStrong : public TileShort {
public:
    void OnHitCompleted() override;
};

}  // namespace gameplay
