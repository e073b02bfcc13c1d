// Which marks a tile gets, and where they come from.
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/scene/Container.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/TileOverridedData.h"
#include "gameplay/tiles/TileProvider.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/wide/TileAllLaneStrong.h"
#include "themes/IThemeManager.h"

namespace gameplay {

namespace {

// The mood code that _nextMoodIndex must hold for fever overlays to be laid on.
constexpr int FeverMood = 4;
constexpr int StrongVelocity = 20;

bool HasBody(const TileBase& tile) {
    constexpr std::string_view kinds[] = {"TileLong", "TileDragBase", "SlideTile"};
    return std::ranges::any_of(kinds, [&](auto kind) { return TileOverridedData::IsKind(tile, kind); });
}

}  // namespace

// Runs for each tile that the core reports as set up. A mood code counts from the note that
// carries it until a later one brings another: with code 4 on one note, that note and those set up
// after it may get the fever overlay. This needs tiles to be set up in the order of their notes.
void TileProvider::OnTileSetupComplete(const Ref<TileBase>& tile) {
    const auto& note = tile->noteData;
    if (!note) return;
    TakeOverlaysOff(tile);                         // it is set up once more when the window changes its shape
    if (note->noteOrder == 0) _nextMoodIndex = 0;  // the song begins again
    const auto* mood = note->dataDic.Find("moodChangeCode");
    // This tile shows a change of mood by itself, so it gets none of the overlays below. Without a
    // code it is left as it is, and the mood stays.
    if (const auto strong = tile.As<TileAllLaneStrong>()) {
        if (!mood) return;
        strong->SetMoodChange();
        _nextMoodIndex = mood->Get<int>(0);
        return;
    }
    if (mood) {
        // Notes of this type have a tile class of their own for the change and need no overlay,
        // but their code still counts for the notes that follow.
        if (note->type != NoteDataType::Single_Mood_Change) SetUpOverlay(NoteOverlayType::Mood_Change, tile);
        _nextMoodIndex = mood->Get<int>(0);
    }
    if (note->canCollect) SetUpOverlay(NoteOverlayType::Collect, tile);
    const auto& flags = *app::Singleton::FeatureConfig();
    // A tile gets one of the two at most. With StrongNote switched off, a note of velocity 20 is
    // treated like the others and may get the fever overlay.
    if (note->velocity == StrongVelocity && flags.StrongNote.IsEnabled()) {
        SetUpOverlay(NoteOverlayType::Strong, tile);
    } else if (IsFeverOverlayAllowed(note->type)) {
        SetUpOverlay(NoteOverlayType::Fever, tile);
    }
    if (!flags.NewUIXLongNote.IsEnabled() || !HasBody(*tile)) return;
    const auto marks = SetUpOverlay(NoteOverlayType::LongInterval, tile);
    // Null when LongInterval has no template.
    if (const auto held = tile.As<TileLongDefault>()) held->attachedOverlay = marks;
}

// Asks every overlay made so far, of each type, whether it lies on the tile. ReuseOverlayTile
// leaves the lists as they are, so it may be called from within the loops.
void TileProvider::TakeOverlaysOff(const Ref<TileBase>& tile) {
    for (const auto& [type, made] : overlays)
        for (const auto& overlay : made)
            if (overlay && overlay->IsOn(tile)) ReuseOverlayTile(overlay);
}

bool TileProvider::IsFeverOverlayAllowed(NoteDataType type) const {
    const auto& fever = app::Singleton::FeatureConfig()->FeverMode;
    if (_nextMoodIndex != FeverMood || !fever.IsEnabled()) return false;
    const auto config = fever.Config();
    if (!config.IsEnableOverlay) return false;
    if (_themeManager && config.IsThemeExcluded(_themeManager->GetCurrentThemeID())) return false;
    // Goes by the type of the note, not by its tile: Multi and Hold are both shown by TileLong,
    // but only Multi can get the overlay.
    switch (type) {
        using enum NoteDataType;
        case Single:
        case Dual_Single:
        case Single_Flick:
        case Dual_Single_Flick:
        case Red_Tile_Single:
        case Red_Tile_Dual_Single:
            return config.IsEnableShort;
        case Multi:
        case Dual_Multi:
        case Red_Tile_Multi:
        case Red_Tile_Dual_Multi:
            return config.IsEnableLong;
        default:
            return false;
    }
}

Ref<TileOverlay> TileProvider::SetUpOverlay(NoteOverlayType type, const Ref<TileBase>& tile) {
    const auto overlay = GetTileOverlayPrefabInstance(type);
    if (overlay) overlay->SetUp(tile);
    return overlay;
}

// Takes the first free overlay of the type and makes another only when all are in use, so the pool
// grows to the largest number needed at once. Gives none when the type has no template;
// SetUpOverlay passes that on.
Ref<TileOverlay> TileProvider::GetTileOverlayPrefabInstance(NoteOverlayType type) {
    const auto& made = overlays[type];
    const auto free = std::ranges::find_if(made, [](const auto& overlay) { return overlay && overlay->IsFree(); });
    const auto overlay = free == made.end() ? SpawnOverlayTile(type) : *free;
    if (overlay) overlay->Object()->SetActive(true);
    return overlay;
}

Ref<TileOverlay> TileProvider::SpawnOverlayTile(NoteOverlayType type) {
    const auto original = TileOverlayPrefabs.Get(type);
    if (!original) return {};
    const auto overlay = app::ExtendedGameObject::InstantiateWith(_resolver, original, Object());
    // A tap that is complete frees the overlay at once, before its tile comes back. Hooked up here
    // because this runs once for each overlay, however often it is used again.
    overlay->OnTapComplete.Add(this, &TileProvider::ReuseOverlayTile);
    overlays[type].push_back(overlay);
    return overlay;
}

// The overlay must not be null. It stays in its list, and LetGo is what lets
// GetTileOverlayPrefabInstance find it as free again.
void TileProvider::ReuseOverlayTile(const Ref<TileOverlay>& overlay) {
    overlay->LetGo();
    overlay->Object()->SetParent(Object(), Keep::Local);
    overlay->Object()->SetActive(false);
}

// Starts from an empty pool, so a second call does not add to the first. Overlays that lie on
// tiles at that moment are destroyed as well.
void TileProvider::InitInitialOverlayTilePool(int amount) {
    DestroyAllPooledOverlayTiles();
    for (const auto& [type, original] : TileOverlayPrefabs)
        for (int i = 0; i < amount; ++i)
            if (const auto overlay = SpawnOverlayTile(type)) overlay->Object()->SetActive(false);
}

void TileProvider::DestroyAllPooledOverlayTiles() {
    // The pool is emptied before the first overlay is destroyed, and the loop walks the lists
    // taken out of it. An overlay whose object is already gone reads as null and is passed over.
    for (const auto& [type, made] : std::exchange(overlays, {}))
        for (const auto& overlay : made)
            if (overlay) Destroy(overlay->Object());
}

}  // namespace gameplay
