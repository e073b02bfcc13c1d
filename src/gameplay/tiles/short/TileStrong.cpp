/*
 * Finishes a hit like any short tile, then hides the picture.
 */
#include "gameplay/tiles/short/TileStrong.h"

namespace gameplay {

void TileStrong::OnHitCompleted() {
    TileShort::OnHitCompleted();
    ShowMainSprite(false);
}

REGISTER_COMPONENT(TileStrong);

}  // namespace gameplay
