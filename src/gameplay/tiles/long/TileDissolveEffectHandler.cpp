/*
 * Runs the hold of a long tile as a dissolve, driven by the tile's own events. Initialize
 * subscribes to them; a hit then opens the hold, each update hands the strategy the share that is
 * left and the finger's place, and Complete closes it through the tile's OnHitCompleted. Two flags
 * keep the order: _isActive lasts while the visuals run, isOpen until the tile has been completed.
 * Visuals may therefore stop first and the completion still follow.
 */
#include "gameplay/tiles/long/TileDissolveEffectHandler.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/long/TileLongDefault.h"

namespace gameplay {

namespace {

// It stands still with the board: whoever pauses while holding a tile still has the rest of it to play.
double BoardClock() { return GamePlayCore::Instance()->elapsedTime; }

}  // namespace

// A theme that says anything but UseFeatureConfig decides alone; the feature flag counts only for
// the rest, and for no theme at all.
bool TileDissolveEffectHandler::ShouldUseDissolve(const std::optional<TileLongDissolveConfig>& ofTheme) {
    const auto mode = ofTheme ? ofTheme->dissolveOverrideMode : DissolveOverrideMode::UseFeatureConfig;
    if (mode != DissolveOverrideMode::UseFeatureConfig) return mode == DissolveOverrideMode::Always;
    return app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled();
}

std::shared_ptr<LongTileDissolveStrategy> TileDissolveEffectHandler::GetDissolveStrategy(DissolveEffectType) {
    return std::make_shared<LongTileSizeBasedDissolveStrategy>();
}

bool TileDissolveEffectHandler::Initialize(const Ref<app::SignalBus>& signalBus,
                                           const std::optional<TileLongDissolveConfig>& config) {
    using T = TileDissolveEffectHandler;
    _signalBus = signalBus;
    const auto& tile = _tileLongDefault = GetComponent<TileLongDefault>();
    SetEnabled(static_cast<bool>(tile));
    if (!tile) return false;
    tile->OnDoHitEffect.Add(this, &T::OnDissolveStart);
    tile->OnDragUpdate.Add(this, &T::OnDissolveDragUpdate);
    tile->OnEndHitEffect.Add(this, &T::OnDissolveStop);
    tile->OnUpdate.Add(this, &T::OnDissolveUpdate);
    // On release the tile raises OnEndHitEffect before this one, so Complete finds the visuals
    // stopped and isOpen still set.
    tile->TileLongDefault_OnPointerUp.Add(this, &T::Complete);
    tile->OnGetDissolveCompletePercent = {this, [this] { return GetCompletePercent(); }};
    _dissolveStrategy = GetDissolveStrategy(config.value_or(TileLongDissolveConfig()).dissolveEffectType);
    _dissolveStrategy->Initialize(tile, tile->spriteLong, tile->spriteLong->GetComponent<HitBox>(), tile->spriteLine);
    return true;
}

// Its tile goes back to the pool, perhaps from under a finger.
void TileDissolveEffectHandler::OnDisable() {
    // Does nothing unless a hold is running, so it never reaches the strategy before Initialize
    // has made one. Clearing isOpen afterwards drops the hold without completing the tile.
    OnDissolveStop();
    isOpen = false;
    if (_dissolveStrategy) _dissolveStrategy->Reset();
}

void TileDissolveEffectHandler::OnDissolveStart(Vector3 worldPosition) {
    if (std::exchange(isOpen, true)) return;  // a tile shows its hit once more while it completes
    const auto& tile = _tileLongDefault;
    if (tile->spriteCircle) tile->spriteCircle->SetEnabled(false);
    if (_signalBus) _signalBus->Fire(app::StartCameraZoomSignal{0.95f, 3});
    // Kept as a place on the screen and turned back into the world at each update, so that it
    // stays under the finger while the camera zooms.
    _currentScreenPos = TileBase::CurrentCamera->WorldToScreen(worldPosition);
    _holdStartTime = BoardClock();
    // As it is played: in a faster pass the tile would else still stand there when the next ones come.
    _noteDuration = tile->noteData ? tile->noteData->durationScaleApplied / tile->currentScale : 0;
    _dissolveStrategy->OnStartDissolve(worldPosition, _noteDuration, tile->attachedOverlay);
    _isActive = true;
}

void TileDissolveEffectHandler::OnDissolveDragUpdate(const PointerEvent& event) {
    if (_isActive) _currentScreenPos = TileBase::CurrentCamera->WorldToScreen(event.now.world);
}

void TileDissolveEffectHandler::OnDissolveUpdate() {
    constexpr float ShortestBody = 3.5f;
    if (!_isActive) return;
    // A note without length gets no visuals, and the test below completes it at the first update,
    // since no time is already enough.
    if (_noteDuration > 0)
        _dissolveStrategy->UpdateDissolveVisuals(1 - GetCompletePercent(),
                                                 TileBase::CurrentCamera->ScreenToWorld(_currentScreenPos));
    if (BoardClock() - _holdStartTime >= _noteDuration || _dissolveStrategy->spriteLong->DrawnSize().y <= ShortestBody)
        Complete();
}

void TileDissolveEffectHandler::OnDissolveStop() {
    // Both the tile's end event and Complete come here; the exchange lets the camera signal and
    // the strategy's stop go out once for a hold.
    if (!std::exchange(_isActive, false)) return;
    if (_signalBus) _signalBus->Fire(app::StopCameraZoomSignal{0.1f});
    _dissolveStrategy->OnStopDissolve();
}

// Once, and never after a press that the board has refused.
void TileDissolveEffectHandler::Complete() {
    if (!isOpen) return;
    OnDissolveStop();
    _tileLongDefault->OnHitCompleted();
    // Cleared last: while OnHitCompleted runs, OnDissolveStart must still see the hold as open and
    // turn a repeated hit away.
    isOpen = false;
}

// Half a second into a note of 2 s gives 0.25. The times are subtracted as doubles and only then
// made float, which keeps small steps exact late in a song. Zero once the hold has stopped.
float TileDissolveEffectHandler::GetCompletePercent() const {
    return _isActive && _noteDuration > 0 ? Clamp01(static_cast<float>(BoardClock() - _holdStartTime) / _noteDuration)
                                          : 0;
}

}  // namespace gameplay
