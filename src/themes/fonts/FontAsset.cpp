/*
 * Keeps font records and passes their faces and fallbacks to the shared FontSet. Named shares one
 * record for each name, while FromFile makes a new one outside that map. Changed faces or
 * fallbacks reach the FontSet only through ReadFontAssetDefinition.
 */
#include "themes/fonts/FontAsset.h"

#include "engine/base/Static.h"
#include "engine/draw/FontSet.h"

namespace themes {

namespace {

Static<std::map<std::string, Asset<FontAsset>>> fontsByName;

}  // namespace

Asset<FontAsset> FontAsset::Named(const std::string& name) {
    auto& font = (*fontsByName)[name];
    if (!font) {
        font = Asset(new FontAsset);
        font->SetName(name);
    }
    return font;
}

Asset<FontAsset> FontAsset::FromFile(const std::string& path, std::string name) {
    if (FontSet::FamilyInFile(path).empty()) return nullptr;
    const Asset font(new FontAsset);
    font->SetName(std::move(name));
    // The one file serves as both faces, so bold text falls back to it too.
    font->regular = font->bold = FontSet::FilePattern(path);
    return font;
}

void FontAsset::ReadFontAssetDefinition() const {
    FontSet::Addition addition{regular, bold, {}};
    for (const auto& fallback : fallbackFontAssetTable)
        if (fallback) addition.fallbacks.push_back(fallback->regular);
    FontSet::Shared().Add(Name(), std::move(addition));
}

void FontAsset::Describe(TypeBuilder<FontAsset>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&FontAsset::regular, &FontAsset::bold>();
}
REGISTER_TYPE(FontAsset);

}  // namespace themes
