// Pictures from the web, each fetched once while the game runs:
//
//     ResourceLoaderManager::Instance()->DownloadSprite(friend->avatar, {this, &FriendRow::ShowAvatar});
//
// Who asks for a picture that is on its way gets it together with those who asked before. One that cannot be had calls
// nobody, and the next request starts anew. Whatever is released here stays on the screen where it is shown.
#pragma once
#include "app/Singletons.h"
#include "assets/download/WWW.h"
#include "engine/draw/Sprite.h"

namespace assets {

class ResourceLoaderManager : public app::plain::Singleton<ResourceLoaderManager> {
public:
    using OnSprite = Callback<Asset<Sprite>>;
    using OnTexture = Callback<Asset<Texture>>;

    // The square in the middle of the picture, or with keepSize all of it.
    void DownloadSprite(const std::string& url, OnSprite callback, bool keepSize = false);
    // All of it; with cacheLocal the file is kept in the save folder by the last part of its address.
    void DownloadSpriteDefault(std::string url, OnSprite callback, bool cacheLocal = false);
    // The error is only called when needRetry says so, after that many further tries.
    void DownLoadTexture(std::string url, OnTexture callback, Callback<> error = {}, bool needRetry = false,
                         int maxRetry = 0, float wait = 0);

    // Finished requests by their address; none that failed.
    WWW GetWWW(const std::string& url, WWWType type) const;
    void AddWWW(const std::string& key, const WWW& request);
    void ClearWWW(const std::string& url);

    static void SaveToLocalCacheFile(std::string_view pictureFile, const std::string& cacheName);
    static bool CheckExistCacheFile(const std::string& cacheName);
    static std::string GetPathFileCache(const std::string& cacheName);  // as an address

    void RemoveTexture(const std::string& key);
    void DisposeWWW(const std::string& url, WWW request);
    void FreeAudioAndAssetBundle();
    void FreeMemory();

private:
    struct Picture {
        std::string url;
        bool isSquare;
        auto operator<=>(const Picture&) const = default;
    };
    void LoadSprite(Picture picture, OnSprite callback);
    void HandOut(const Picture& picture, const Asset<Texture>& texture);

    std::map<std::string, WWW> dicResourceLoader;
    std::map<Picture, Asset<Sprite>> dicSpriteLoader;
    std::map<Picture, std::vector<OnSprite>> dicWait;
};

}  // namespace assets
