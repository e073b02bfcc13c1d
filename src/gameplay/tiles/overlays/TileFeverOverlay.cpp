/*
 * Covers a tile of the chorus with a picture and lets it show as Fever until it is complete or let
 * go. What SetUp changes on the tile, namely its shown type, the order of its fill and two
 * subscriptions, Leave takes back.
 */
#include "gameplay/tiles/overlays/TileFeverOverlay.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/themed/TileLongCustom.h"
#include "themes/IThemeManager.h"

namespace gameplay {

void TileFeverOverlay::SetUp(const Ref<TileBase>& tile) {
    TileMarkOverlay::SetUp(tile);
    // Kept for Leave: a held tile goes from Multi to Fever and back to Multi.
    _oldNoteDataType = std::exchange(tile->shownType, NoteDataType::Fever);
    tile->OnTileHit_Completed.AddOnce(this, &TileFeverOverlay::TryEndOverlay);
    tile->OnTileHit_PointerUp.AddOnce(this, &TileFeverOverlay::TileBase_OnTileHit_PointerUp);
    SetupTileVisual(tile);
}

void TileFeverOverlay::SetupTileVisual(const Ref<TileBase>& tile) {
    Cover(PictureOf(tile));
    // Short tiles have no fill, and raisedFill stays empty for them.
    if (const auto held = tile.As<TileLongDefault>()) raisedFill = held->spriteEffect;
    if (const auto held = tile.As<TileLongCustom>()) raisedFill = held->spriteEffect;
    // Lifts the fill by one to keep it in front of the cover. Each lift needs exactly one step
    // back, or the order would creep up each time the tile is reused.
    if (raisedFill) ++raisedFill->sortingOrder;
    const auto& ticks = app::Singleton::FeatureConfig()->LongNoteHoldTick;
    if (ticks.IsEnabled() && ticks.Config().HoldParticleEnabled)
        _sprite->maskInteraction = MaskInteraction::VisibleOutsideMask;
}

void TileFeverOverlay::RestoreTileVisual() {
    // Emptied as it is read, so a second call can't lower the fill twice.
    if (const auto fill = std::exchange(raisedFill, nullptr)) --fill->sortingOrder;
    _sprite->maskInteraction = MaskInteraction::None;
}

void TileFeverOverlay::TryEndOverlay(const Ref<TileBase>&) {
    const auto fever = app::Singleton::FeatureConfig()->FeverMode.Config();
    // Without a theme manager no theme can be excluded, and the sound plays.
    if (fever.IsEnableSFX && !(_themeManager && fever.IsThemeExcluded(_themeManager->GetCurrentThemeID())))
        PlaySoundEffect();
    Finish();
}

void TileFeverOverlay::Leave(TileBase& tile) {
    tile.OnTileHit_Completed.Remove(this, &TileFeverOverlay::TryEndOverlay);
    tile.OnTileHit_PointerUp.Remove(this, &TileFeverOverlay::TileBase_OnTileHit_PointerUp);
    // Only if it is still Fever; a type that something else has set since then is left alone.
    if (tile.shownType == NoteDataType::Fever) tile.shownType = _oldNoteDataType;
    RestoreTileVisual();
}

void TileFeverOverlay::Describe(TypeBuilder<TileFeverOverlay>& t) {
    t.Base<TileMarkOverlay>();
    t.Fields<&TileFeverOverlay::_tapSfx, &TileFeverOverlay::_finalTapAudioDbsOffset>();
    t.InjectOptional<&TileFeverOverlay::_themeManager>();
}
REGISTER_COMPONENT(TileFeverOverlay);

}  // namespace gameplay
