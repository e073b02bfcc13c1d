// Turns notes into tiles. It keeps a set of tile templates for the song (those of the theme, filled up with the scene's
// own), and others that replace it for some stretches, and lays overlays on tiles whose notes ask for them.
//
// A component of the board's template, which lists the templates. The core finds it as soon as it is created.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/tiles/ITileOverlayProvider.h"
#include "gameplay/tiles/ITileProvider.h"

namespace engine {
class Container;
}
namespace themes {
class CosmeticController;
class IThemeManager;
}  // namespace themes

namespace gameplay {

class GamePlayCore;

class TileProvider : public Component, public ITileProvider, public ITileOverlayProvider {
public:
    using Tiles = std::vector<Ref<TileBase>>;
    using Set = Shared<TileOverridedData>;

    // ---- templates

    Tiles Prefabs;              // one for each kind
    Tiles PrefabsDarkVariants;  // for dark themes, in place of those of the very same class

    Dictionary<NoteOverlayType, Ref<TileOverlay>> TileOverlayPrefabs;

    void SetTilePrefabs(const Tiles& templates) override;
    void AddTileOverride(const Set& set) override;
    void RemoveAllOverride() override;
    void RemoveOverride(const Set& set) override;
    Tiles GetTile(const Shared<NoteData>& note, int& count) override;
    void ReuseTile(const Ref<TileBase>& tile) override;
    Tiles GetTileByType(NoteDataType type, float noteTime, int& count) override;

    Pool& TileOverlayPool() override { return overlays; }
    Ref<TileOverlay> GetTileOverlayPrefabInstance(NoteOverlayType type) override;
    void ReuseOverlayTile(const Ref<TileOverlay>& overlay) override;
    Ref<TileOverlay> SpawnOverlayTile(NoteOverlayType type) override;
    void InitInitialOverlayTilePool(int amount) override;
    void DestroyAllPooledOverlayTiles() override;

    void OnCreate() override;
    static void Describe(TypeBuilder<TileProvider>& t);

private:
    Set MakeReady(const Set& set) const;
    Tiles GetPrefabInstances(std::string_view kind, float time, int count);
    void OnTileSetupComplete(const Ref<TileBase>& tile);
    Ref<TileOverlay> SetUpOverlay(NoteOverlayType type, const Ref<TileBase>& tile);
    void TakeOverlaysOff(const Ref<TileBase>& tile);
    bool IsFeverOverlayAllowed(NoteDataType type) const;

    Ref<Container> _resolver;
    Ref<themes::IThemeManager> _themeManager;
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<GamePlayCore> gamePlay;
    Set current;                         // holds at any time
    std::vector<Set> _overrideTileList;  // replace it for some stretches; the last one wins
    Pool overlays;
    int _nextMoodIndex = 0;
};

}  // namespace gameplay
