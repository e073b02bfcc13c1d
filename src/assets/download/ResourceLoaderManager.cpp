/*
 * Turns web addresses into textures and sprites and keeps both in memory. A sprite request is
 * answered from dicSpriteLoader or joins the queue in dicWait, and only the first in a queue
 * starts DownLoadTexture. That looks for a finished request in dicResourceLoader before it asks
 * DownloadFileUtil, and HandOut then makes the sprite and serves the queue. Keys of finished
 * requests go through WWW::Secure, so whoever stores, looks up or removes one must use these
 * methods.
 */
#include "assets/download/ResourceLoaderManager.h"

#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "config/GameConst.h"
#include "engine/base/Log.h"
#include "engine/data/Files.h"

namespace assets {

namespace {

// A name without ".png" gets it added: "a.jpg" is kept as "downloads/a.jpg.png", while "a.png"
// stays "downloads/a.png".
std::string CacheFileOf(const std::string& cacheName) {
    return "downloads/" + (cacheName.find(".png") == cacheName.npos ? cacheName + ".png" : cacheName);
}

Asset<Texture> MiddleOf(const Asset<Texture>& texture) {
    const int width = texture->Width(), height = texture->Height(), side = std::min(width, height);
    const auto& whole = texture->Part();
    // The texture may itself be a part of a sheet, so the cut is scaled into that part. For 200 x
    // 100 pixels the side is 100 and the left edge is 100 - 50 = 50: the square starts a quarter
    // into the part's width and takes half of it, at full height.
    const Rect part{whole.x + whole.width * float(width / 2 - side / 2) / float(width),
                    whole.y + whole.height * float(height / 2 - side / 2) / float(height),
                    whole.width * float(side) / float(width), whole.height * float(side) / float(height)};
    return Asset<Texture>(new Texture(texture->OnSheet(), part, {float(side), float(side)}, texture->Thumbnail()));
}

}  // namespace

// ---- sprites

void ResourceLoaderManager::DownloadSprite(const std::string& url, OnSprite callback, bool keepSize) {
    LoadSprite({WWW::Secure(url), !keepSize}, std::move(callback));
}

void ResourceLoaderManager::DownloadSpriteDefault(std::string url, OnSprite callback, bool cacheLocal) {
    // Without a separator find_last_of gives npos, and npos + 1 is 0, so the whole address becomes
    // the name.
    const auto cacheName = url.substr(url.find_last_of("/\\,") + 1);
    url = WWW::Secure(url);
    if (cacheLocal && CheckExistCacheFile(cacheName)) {
        url = GetPathFileCache(cacheName);
    } else if (cacheLocal) {
        // The lambda copies the caller's callback before the assignment replaces it, so it calls
        // the original and not itself.
        callback = {this, [=, this](const Asset<Sprite>& sprite) {
                        SaveToLocalCacheFile(GetWWW(url, WWWType::Texture).bytes(), cacheName);
                        callback(sprite);
                    }};
    }
    LoadSprite({url, false}, std::move(callback));
}

void ResourceLoaderManager::LoadSprite(Picture picture, OnSprite callback) {
    if (picture.url.empty()) return;
    // A known sprite is handed over before this call returns, so callers must be ready for that.
    if (const auto known = dicSpriteLoader.find(picture); known != dicSpriteLoader.end() && known->second)
        return callback(known->second);
    auto& waiting = dicWait[picture];
    // The callback must be queued before the download starts: a texture already in memory is
    // answered at once, and HandOut would find nobody waiting.
    waiting.push_back(std::move(callback));
    if (waiting.size() > 1) return;
    // With needRetry and no tries left over, the first failure goes straight to the error
    // callback. That drops the queue; if it stayed, later requests would join it and none would
    // start a download again.
    DownLoadTexture(picture.url, {this, [=, this](const Asset<Texture>& texture) { HandOut(picture, texture); }},
                    {this, [=, this] { dicWait.erase(picture); }}, true);
}

void ResourceLoaderManager::HandOut(const Picture& picture, const Asset<Texture>& texture) {
    const auto sprite = Sprite::Make(picture.isSquare ? MiddleOf(texture) : texture);
    // The sprite is stored and the queue taken out before anyone is called, because a callback may
    // ask for the same picture again and must not change the list being walked.
    dicSpriteLoader[picture] = sprite;
    const auto waiting = std::exchange(dicWait[picture], {});
    dicWait.erase(picture);
    for (const auto& callback : waiting) Guarded([&] { callback(sprite); });
}

// ---- textures

void ResourceLoaderManager::DownLoadTexture(std::string url, OnTexture callback, Callback<> error, bool needRetry,
                                            int maxRetry, float wait) {
    // An empty address calls the error at once, even without needRetry.
    if (url.empty()) return error();
    url = WWW::Secure(url);
    if (const auto known = GetWWW(url, WWWType::Texture)) return callback(known.texture());

    const auto onResult = [=, this](const WWW& request) {
        if (request) return callback(request.texture());
        if (!needRetry) return;
        // maxRetry counts down with each new call: 2 leads to rounds with 2, 1 and 0, so three in
        // all before the error is called.
        if (maxRetry <= 0) return error();
        Log::Info("retry: " + std::to_string(maxRetry - 1));
        DownLoadTexture(url, callback, error, true, maxRetry - 1, wait);
    };
    DownloadFileUtil::Instance()->OnDownloadFile(url, WWWType::Texture, {this, onResult}, {}, 5, 3, wait);
}

// ---- requests

WWW ResourceLoaderManager::GetWWW(const std::string& url, WWWType type) const {
    const auto known = dicResourceLoader.find(WWW::Secure(url));
    // An address fetched as another type counts as not there, and the empty WWW given back tests
    // false.
    const bool isThere = known != dicResourceLoader.end() && known->second.HasAnswer() && known->second.Type() == type;
    return isThere ? known->second : WWW();
}

void ResourceLoaderManager::AddWWW(const std::string& key, const WWW& request) {
    // A failed or unfinished request is ignored, and an older answer under the same key stays.
    if (request.HasAnswer()) dicResourceLoader[WWW::Secure(key)] = request;
}

void ResourceLoaderManager::ClearWWW(const std::string& url) { dicResourceLoader.erase(WWW::Secure(url)); }

// ---- files

void ResourceLoaderManager::SaveToLocalCacheFile(std::string_view pictureFile, const std::string& cacheName) {
    FileUtilities::SaveFile(pictureFile, CacheFileOf(cacheName));
}

bool ResourceLoaderManager::CheckExistCacheFile(const std::string& cacheName) {
    // An empty one is what a power cut may leave: the picture is fetched anew.
    return Files::Info(FileUtilities::GetWritablePath(CacheFileOf(cacheName))).size > 0;
}

std::string ResourceLoaderManager::GetPathFileCache(const std::string& cacheName) {
    return config::GameConst::FILE_PATH + FileUtilities::GetWritablePath(CacheFileOf(cacheName));
}

// ---- the end of pictures

void ResourceLoaderManager::RemoveTexture(const std::string& key) {
    ClearWWW(key);
    // Both shapes of a picture are kept under separate keys, so both have to go.
    for (const bool isSquare : {false, true}) dicSpriteLoader.erase({WWW::Secure(key), isSquare});
}

void ResourceLoaderManager::DisposeWWW(const std::string& url, WWW request) {
    // Copies of a WWW are one request, so an entry left in the map could lead to a disposed one.
    if (request) request.Dispose();
    RemoveTexture(url);
}

void ResourceLoaderManager::FreeAudioAndAssetBundle() {
    std::erase_if(dicResourceLoader, [](const auto& entry) {
        const auto type = entry.second.Type();
        // The address is looked at too, so that an mp3 fetched as plain bytes goes as well.
        return type == WWWType::AudioClip || type == WWWType::Assetbundle ||
               entry.first.find(".mp3") != std::string::npos;
    });
}

void ResourceLoaderManager::FreeMemory() {
    // dicWait is left alone: downloads on their way still reach those who wait for them.
    dicSpriteLoader.clear();
    dicResourceLoader.clear();
}

}  // namespace assets
