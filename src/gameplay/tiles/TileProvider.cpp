/*
 * Finds a tile for a note in three steps: the note's type gives the name of a tile class, the
 * note's time picks the set that answers for it, and that set hands out an idle tile. Sets added
 * for stretches of the song are asked before the one for the whole song. A tile keeps its set as
 * home, and ReuseTile relies on this to put it back or, when that set is no longer in use, to
 * destroy it.
 */
#include "gameplay/tiles/TileProvider.h"

#include "app/LogV2.h"
#include "engine/scene/Container.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/TileOverridedData.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"

namespace gameplay {

namespace {

// The tile class that shows notes of a type; "" where none does. By name, so that classes need not know each other.
std::string_view KindOf(NoteDataType type) {
    using enum NoteDataType;
    switch (type) {
        case Single:
        case Dual_Single:
            return "TileShort";
        case Multi:
        case Dual_Multi:
        case Hold:
        case Multi_Sfx:
        case Dual_Multi_Sfx:
        case Companion_Tile:
            return "TileLong";
        case Slide:
        case Dual_Slide:
            return "SlideTile";
        case Big_Tile:
            return "BigTile";
        case Single_Mood_Change:
            return "TileMoodChange";
        case Single_Flick:
        case Dual_Single_Flick:
            return "TileFlick";
        case Wavy:
            return "TileWavy";
        case Trace_Tile:
            return "TileTrace";
        case All_Lane_Strong:
            return "TileAllLaneStrong";
        case Spam:
            return "TileSpam";
        case All_Lane_Flick:
            return "TileAllLaneFlick";
        case Red_Tile_Single:
        case Red_Tile_Dual_Single:
            return "TileShortRed";
        case Red_Tile_Multi:
        case Red_Tile_Dual_Multi:
            return "TileLongRed";
        // These two leave the switch for the same return as a number outside the enumeration, so
        // such notes get no tile.
        case Strong:
        case Fever:
            break;
    }
    return "";
}

// Compares the type descriptors themselves, so a class derived from TileLong does not count as
// TileLong here.
Ref<TileBase> OfSameClass(const TileProvider::Tiles& templates, const TileBase& tile) {
    const auto found = std::ranges::find_if(
        templates, [&](const auto& one) { return one && &one->ComponentType() == &tile.ComponentType(); });
    return found == templates.end() ? nullptr : *found;
}

}  // namespace

void TileProvider::OnCreate() {
    gamePlay = GamePlayCore::Instance();
    if (gamePlay) {
        gamePlay->TileProvider = Ref<ITileProvider>(this);
        gamePlay->TileOverlayProvider = Ref<ITileOverlayProvider>(this);
        gamePlay->OnTile_Setup.Add(this, &TileProvider::OnTileSetupComplete);
    }
    InitInitialOverlayTilePool(1);
}

// --- sets of tiles

void TileProvider::SetTilePrefabs(const Tiles& given) {
    // A copy, since GetTileByType passes Prefabs itself, and the list is cut and extended below
    // while Prefabs is walked.
    auto templates = given;
    std::erase(templates, nullptr);
    // Checked once the nulls are out, so a list of nothing but nulls is refused too, and the
    // former set stays in use.
    if (templates.empty()) return app::LogV2::LogError("Can not set null prefab list");
    const bool isDark = _cosmeticController && _cosmeticController->dataTheme && _cosmeticController->dataTheme->isDark;
    for (const auto& standard : Prefabs) {
        // The scene's templates go behind the given ones, and the first that fits is taken. A
        // theme's class derived from TileLong thus wins over the scene's TileLong, though both are
        // in the list.
        if (!standard || OfSameClass(templates, *standard)) continue;
        const auto variant = isDark ? OfSameClass(PrefabsDarkVariants, *standard) : nullptr;
        templates.push_back(variant ? variant : standard);
    }

    // Those that replace it for some stretches stay: the theme that has added them takes them away itself.
    if (current && current->Templates() == templates) return;
    // Only idle tiles go now. Those on the board still have the old set as home and are destroyed
    // when they come back to ReuseTile.
    if (current) current->DestroyAll();
    current = MakeReady(MakeShared<TileOverridedData>(TileOverridedData::Ranges(), templates, _resolver));
}

// The parent is set before the pool is filled, because the tiles made ahead are to hang under this
// object.
TileProvider::Set TileProvider::MakeReady(const Set& set) const {
    set->SetTrans(Object());
    set->PoolPrefabs();
    return set;
}

void TileProvider::AddTileOverride(const Set& set) { _overrideTileList.push_back(MakeReady(set)); }

void TileProvider::RemoveAllOverride() {
    while (!_overrideTileList.empty()) RemoveOverride(_overrideTileList.back());
}

void TileProvider::RemoveOverride(const Set& removed) {
    // The copy is needed: RemoveAllOverride passes a reference into the very list that is erased
    // from, and the set must outlive its entry for DestroyAll.
    const auto set = removed;
    if (set && std::erase(_overrideTileList, set)) set->DestroyAll();
}

// --- tiles

TileProvider::Tiles TileProvider::GetTile(const Shared<NoteData>& note, int& count) {
    return GetTileByType(note->type, note->timeAppear, count);
}

TileProvider::Tiles TileProvider::GetTileByType(NoteDataType type, float noteTime, int& count) {
    count = songs::Cantivo::IsDual(type) ? 2 : 1;
    if (!current && !Prefabs.empty()) SetTilePrefabs(Prefabs);  // no theme has come
    auto tiles = GetPrefabInstances(KindOf(type), noteTime, 1);
    // Switched on last, after GetPrefabInstances has set the home and run OnReuse.
    for (const auto& tile : tiles) tile->Object()->SetActive(true);
    return tiles;
}

TileProvider::Tiles TileProvider::GetPrefabInstances(std::string_view kind, float time, int count) {
    // Searched from the back, so the set added last wins. A set for 30 to 45 that has only a long
    // tile gives it to a Multi at 30, while a Single at 30 falls through to current.
    const auto fits = [&](const Set& set) { return set->IsActiveAndSupport(kind, time); };
    const auto found = std::find_if(_overrideTileList.rbegin(), _overrideTileList.rend(), fits);
    const auto set = found != _overrideTileList.rend() ? *found : current;
    if (!set) return {};
    auto tiles = set->GetPrefabInstance(kind, count);
    for (const auto& tile : tiles) {
        tile->home = set;
        tile->OnReuse();
    }
    return tiles;
}

void TileProvider::ReuseTile(const Ref<TileBase>& tile) {
    if (!tile) return;
    // Comes first, so that the overlays are back under this object before the tile may be
    // destroyed.
    TakeOverlaysOff(tile);
    // Having a home is not enough: it may be a set that has been replaced or removed since the
    // tile was handed out.
    const bool hasHome = tile->home && (tile->home == current || std::ranges::count(_overrideTileList, tile->home) > 0);
    hasHome ? tile->home->ReuseTile(tile) : Destroy(tile->Object());  // its theme has gone meanwhile
}

void TileProvider::Describe(TypeBuilder<TileProvider>& t) {
    t.Base<Component>();
    t.Fields<&TileProvider::Prefabs, &TileProvider::PrefabsDarkVariants, &TileProvider::TileOverlayPrefabs>();
    t.InjectOptional<&TileProvider::_resolver>();
    t.InjectOptional<&TileProvider::_themeManager>();
    t.InjectOptional<&TileProvider::_cosmeticController>();
}
REGISTER_COMPONENT(TileProvider);

}  // namespace gameplay
