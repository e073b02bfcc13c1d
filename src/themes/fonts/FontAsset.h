// A font as those see it who change fonts while the game runs: the name by which labels ask for it, and the faces of
// the device that stand in for characters which it and those of fonts.json lack.
#pragma once
#include "engine/scene/Assets.h"
#include "themes/Room.h"

namespace themes {

class FontAsset : public SettingsAsset {
public:
    std::string regular, bold;  // its faces, written as in fonts.json; empty for a font that stands there
    std::vector<Asset<FontAsset>> fallbackFontAssetTable;

    static Asset<FontAsset> Named(const std::string& name);  // the same one each time; "" is the game's own
    // None when the file is no font, or one without a name.
    static Asset<FontAsset> FromFile(const std::string& path, std::string name);

    void ReadFontAssetDefinition() const;  // all texts are laid out anew with what it says now

    static void Describe(TypeBuilder<FontAsset>& t);
};

}  // namespace themes
