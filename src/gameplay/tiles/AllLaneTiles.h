// Tiles as wide as the board: one that is struck hard, one that is flicked.
// Stub: charts don't ask for them yet, so there are none.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

class TileAllLaneStrong : public TileBase {
public:
    void SetTileVisible(bool isVisible) { trans->SetActive(isVisible); }
    void SetMoodChange() {}
};

class TileAllLaneFlick : public TileBase {};

}  // namespace gameplay
