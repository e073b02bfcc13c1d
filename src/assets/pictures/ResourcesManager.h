// Packaged avatars and flags with a default for what is missing, and pictures from the web as sprites: frames of levels
// and covers. Those are kept by ImageFactory under their address, and one that is there answers inside the call.
#pragma once
#include "app/Singletons.h"
#include "assets/Room.h"
#include "engine/draw/Sprite.h"

namespace assets {

class ResourcesManager : public app::SingletonMono<ResourcesManager> {
public:
    using OnSprite = Callback<Asset<Sprite>>;
    using OnError = Callback<std::string>;

    static constexpr const char *FLAG = "flag-Quba", *LANGUAGES = "languages", *AVATAR = "avatar",
                                *AVATAR_FRAME = "Sprites/avatar_frame";
    static std::string AVATAR_FRAME_URL();

    static Asset<Sprite> GetAvatar(const std::string& avatarId);
    static Asset<Sprite> GetCountryFlag(const std::string& country);
    static Asset<Sprite> GetLanguageFlag(const std::string& language);
    static Asset<Sprite> GetDefaultAvatarFrame();

    static Asset<Sprite> GetCachedAvatarFrame(int level);  // none until it has been loaded
    // Without callbacks they only fill the cache.
    static void LoadAvatarFrame(int level, OnSprite onComplete = {}, OnError onError = {});
    static void LoadSpriteUrl(const std::string& url, OnSprite onComplete = {}, OnError onError = {});

    static void Describe(TypeBuilder<ResourcesManager>& t);
};

class SongDataUtilities {
public:
    static void LoadCoverImage(const std::string& coverUrl, ResourcesManager::OnSprite onComplete,
                               ResourcesManager::OnError onError = {});
};

}  // namespace assets
