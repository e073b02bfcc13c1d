// Tells effects of held tiles where to stay: on the hit line in the tile's lane, once its press was graded well.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

class ISnapPosition {
public:
    virtual ~ISnapPosition() = default;
    virtual bool GetSnapPosition(const Ref<TileBase>& tile, Vector3& position) const = 0;
};

}  // namespace gameplay
