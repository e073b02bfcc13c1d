// The tiles of a theme, as its controller hands them to the board.
#pragma once
#include "engine/draw/Sprite.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class TileBase;
class TileStart;

enum class TypeSelectionThemeV2Data : int { DEFAULT = 0, REWARDED = 1, OTHER = 2 };
void Describe(EnumBuilder<TypeSelectionThemeV2Data>& e);

// Which theme a tile set stands for where players choose among several.
struct SelectionThemeV2Data {
    TypeSelectionThemeV2Data type = TypeSelectionThemeV2Data::DEFAULT;
    std::string name;

    bool Unlock(const std::string& theme);  // false for another theme
    static void Describe(TypeBuilder<SelectionThemeV2Data>& t);
};

struct TileSet {
    std::string name;
    Asset<Sprite> icon;
    std::vector<Ref<TileBase>> tiles;  // templates; of two that fit a note, the first is taken
    Ref<TileStart> tileStart;          // template of the tile that starts the song
    Ref<SpriteRenderer> tileLose;      // template of the red mark in a lane that was tapped wrongly
    SelectionThemeV2Data selectionThemeV2Data;
    static void Describe(TypeBuilder<TileSet>& t);
};

}  // namespace gameplay
