// Base of the marks that are laid over a tile while it is out: a mood that begins here, a strong note, fever, something
// to collect, the parts of a long note. Pooled by the tile provider, which calls SetUp with the tile and takes the
// overlay back when it raises OnTapComplete, or with its tile.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class TileBase;

class TileOverlay : public Component {
public:
    Event<const Ref<TileOverlay>&> OnTapComplete;

    virtual void OnReplay(const app::ReplaySignal& signal);
    virtual void SetUp(const Ref<TileBase>& tile) { _cacheTileBase = tile; }

    // One that belongs to a tile stays with it, also while it is hidden.
    bool IsFree() const { return !_cacheTileBase && !Object()->IsActive(); }
    bool IsOn(const Ref<TileBase>& tile) const { return _cacheTileBase && _cacheTileBase == tile; }
    void LetGo();  // the tile is as it was before

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TileOverlay>& t);

protected:
    virtual void Leave(TileBase&) {}  // undoes what SetUp has done to it
    void Finish();                    // back to the pool

    Ref<app::SignalBus> _signalBus;
    Ref<TileBase> _cacheTileBase;
};

}  // namespace gameplay
