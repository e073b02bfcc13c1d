// Custom assets name pictures, materials, templates, clips and settings by their paths alone, without saying which.
#pragma once
#include "engine/scene/Asset.h"
#include "themes/Room.h"

namespace themes {

Asset<AssetObject> LoadAnyAsset(const std::string& path);  // none when nothing has that name

}  // namespace themes
