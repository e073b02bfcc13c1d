/*
 * Makes a tile count as Strong for as long as the overlay is on it. SetUp swaps the tile's
 * shownType and keeps the former one, and Leave gives it back. Completion of the tile plays the
 * sound, if the config wants it, and finishes the overlay.
 */
#include "gameplay/tiles/overlays/TileStrongOverlay.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void TileStrongOverlay::SetUp(const Ref<TileBase>& tile) {
    TileMarkOverlay::SetUp(tile);
    _noteDataType = std::exchange(tile->shownType, NoteDataType::Strong);
    tile->OnTileHit_Completed.AddOnce(this, &TileStrongOverlay::OnTileHitCompleted);
    // Comes after the type has been swapped and the handler added, so the config decides here
    // about the overlay's visibility and not about those two.
    Object()->SetActive(app::Singleton::FeatureConfig()->StrongNote.Config().IsEnableOverlay);
    SetSize(tile->tileSizeX, tile->tileSizeY);
    Cover(PictureOf(tile));
    _sprite->Object()->SetZ(tile->Object()->Z() - 0.01);
    if (_centerSprite) SetupCenterSprite();
}

void TileStrongOverlay::OnTileHitCompleted(const Ref<TileBase>&) {
    if (app::Singleton::FeatureConfig()->StrongNote.Config().IsEnableSFX) PlaySoundEffect();
    Finish();
}

void TileStrongOverlay::Leave(TileBase& tile) {
    tile.OnTileHit_Completed.Remove(this, &TileStrongOverlay::OnTileHitCompleted);
    // Puts the former type back only if the tile still shows Strong; a type that was set in the
    // meantime is kept.
    if (tile.shownType == NoteDataType::Strong) tile.shownType = _noteDataType;
}

void TileStrongOverlay::Describe(TypeBuilder<TileStrongOverlay>& t) {
    t.Base<TileMarkOverlay>();
    t.Fields<&TileStrongOverlay::_tapSfx, &TileStrongOverlay::_finalTapAudioDbsOffset>();
}
REGISTER_COMPONENT(TileStrongOverlay);

}  // namespace gameplay
