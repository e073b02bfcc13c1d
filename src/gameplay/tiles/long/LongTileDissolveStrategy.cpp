/*
 * Shrinks a held tile from its upper end while its lower part follows the finger. Initialize hands
 * over the parts, OnStartDissolve measures them at the press, and each update works from those
 * measures and not from the last frame, so no error adds up. Tile and body are needed; the other
 * parts may be none.
 */
#include "gameplay/tiles/long/LongTileDissolveStrategy.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/long/TileLongDefault.h"

namespace gameplay {

namespace {
void SetDrawnHeight(const Ref<SpriteRenderer>& part, float height) {
    if (part) part->size = {part->DrawnSize().x, std::max(height, 0.0f)};
}
}  // namespace

void LongTileDissolveStrategy::Initialize(const Ref<TileLongDefault>& tile, const Ref<SpriteRenderer>& body,
                                          const Ref<HitBox>& collider, const Ref<SpriteRenderer>& line) {
    _tileLongDefault = tile;
    spriteLong = body;
    _colliderLongSprite = collider;
    _spriteLine = line;
}

void LongTileDissolveStrategy::OnStartDissolve(Vector3 worldPosition, float, const Ref<TileOverlay>& overlay) {
    const float y = _tileLongDefault->Object()->Position().y;
    _attachedOverlay = overlay;
    _originalLength = spriteLong->DrawnSize().y;
    // Keeps the tile from jumping to the finger: pressed at 3 with its lower end at 2, it stays 1
    // below.
    _yOffset = worldPosition.y - y;
    if (overlay) _overlayYOffset = overlay->Object()->Position().y - (y + _originalLength);
    if (_spriteLine) _lineLengthOffset = _originalLength - _spriteLine->DrawnSize().y;
}

void LongTileDissolveStrategy::Reset() {
    _attachedOverlay = nullptr;
    _overlayYOffset = 0;
}

void LongTileSizeBasedDissolveStrategy::UpdateDissolveVisuals(float remaining, Vector3 worldPosition) {
    // With a length of 4 and half of it left, the height is 2; a finger still at 3 keeps the lower
    // end at 2, and the upper end comes from 6 to 4.
    const float y = worldPosition.y - _yOffset, height = _originalLength * remaining;
    app::CorHelpers::SetY(_tileLongDefault->Object(), y);
    SetDrawnHeight(spriteLong, height);
    // The line keeps its lead over the body's end and so runs out first; SetDrawnHeight stops it
    // at 0.
    SetDrawnHeight(_spriteLine, height - _lineLengthOffset);
    if (_colliderLongSprite) {
        _colliderLongSprite->size.y = height;
        // Half the height, so that the box's lower edge stays at the tile's lower end.
        _colliderLongSprite->offset.y = height / 2;
    }
    // An overlay that is no longer on this tile must not be moved by it.
    if (_attachedOverlay && _attachedOverlay->IsOn(_tileLongDefault))
        app::CorHelpers::SetY(_attachedOverlay->Object(), y + height + _overlayYOffset);
}

void LongTileSizeBasedDissolveStrategy::OnStopDissolve() { SetDrawnHeight(spriteLong, 0); }

}  // namespace gameplay
