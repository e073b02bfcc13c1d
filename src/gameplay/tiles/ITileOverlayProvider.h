// Where overlays come from: marks that are laid over a tile to tell something about its note.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

class TileOverlay;

enum class NoteOverlayType : int { Mood_Change = 0, Strong = 1, Fever = 2, Collect = 3, LongInterval = 4 };
void Describe(EnumBuilder<NoteOverlayType>& e);

class ITileOverlayProvider {
public:
    // All that were made so far; an inactive one is free.
    using Pool = std::map<NoteOverlayType, std::vector<Ref<TileOverlay>>>;

    virtual ~ITileOverlayProvider() = default;
    virtual Pool& TileOverlayPool() = 0;
    virtual Ref<TileOverlay> GetTileOverlayPrefabInstance(NoteOverlayType type) = 0;
    virtual void ReuseOverlayTile(const Ref<TileOverlay>& overlay) = 0;
    virtual Ref<TileOverlay> SpawnOverlayTile(NoteOverlayType type) = 0;
    virtual void InitInitialOverlayTilePool(int amount) = 0;
    virtual void DestroyAllPooledOverlayTiles() = 0;
};

}  // namespace gameplay
