/*
 * Packaged pictures are loaded on the spot, while web pictures share one path: LoadWebSprite asks
 * ImageFactory for the address and only on a miss requests a texture, which ImageFactory then
 * turns into a sprite. LoadAvatarFrame merely builds an address for LoadSpriteUrl, which adds a
 * log entry on failure; covers use the shared path without that entry. The address is the key
 * throughout, so the same picture has to be asked for with exactly the same text.
 */
#include "assets/pictures/ResourcesManager.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "assets/loading/Resources2.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace assets {

using navigation::ImageFactory;

namespace {

constexpr const char* unknownFlag = "flag-Quba/unknown";

// The default is a full path of its own, not one inside the folder. The result is null only when
// that is missing too.
Asset<Sprite> PackagedSprite(const std::string& folder, const std::string& name, const std::string& otherwise) {
    const auto sprite = Assets::Load<Sprite>(folder + "/" + name);
    return sprite ? sprite : Assets::Load<Sprite>(otherwise);
}

// Used for loading and for the cache lookup alike, so that both have the same key; level 3 ends in
// "/lv3.png".
std::string FrameAddress(int level) { return Format("{0}/lv{1}.png", ResourcesManager::AVATAR_FRAME_URL(), level); }

// The loader owns the handlers: a picture is cached also when the scene that asked for it has gone.
void LoadWebSprite(const std::string& url, ResourcesManager::OnSprite onComplete,
                   std::function<void(std::string)> onError) {
    if (const auto known = ImageFactory::GetWithoutCheck(url)) return onComplete(known);
    // TryGetSprite runs before onComplete is called, even when that is empty, and this is how a
    // load without callbacks fills the cache.
    const auto keep = [=](Asset<Texture> texture) { onComplete(ImageFactory::TryGetSprite(url, texture)); };
    const auto request = Resources2::Load_WebCache<Texture>(url)
                             .Set_GlobalId(url)
                             .Set_OnComplete({Resources2::Api(), keep})
                             .Set_OnError({Resources2::Api(), onError});
    // Without a request no handler will ever run, so the caller is told here.
    if (!request) onError("url is null or empty");
}

}  // namespace

REGISTER_COMPONENT(ResourcesManager);

void ResourcesManager::Describe(TypeBuilder<ResourcesManager>& t) { t.Base<SingletonMono>(); }

std::string ResourcesManager::AVATAR_FRAME_URL() { return app::ServiceAddress("media", "/Sprites/avatar_frame"); }

Asset<Sprite> ResourcesManager::GetAvatar(const std::string& avatarId) {
    return PackagedSprite(AVATAR, avatarId, "avatar/avatar_1");
}

Asset<Sprite> ResourcesManager::GetCountryFlag(const std::string& country) {
    return PackagedSprite(FLAG, country, unknownFlag);
}

Asset<Sprite> ResourcesManager::GetLanguageFlag(const std::string& language) {
    return PackagedSprite(LANGUAGES, language, unknownFlag);
}

Asset<Sprite> ResourcesManager::GetDefaultAvatarFrame() {
    return Assets::Load<Sprite>(AVATAR_FRAME + std::string("/lv1"));
}

Asset<Sprite> ResourcesManager::GetCachedAvatarFrame(int level) {
    // Only looks and never starts a request; LoadAvatarFrame has to have finished for this level
    // first.
    return ImageFactory::GetWithoutCheck(FrameAddress(level));
}

void ResourcesManager::LoadAvatarFrame(int level, OnSprite onComplete, OnError onError) {
    LoadSpriteUrl(FrameAddress(level), onComplete, onError);
}

void ResourcesManager::LoadSpriteUrl(const std::string& url, OnSprite onComplete, OnError onError) {
    // Captured by value, since the answer may come long after the call has returned. The caller
    // hears of the error before it is logged.
    LoadWebSprite(url, onComplete, [=](std::string error) {
        onError(error);
        app::LogV2::LogError("[ResourcesManager] Load sprite error: " + error + "\n url:" + url);
    });
}

void SongDataUtilities::LoadCoverImage(const std::string& coverUrl, ResourcesManager::OnSprite onComplete,
                                       ResourcesManager::OnError onError) {
    // Answered before the cache or the network is asked. Errors of covers go only to onError, so
    // with the default one they pass silently.
    if (coverUrl.empty()) return onError("coverUrl is null or empty");
    LoadWebSprite(coverUrl, onComplete, onError);
}

}  // namespace assets
