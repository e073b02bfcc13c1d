// Asked by a tile that is pressed whether the press counts. The core answers for the board.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

class ICheckHitTile {
public:
    virtual ~ICheckHitTile() = default;
    virtual bool ShoudBeCountAsHit(const Ref<TileBase>& tile, Vector3 position) = 0;
};

}  // namespace gameplay
