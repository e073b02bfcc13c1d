/*
 * Treats the tile as upright: x is the same at every height, and touches count from its position
 * up to contentSize.y above, both ends included.
 */
#include "gameplay/tiles/SlideTile.h"

namespace gameplay {

void SlideTile::SetLane(int newLane) { TileBase::SetLane(newLane); }

float SlideTile::GetPosXByY(float) const { return trans->Position().x; }

bool SlideTile::IsYInsideTouchableRange(Vector3 point) const {
    const float lower = trans->Position().y;
    return point.y >= lower && point.y <= lower + contentSize.y;
}

void SlideTile::Describe(TypeBuilder<SlideTile>& t) { t.Base<TileBase>(); }
REGISTER_COMPONENT(SlideTile);

}  // namespace gameplay
