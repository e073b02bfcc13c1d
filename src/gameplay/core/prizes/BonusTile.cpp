/*
 * Runs one lamp from its set-up until it leaves the screen. OnFrame moves it and raises events as
 * it comes into view, reaches the line and goes out below. Setup clears the flags behind these
 * events and restores the icon, so the same object can be used again.
 */
#include "gameplay/core/prizes/BonusTile.h"

#include "engine/base/Time.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

void BonusTile::Setup(float x, float y, int index, const std::string& type) {
    const auto core = GamePlayCore::Instance();
    Setup(nullptr, x, y, core->tileSizeX, core->tileSizeY, core->currentCameraSpeed, core->CurrentScale(),
          core->syncLine, index, 1);
    outScreen = isVisible = false;
    typeState->SetState(type == "diamond" ? 1 : 0);
    // A reused lamp may still be blinking from LoseEffect or be dimmed to 0.2 by a hit. The tween
    // goes first, or it would overwrite the alpha.
    KillTweens(iconSprite);
    iconSprite->SetAlpha(1);
}

void BonusTile::SetSize(float sizeX, float sizeY) {
    TileShort::SetSize(sizeX, sizeY);
    SetBoxSize(sizeX, sizeY, sizeY / 2);
}

void BonusTile::OnFrame() {
    const auto core = GamePlayCore::Instance();
    if (!core || !syncPos || outScreen) return;
    if (IsTotallyOutOfScreen(core->bottom->Position().y)) {
        // Set before the event, since a listener may hand the lamp back for reuse. It also keeps
        // the event from coming again until the next Setup.
        outScreen = true;
        return OnOutOfScreen.Raise(this);
    }
    const bool isSeen = trans->Position().y < core->top->Position().y;
    if (std::exchange(isVisible, isSeen) != isSeen) OnVisibleChanged.Raise(this, isSeen);
    UpdatePosition(Time::SmoothDelta(), cameraSpeed);
    if (reachedSyncThisFrame) OnReachSyncLine.Raise(this);
}

// On a board that stands still they could be picked at leisure.
void BonusTile::Hit(Vector3 position) {
    const auto core = GamePlayCore::Instance();
    core->UnPauseInterup();
    if (core->isPlaying) TileShort::Hit(position);
}

void BonusTile::DoHitEffect(Vector3 position) {
    TileShort::DoHitEffect(position);
    iconSprite->SetAlpha(0.2f);
}

void BonusTile::LoseEffect() {
    TileShort::LoseEffect();
    // Three fades of 0.2 seconds take 0.6 in all; then the alpha is set to full, whatever the last
    // fade left.
    FadeTo(iconSprite, 0.1f, 0.2f).Loop(3).OnComplete(this, [this] { iconSprite->SetAlpha(1); });
}

void BonusTile::Describe(TypeBuilder<BonusTile>& t) {
    t.Base<TileShort>();
    t.Fields<&BonusTile::iconSprite, &BonusTile::typeState>();
}
REGISTER_COMPONENT(BonusTile);

}  // namespace gameplay
