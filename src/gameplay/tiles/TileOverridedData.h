// A set of tile templates with the idle tiles made from them. The provider has one for the whole song, and others that
// replace it for stretches of it, such as the chorus. Tiles are made ahead, so that none has to be while a song plays.
//
// A kind is the name of a tile class; a template answers for its own class and for all that it derives from. Of several
// the first one is taken, so a plain kind stands before those that derive from it.
#pragma once
#include "engine/scene/SceneObject.h"
#include "gameplay/Room.h"

namespace engine {
class Container;
}

namespace gameplay {

class TileBase;

class TileOverridedData {
public:
    using Tiles = std::vector<Ref<TileBase>>;
    using Ranges = std::vector<Vector2>;  // from and to, in seconds of the chart

    static constexpr int countInstancePerPrefab = 15;

    // Without ranges it holds for the whole song.
    TileOverridedData(Ranges ranges, Tiles templates, const Ref<Container>& resolver);

    void SetRanges(Ranges ranges) { _ranges = std::move(ranges); }
    void SetTrans(const Ref<SceneObject>& parent) { _trans = parent; }
    const Tiles& Templates() const { return _tiles; }

    bool IsActiveAndSupport(std::string_view kind, float time) const;
    Ref<TileBase> GetPrefab(std::string_view kind) const;  // none when no template fits
    Tiles GetPrefabInstance(std::string_view kind, int count);
    void ReuseTile(const Ref<TileBase>& tile);
    // Kinds that are switched off are only made when a note asks for them.
    void PoolPrefabs();
    void DestroyAll();  // the idle ones

    static bool IsKind(const TileBase& tile, std::string_view kind);

private:
    Tiles& IdleTiles(const TileBase& ofKind);
    void Grow(const Ref<TileBase>& prefab, std::size_t count);

    Ref<Container> _resolver;
    Ranges _ranges;
    Tiles _tiles;
    std::map<const Type*, Tiles> dicTiles;  // idle, by their class
    Ref<SceneObject> _trans;
};

}  // namespace gameplay
