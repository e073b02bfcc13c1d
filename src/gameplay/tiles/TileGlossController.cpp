/*
 * Fits the gloss to the body of one tile and follows it through set-up, changes of size and hits.
 * While enabled it listens to the core, whose events concern all tiles and are therefore compared
 * with _tileBase, and to its own tile, whose events need no such test. Set-up shows the gloss at
 * full alpha; once hidden, it stays so until the next set-up.
 */
#include "gameplay/tiles/TileGlossController.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

void TileGlossController::OnCreate() {
    _tileBase = GetComponent<TileBase>();
    _isLongTile = _tileBase.As<TileLong>() != nullptr;
    if (glossRenderer) return;
    Log::Warning("TileGlossController: Gloss Renderer is not assigned! (" + Object()->Path() + ")");
    SetEnabled(false);
}

void TileGlossController::OnEnable() {
    if (!_tileBase) return;
    // Without a core only these two events are left out; the tile's own are still followed.
    if (const auto core = GamePlayCore::Instance()) {
        core->OnTile_Setup.AddOnce(this, &TileGlossController::HandleSetup);
        core->OnTileHit_Completed.AddOnce(this, &TileGlossController::OnHitCompleted);
    }
    _tileBase->OnDoHitEffect.AddOnce(this, &TileGlossController::HandleHitEffect);
    _tileBase->OnSizeChanged.AddOnce(this, &TileGlossController::SyncSizeAndPosition);
}

void TileGlossController::OnDisable() {
    if (!_tileBase) return;
    if (const auto core = GamePlayCore::Instance()) {
        core->OnTile_Setup.Remove(this, &TileGlossController::HandleSetup);
        core->OnTileHit_Completed.Remove(this, &TileGlossController::OnHitCompleted);
    }
    _tileBase->OnDoHitEffect.Remove(this, &TileGlossController::HandleHitEffect);
    _tileBase->OnSizeChanged.Remove(this, &TileGlossController::SyncSizeAndPosition);
}

void TileGlossController::HandleSetup(const Ref<TileBase>& tile) {
    if (tile != _tileBase || !glossRenderer) return;
    glossRenderer->SetEnabled(true);
    glossRenderer->SetAlpha(1);
    SyncSizeAndPosition();
}

void TileGlossController::OnHitCompleted(const Ref<TileBase>& tile) {
    if (tile == _tileBase) Hide();
}

void TileGlossController::HandleHitEffect(Vector3) {
    // A long tile is still being held at this point, so its gloss waits for the completion that
    // the core reports.
    if (!_isLongTile) Hide();
}

void TileGlossController::Hide() {
    if (!glossRenderer) return;
    glossRenderer->SetAlpha(0);
    glossRenderer->SetEnabled(false);
}

// Other kinds than long and short have no body here, and SyncSizeAndPosition then leaves the gloss
// as it is.
Ref<SpriteRenderer> TileGlossController::Body() const {
    if (const auto longTile = _tileBase.As<TileLong>()) return longTile->spriteLong;
    return _tileBase.As<TileShort>() ? _tileBase->sprite : nullptr;
}

void TileGlossController::SyncSizeAndPosition() {
    const auto body = Body();
    if (!glossRenderer || !body) return;
    const auto& gloss = glossRenderer->Object();
    gloss->SetLocalPosition(body->Object()->LocalPosition().XY());
    gloss->SetLocalScale(body->Object()->LocalScale());
    const auto bounds = body->Bounds();
    const auto scale = gloss->Scale();
    // The scale is divided by below, so an object shrunk to nothing keeps its former size.
    if (scale.x == 0 || scale.y == 0) return;
    // Bounds are measured in the world, the renderer's size before scaling: a body 3 wide under a
    // gloss scale of 0.5 needs 6. A mirrored object has a negative scale, hence the absolute
    // value.
    glossRenderer->size = {bounds.width / std::abs(scale.x), bounds.height / std::abs(scale.y)};
}

void TileGlossController::Describe(TypeBuilder<TileGlossController>& t) {
    t.Base<Component>();
    t.Fields<&TileGlossController::glossRenderer>();
}
REGISTER_COMPONENT(TileGlossController);

}  // namespace gameplay
