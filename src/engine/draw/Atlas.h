// Many sprites on one sheet, so that they are drawn together. Most code never meets it: Assets::Load<Sprite> finds a
// sprite by its name in whichever atlas, and shares it. An atlas is asked where "not there" should be noticed, or
// where all sprites of one kind are wanted.
#pragma once
#include "engine/draw/Sprite.h"

namespace engine {

class Atlas : public AssetObject {
public:
    // None when no sprite here bears the name; letter case does not matter.
    Asset<Sprite> Find(std::string_view name) const;
    std::vector<std::string> Names() const;

    static void Describe(TypeBuilder<Atlas>& t);

private:
    friend class AtlasFiles;
    std::vector<std::pair<std::string, Asset<Sprite>>> sprites;  // by name
};

}  // namespace engine
