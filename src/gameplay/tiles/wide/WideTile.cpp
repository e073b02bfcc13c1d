#include "gameplay/tiles/wide/WideTile.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

void ScaleWidePicture(const TileBase& tile, float width) {
    const float drawn = tile.sprite->DrawnSize().x;
    if (drawn > 0) tile.sprite->Object()->SetLocalScale({width / drawn, width / drawn, 1});
}

void CenterWideTile(const TileBase& tile) {
    // From its lane and not from its parent, for whoever watches another player sees the board further right.
    app::CorHelpers::SetX(tile.trans, tile.startX + tile.tileSizeX * (1.5f - static_cast<float>(tile.lane)));
    tile.sprite->Object()->SetLocalPosition(Vector2{0, tile.tileSizeY / 2});
}

float TopOfWideTile(const TileBase& tile) { return tile.trans->Position().y + tile.tileSizeY; }

}  // namespace gameplay
