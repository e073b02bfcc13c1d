// Small pictures that are asked for by id: avatars, flags, icons of themes, banners of genres. Stub: those that are
// packaged under the name of their kind.
#pragma once
#include "assets/Room.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"

namespace assets {

class AddressableAssetsDatabase {
public:
    using Picture = Task<Asset<Sprite>>;  // may be none

    static Picture GetAvatar(std::string avatarId) { return Assets::LoadAsync<Sprite>("avatars/" + avatarId); }
    static Picture GetThemeIcon(std::string themeId) { return Assets::LoadAsync<Sprite>("themes/" + themeId); }
    static Picture GetCountryFlag(std::string country) { return Assets::LoadAsync<Sprite>("flags/" + country); }
    static void Dispose() {}
};

}  // namespace assets
