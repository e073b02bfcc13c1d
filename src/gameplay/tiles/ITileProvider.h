// Where the board gets its tiles: pooled ones of the kind that a note asks for, in the look of the theme.
#pragma once
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;
class TileOverridedData;

class ITileProvider {
public:
    virtual ~ITileProvider() = default;

    // Kinds that the theme lacks are filled up with the scene's own; of two that fit a note, the first is taken.
    virtual void SetTilePrefabs(const std::vector<Ref<TileBase>>& templates) = 0;
    // Tiles that replace the others for some stretches of the song; the last one added wins.
    virtual void AddTileOverride(const Shared<TileOverridedData>& set) = 0;
    virtual void RemoveAllOverride() = 0;
    virtual void RemoveOverride(const Shared<TileOverridedData>& set) = 0;

    // One tile, or none where no kind fits; count 2 says that the next note is its twin.
    virtual std::vector<Ref<TileBase>> GetTile(const Shared<NoteData>& note, int& count) = 0;
    virtual void ReuseTile(const Ref<TileBase>& tile) = 0;
    virtual std::vector<Ref<TileBase>> GetTileByType(NoteDataType type, float noteTime, int& count) = 0;
};

}  // namespace gameplay
