// What the tiles that span the board have in common. Each stands on the board's middle, and its picture hangs on its
// own middle at that of the slot: there its flames meet the line, however high a screen's shape makes it.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

// Makes the main sprite so wide, and keeps its shape.
void ScaleWidePicture(const TileBase& tile, float width);
void CenterWideTile(const TileBase& tile);
float TopOfWideTile(const TileBase& tile);

}  // namespace gameplay
