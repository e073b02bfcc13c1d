// How well a press was timed, and what listeners of graded presses are told.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

enum class HitPrecision : int { NONE = -1, PERFECT = 0, GREAT = 1, GOOD = 2, BAD = 3 };
void Describe(EnumBuilder<HitPrecision>& e);

struct OnTileHit_PointerDownArgs {
    Ref<TileBase> Tile;
    Vector3 WorldPosition;  // of the touch
    HitPrecision Hit = HitPrecision::NONE;
    bool IsTooEarly = false;  // the tile's middle was still above the line
};

}  // namespace gameplay
