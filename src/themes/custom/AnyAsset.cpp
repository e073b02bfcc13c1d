/*
 * Finds an asset by its path alone, trying one kind after another until something loads.
 */
#include "themes/custom/AnyAsset.h"

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/AudioClip.h"

namespace themes {

Asset<AssetObject> LoadAnyAsset(const std::string& path) {
    if (path.empty()) return nullptr;
    // The order decides when several kinds answer to one path: a sprite wins over a material, a
    // material over a template.
    for (const auto kind : {&TypeOf<Sprite>, &TypeOf<Material>, &TypeOf<Template>, &TypeOf<AnimationClip>,
                            &TypeOf<AudioClip>, &TypeOf<SettingsAsset>})
        if (auto found = Assets::Load(kind(), path)) return found;
    return nullptr;
}

}  // namespace themes
