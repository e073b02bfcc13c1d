/*
 * Finds packaged sprites through one map whose keys are both ids and sprite names. The sheet's
 * list fills it at the first request, and a component hands what it finds to its Image.
 */
#include "ui/navigation/widgets/pictures/CachingSpriteAsset.h"

#include "engine/ui/Image.h"

namespace navigation {

REGISTER_TYPE(CachingSpriteAsset);
REGISTER_COMPONENT(LoadCachingAssetImage);

void SpriteCaching::Describe(TypeBuilder<SpriteCaching>& t) {
    t.Fields<&SpriteCaching::guid, &SpriteCaching::sprite>();
}

void CachingSpriteAsset::Describe(TypeBuilder<CachingSpriteAsset>& t) {
    t.Base<SettingsAsset>();
    t.Field<&CachingSpriteAsset::listSprite>();
}

// Whoever claims a key first keeps it. An entry whose id is taken, even by an earlier sprite's
// name, is skipped whole; one whose name is taken can still be found by its id.
void CachingSpriteAsset::FillMap() {
    for (const auto& [guid, sprite] : listSprite) {
        if (guid.empty() || !sprite || !map.try_emplace(guid, sprite).second) continue;
        if (!map.try_emplace(sprite->Name(), sprite).second)
            app::LogV2::LogWarning("Duplicated sprite with name: " + sprite->Name() + "\n" + guid);
    }
}

Asset<Sprite> CachingSpriteAsset::GetSprite(const std::string& guid) {
    const auto sheet = Api();
    if (!sheet) return nullptr;
    if (sheet->map.empty()) sheet->FillMap();
    const auto found = sheet->map.find(guid);
    return found == sheet->map.end() ? nullptr : found->second;
}

void LoadCachingAssetImage::Describe(TypeBuilder<LoadCachingAssetImage>& t) {
    t.Base<Component>();
    t.Fields<&LoadCachingAssetImage::guid, &LoadCachingAssetImage::img>();
    t.Operation<&LoadCachingAssetImage::RevertSprite>();
}

// Without a sheet the image keeps its picture; an id that the sheet lacks sets the sprite to null.
void LoadCachingAssetImage::LoadSprite() {
    if (img && CachingSpriteAsset::Api()) img->sprite = CachingSpriteAsset::GetSprite(guid);
}

}  // namespace navigation
