/*
 * Spreads marks over a long, dragged or slide tile, one for each beat inside it, and takes them
 * away as the finger gets to them. SetUp hangs the overlay on the tile, subscribes to its events
 * and places the marks; press and drag keep the finger's place, and OnFrame compares it with the
 * next mark. Completion or release then announces the end with a strength that grows with the
 * number of marks. Marks are kept and used again for later tiles.
 */
#include "gameplay/tiles/overlays/TileLongIntervalOverlay.h"

#include "app/MessageBus.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Wait.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/drag/TileDragBase.h"
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/overlays/IntervalMarker.h"
#include "gameplay/tiles/slide/SlideTile.h"

namespace gameplay {

namespace {
// The two kinds of tile have separate drag events. Null means that the tile reports no drags,
// which SetUp also uses to turn away tiles that aren't long either.
Event<const PointerEvent&>* DragsOf(TileBase& tile) {
    if (auto* dragged = dynamic_cast<TileDragBase*>(&tile)) return &dragged->OnTileDragEvent;
    if (auto* slide = dynamic_cast<SlideTile*>(&tile)) return &slide->OnTileDrag_Event;
    return nullptr;
}
}  // namespace

void TileLongIntervalOverlay::SetUp(const Ref<TileBase>& tile) {
    using T = TileLongIntervalOverlay;
    TileOverlay::SetUp(tile);
    // Counted even when the tile is then turned away, so that a FinishSoon still waiting from the
    // last use finds itself out of date.
    ++setUps;
    HidePieces();
    if (!tile || !(tile.As<TileLong>() || DragsOf(*tile))) return;
    Object()->SetParent(tile->Object(), Keep::Local);
    Object()->SetLocalPosition(Vector3::Zero);
    tile->OnTileHit_PointerDown.AddOnce(this, &T::OnTilePointerDown);
    tile->OnTileHit_Completed.AddOnce(this, &T::OnTileCompleted);
    tile->OnTileHit_PointerUp.AddOnce(this, &T::OnTilePointerUp);
    if (auto* drags = DragsOf(*tile)) drags->AddOnce(this, &T::OnTileDrag);
    PrepareMarkers(tile, tile.As<SlideTile>() ? 0 : tile->ContentSize().y);  // a slide has its arrows
}

void TileLongIntervalOverlay::PrepareMarkers(const Ref<TileBase>& tile, float length) {
    const auto core = GamePlayCore::Instance();
    const float unit = core ? core->NoteTimeUnit() : 0;
    const bool hasBeats = unit > 0 && length > 0 && _markerTemplate;
    // 2600 ms in units of 500 are 5 beats, which leave 4 marks, at 1/5 to 4/5 of the length. The
    // limit applies to the beats, so there is at most one mark less than _maxMarkers, and those
    // left are spread over the whole length. Less than one beat gives none.
    const int beats =
        hasBeats ? std::min(FloorToInt(tile->noteData->durationScaleApplied * 1000 / unit), _maxMarkers) : 0;
    _activeMarkerCount = std::max(beats - 1, 0);
    _currentActivatedMarker = -1;

    constexpr std::array Strengths = {0.1f, 0.25f, 0.5f, 1.0f};
    // Up to 2 marks give 0.1, 3 give 0.25, 4 to 7 give 0.5, and 8 or more give 1.
    const std::size_t level = _activeMarkerCount >= 8   ? 3
                              : _activeMarkerCount >= 4 ? 2
                              : _activeMarkerCount == 3 ? 1
                                                        : 0;
    _cameraShakeIntensity = Strengths[level];
    _endEffect = level < _endEffectTemplates.size() ? _endEffectTemplates[level] : nullptr;

    const auto dragged = tile.As<TileDragBase>();
    const auto path = dragged ? dragged->Renderer() : nullptr;
    while (std::ssize(_markers) < _activeMarkerCount) _markers.push_back({Instantiate(_markerTemplate, Object())});
    for (int i = 0; i < _activeMarkerCount; ++i) {
        auto& [marker, y] = _markers[i];
        // Divided by the beats, not by the marks, so that the last one stays clear of the tile's
        // end. OnFrame goes by this height, also where a path moves the mark sideways.
        y = length * static_cast<float>(i + 1) / static_cast<float>(beats);
        marker->Object()->SetLocalPosition(path ? path->GetPositionAtHeight(y / length) : Vector2{0, y});
        // A mark that was reached has switched its object off, and SetActivated(false) alone
        // wouldn't bring it back.
        marker->Object()->SetActive(true);
        marker->SetActivated(false);
    }
}

void TileLongIntervalOverlay::HidePieces() {
    _isHold = false;
    Show(_tailMask, false);
    for (const auto& marker : _markers) marker.markerComponent->Object()->SetActive(false);
}

// --- held

void TileLongIntervalOverlay::OnTilePointerDown(const Ref<TileBase>&, Vector3 position) {
    _isHold = true;
    // Kept in screen coordinates: a finger at rest sends no events, but its place in the world
    // changes when the camera moves. OnFrame turns it back with the camera as it is then.
    _positionScreen = TileBase::CurrentCamera->WorldToScreen(position).XY();
    Show(_tailMask, true);
}

void TileLongIntervalOverlay::OnTileDrag(const PointerEvent& event) {
    if (_isHold) _positionScreen = TileBase::CurrentCamera->WorldToScreen(event.now.world).XY();
}

void TileLongIntervalOverlay::OnFrame() {
    const int next = _currentActivatedMarker + 1;
    if (!_isHold || next >= _activeMarkerCount) return;
    const float held = TileBase::CurrentCamera->ScreenToWorld(WithZ(_positionScreen, 0)).y + _offSet.y;
    // Heights are measured from the tile's foot, where the overlay sits. One mark goes per frame
    // at most, so a finger that jumps over several clears them in order over the next frames.
    if (held - Object()->Position().y < _markers[next].yPosition) return;
    _currentActivatedMarker = next;
    _markers[next].markerComponent->SetActivated(true);
}

// --- its end

void TileLongIntervalOverlay::OnTilePointerUp(const Ref<TileBase>& tile, Vector3) {
    // A release without a press before it, or one after the completion, ends nothing.
    if (_isHold) OnTileCompleted(tile);
}

void TileLongIntervalOverlay::OnTileCompleted(const Ref<TileBase>& tile) {
    // Comes first, as it clears _isHold and the subscriptions; a later release then can't announce
    // the end again.
    Leave(*tile);
    app::MessageBus::Announce({app::MessageBusType::EndTileLongOverlay, _cameraShakeIntensity});
    if (!_endEffect) return Finish();
    SharedRunner().RunRoutine(FinishSoon(this, setUps));
}

// Meanwhile it may have been taken back with its tile, and given to another.
Routine TileLongIntervalOverlay::FinishSoon(Ref<TileLongIntervalOverlay> overlay, int setUp) {
    co_await NextFrame();
    // If it was set up again during that frame, setUps has moved on, say from 7 to 8, and
    // finishing now would take the marks off the new tile.
    if (overlay && overlay->setUps == setUp) overlay->Finish();
}

void TileLongIntervalOverlay::Leave(TileBase& tile) {
    using T = TileLongIntervalOverlay;
    tile.OnTileHit_PointerDown.Remove(this, &T::OnTilePointerDown);
    tile.OnTileHit_Completed.Remove(this, &T::OnTileCompleted);
    tile.OnTileHit_PointerUp.Remove(this, &T::OnTilePointerUp);
    if (auto* drags = DragsOf(tile)) drags->Remove(this, &T::OnTileDrag);
    // Also clears _isHold, which stops OnFrame from going on with the marks.
    HidePieces();
}

void TileLongIntervalOverlay::Describe(TypeBuilder<TileLongIntervalOverlay>& t) {
    using T = TileLongIntervalOverlay;
    t.Base<TileOverlay>();
    t.Fields<&T::_markerTemplate, &T::_maxMarkers, &T::_endEffectTemplates, &T::_tailMask, &T::_offSet>();
}
REGISTER_COMPONENT(TileLongIntervalOverlay);

}  // namespace gameplay
