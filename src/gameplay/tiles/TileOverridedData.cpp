/*
 * Keeps a set of tile templates with a pool of idle instances for each, and tells when the set
 * applies. GetPrefabInstance takes tiles from a pool and makes those that are lacking; ReuseTile
 * puts them back, and new ones enter by it too, so both get the same reset. Templates are found by
 * type name, base types included, while pools go by the exact type. DestroyAll only reaches idle
 * tiles, not those handed out.
 */
#include "gameplay/tiles/TileOverridedData.h"

#include "app/MessageBus.h"
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/scene/Container.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

namespace {

// Whether songs are likely to ask for such tiles. The first row that fits counts.
bool IsWantedAhead(const TileBase& tile) {
    using Flags = config::FeatureConfig;
    // IsKind also accepts base types, so a derived kind has to stand above its base, or the base's
    // switch decides. A switch that is off only prevents making tiles ahead; they are still made
    // when asked for.
    static constexpr std::pair<std::string_view, bool (*)(const Flags&)> switches[] = {
        {"TileAllLaneFlick", [](const Flags& flags) { return flags.AllLaneFlickNote.IsEnabled(); }},
        {"TileFlick", [](const Flags& flags) { return flags.WavyAndFlickNote.IsEnabled(); }},
        {"TileWavy", [](const Flags& flags) { return flags.WavyAndFlickNote.IsEnabled(); }},
        {"TileTrace", [](const Flags& flags) { return flags.TraceNote.IsEnabled(); }},
        {"TileAllLaneStrong", [](const Flags& flags) { return flags.AllLaneStrongConfig.IsEnabled(); }},
        {"TileSpam", [](const Flags& flags) { return flags.SpamNote.IsEnabled(); }},
    };
    for (const auto& [kind, isOn] : switches)
        if (TileOverridedData::IsKind(tile, kind)) return isOn(*app::Singleton::FeatureConfig());
    return true;
}

}  // namespace

TileOverridedData::TileOverridedData(Ranges ranges, Tiles templates, const Ref<Container>& resolver)
    : _resolver(resolver), _ranges(std::move(ranges)), _tiles(std::move(templates)) {
    // Later code dereferences each template without a test.
    std::erase(_tiles, nullptr);
}

bool TileOverridedData::IsKind(const TileBase& tile, std::string_view kind) {
    for (const auto* type = &tile.ComponentType(); type; type = type->Base())
        if (type->Name() == kind) return true;
    return false;
}

bool TileOverridedData::IsActiveAndSupport(std::string_view kind, float time) const {
    // Both ends belong to the range: 10 to 20 holds at 10 and at 20. A set without ranges applies
    // at any time.
    const auto holds = [time](Vector2 range) { return range.x <= time && time <= range.y; };
    return (_ranges.empty() || std::ranges::any_of(_ranges, holds)) && GetPrefab(kind);
}

Ref<TileBase> TileOverridedData::GetPrefab(std::string_view kind) const {
    // The first match counts, so the name of a base type may yield a derived template that stands
    // earlier.
    const auto found = std::ranges::find_if(_tiles, [kind](const auto& prefab) { return IsKind(*prefab, kind); });
    return found == _tiles.end() ? nullptr : *found;
}

TileOverridedData::Tiles TileOverridedData::GetPrefabInstance(std::string_view kind, int count) {
    const auto prefab = GetPrefab(kind);
    if (!prefab) return {};
    const auto wanted = static_cast<std::size_t>(count);
    auto& idle = IdleTiles(*prefab);
    // With 1 idle and 3 wanted, Grow adds 2 to this same list, all 3 are taken and none is left.
    // The count must not be negative, for it is cast to an unsigned type.
    if (idle.size() < wanted) {
        Grow(prefab, wanted - idle.size());
        app::MessageBus::Announce(app::MessageBusType::TileSpawnEvent);
    }
    // Taken from the end, so the tiles that came back last go out first. They are still inactive.
    const Tiles taken(idle.end() - count, idle.end());
    idle.resize(idle.size() - wanted);
    return taken;
}

TileOverridedData::Tiles& TileOverridedData::IdleTiles(const TileBase& ofKind) {
    return dicTiles[&ofKind.ComponentType()];
}

void TileOverridedData::Grow(const Ref<TileBase>& prefab, std::size_t count) {
    for (; count > 0; --count) ReuseTile(app::ExtendedGameObject::InstantiateWith(_resolver, prefab, _trans));
}

void TileOverridedData::ReuseTile(const Ref<TileBase>& tile) {
    // Runs while the tile still has its twin and has not yet been switched off here.
    tile->OnUnused();
    tile->dual_tile = nullptr;
    tile->Object()->SetActive(false);
    IdleTiles(*tile).push_back(tile);
}

void TileOverridedData::PoolPrefabs() {
    // Only empty pools are filled, so calling this again does not pile up tiles; a pool with one
    // tile left is not topped up.
    for (const auto& prefab : _tiles)
        if (IdleTiles(*prefab).empty() && IsWantedAhead(*prefab)) Grow(prefab, countInstancePerPrefab);
}

void TileOverridedData::DestroyAll() {
    for (const auto& [kind, idle] : dicTiles)
        for (const auto& tile : idle)
            if (tile) Destroy(tile->Object());
    dicTiles.clear();
}

}  // namespace gameplay
