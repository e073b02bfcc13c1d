// Packaged pictures that are asked for by an id or by their own name: "so/CachingSpriteAsset".
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/widgets/pictures/PackagedSheet.h"

namespace engine {
class Image;
}

namespace navigation {

struct SpriteCaching {
    std::string guid;
    Asset<Sprite> sprite;
    static void Describe(TypeBuilder<SpriteCaching>& t);
};

class CachingSpriteAsset : public PackagedSheet<CachingSpriteAsset> {
public:
    std::vector<SpriteCaching> listSprite;

    static Asset<Sprite> GetSprite(const std::string& guid);  // of two with one name the first has it
    static void Describe(TypeBuilder<CachingSpriteAsset>& t);

private:
    void FillMap();

    std::unordered_map<std::string, Asset<Sprite>> map;
};

// Gives its image one of them.
class LoadCachingAssetImage : public Component {
public:
    std::string guid;
    Ref<Image> img;

    void LoadSprite();
    void RevertSprite() { LoadSprite(); }

    void OnStart() override { LoadSprite(); }
    static void Describe(TypeBuilder<LoadCachingAssetImage>& t);
};

}  // namespace navigation
