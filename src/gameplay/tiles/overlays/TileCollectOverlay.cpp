/*
 * Lays a mark of the tile's size over a note to collect, and ends it at the press. SetUp ties the
 * overlay to the tile's press event, and Leave unties it.
 */
#include "gameplay/tiles/overlays/TileCollectOverlay.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/InnerSpriteOutline.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void TileCollectOverlay::SetUp(const Ref<TileBase>& tile) {
    TileMarkOverlay::SetUp(tile);
    SetSize(tile->tileSizeX, tile->tileSizeY);
    if (_isCoppySprite) Cover(tile->sprite);
    // One above the overlay's own picture, or it could be hidden behind it.
    _centerSprite->sortingOrder = _sprite->sortingOrder + 1;
    SetupCenterSprite();
    if (const auto outline = _sprite->GetComponent<InnerSpriteOutline>()) outline->AddTexturePadding();
    tile->OnTileHit_PointerDown.AddOnce(this, &TileCollectOverlay::OnTap);
}

// Without this, a tile used again for another note would still call this overlay when pressed.
void TileCollectOverlay::Leave(TileBase& tile) { tile.OnTileHit_PointerDown.Remove(this, &TileCollectOverlay::OnTap); }

void TileCollectOverlay::Describe(TypeBuilder<TileCollectOverlay>& t) {
    t.Base<TileMarkOverlay>();
    t.Field<&TileCollectOverlay::_isCoppySprite>();
}
REGISTER_COMPONENT(TileCollectOverlay);

}  // namespace gameplay
