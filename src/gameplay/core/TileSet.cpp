/*
 * Describes the tile set, its theme entry and the enum of theme types to the engine, and lets a
 * theme entry be unlocked by name.
 */
#include "gameplay/core/TileSet.h"

#include "engine/base/Text.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {

void Describe(EnumBuilder<TypeSelectionThemeV2Data>& e) {
    using enum TypeSelectionThemeV2Data;
    e.Values<DEFAULT, REWARDED, OTHER>();
}

// The names are compared without regard to case. A match makes the entry DEFAULT whatever its type
// was, so a repeated call also answers true.
bool SelectionThemeV2Data::Unlock(const std::string& theme) {
    if (Lower(theme) != Lower(name)) return false;
    type = TypeSelectionThemeV2Data::DEFAULT;
    return true;
}

void SelectionThemeV2Data::Describe(TypeBuilder<SelectionThemeV2Data>& t) {
    t.Fields<&SelectionThemeV2Data::type, &SelectionThemeV2Data::name>();
}

void TileSet::Describe(TypeBuilder<TileSet>& t) {
    t.Fields<&TileSet::name, &TileSet::icon, &TileSet::tiles, &TileSet::tileStart, &TileSet::tileLose,
             &TileSet::selectionThemeV2Data>();
}

}  // namespace gameplay
