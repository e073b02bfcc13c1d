/*
 * Ends an overlay's stay on its tile. A replay finishes it, unless a derived overlay handles the
 * signal otherwise, and it is subscribed only while enabled.
 */
#include "gameplay/tiles/TileOverlay.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "gameplay/tiles/ITileOverlayProvider.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void Describe(EnumBuilder<NoteOverlayType>& e) {
    using enum NoteOverlayType;
    e.Values<Mood_Change, Strong, Fever, Collect, LongInterval>();
}

void TileOverlay::OnEnable() {
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &TileOverlay::OnReplay});
}

void TileOverlay::OnDisable() {
    if (_signalBus) _signalBus->Unsubscribe<app::ReplaySignal>({this, &TileOverlay::OnReplay});
}

void TileOverlay::OnReplay(const app::ReplaySignal&) { Finish(); }

void TileOverlay::LetGo() {
    // The field is emptied before Leave runs, so a second call finds no tile and undoes nothing
    // twice.
    if (const auto tile = std::exchange(_cacheTileBase, nullptr)) Leave(*tile);
}

void TileOverlay::Finish() {
    LetGo();
    Object()->SetActive(false);
    // Raised last: the listener gets an overlay that is hidden and has no tile.
    OnTapComplete.Raise(this);
}

void TileOverlay::Describe(TypeBuilder<TileOverlay>& t) {
    t.Base<Component>();
    t.InjectOptional<&TileOverlay::_signalBus>();
}

}  // namespace gameplay
