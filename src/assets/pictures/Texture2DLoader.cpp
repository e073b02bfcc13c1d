/*
 * A texture comes from memory, else from the cache folder, else from the web, and both slower ways
 * put it into memory through Keep. Decoding, import settings and file access run on workers, while
 * _memoryCache is touched only outside them. A failed or cancelled download yields null, but an
 * empty address throws. Clearing memory and clearing files are separate steps, and neither does
 * the other's work.
 */
#include "assets/pictures/Texture2DLoader.h"

#include "app/kit/FileUtils.h"
#include "assets/download/WWW.h"
#include "assets/loading/AssetKind.h"
#include "engine/data/Files.h"
#include "engine/draw/JpegWriter.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

// Any thread.
Picture Imported(std::string_view bytes, const Asset<ITextureImportSetting>& settings) {
    auto picture = ReadPicture(bytes);
    if (settings) settings->ApplyToTexture(picture);
    return picture;
}

void SaveTextureToCache(const Picture& picture, std::string_view url, const std::string& file) {
    const auto name = ShortName(url);
    // Without a dot rfind gives npos, which substr would reject by throwing; the minimum turns it
    // into the size and so into an empty extension. "cover.PNG" gives ".png".
    const auto extension = Lower(name.substr(std::min(name.rfind('.'), name.size())));
    // Starts out as the failure and is replaced only for the two known extensions, so ".jpeg" is
    // reported as well. A failed save is just logged: the texture is still delivered, but has to
    // be downloaded again once it has left memory.
    FileResult saved{FileFailure::Other,
                     "Texture format not supported: " + extension + ". Only .jpg and .png formats are supported."};
    if (extension == ".jpg") saved = Files::Write(file, WriteJpeg(picture));
    if (extension == ".png") saved = Files::Write(file, WritePng(picture));
    if (!saved) Log::Error("Failed to save texture to cache: " + saved.message);
}

}  // namespace

void Texture2DLoader::Describe(TypeBuilder<Texture2DLoader>& t) { t.Constructor<Ref<app::IFileUtility>>(); }

std::string Texture2DLoader::CacheFile(const std::string& url) const {
    return _fileUtils->GetWritablePath(_cacheDirectory) + "/" + _fileUtils->SanitizeFileName(url);
}

bool Texture2DLoader::IsCached(const std::string& url) const { return _fileUtils->IsFileExist(CacheFile(url), true); }

// The address is taken by value because the coroutine uses it after waits, when a caller's string
// could be gone.
Task<Asset<Texture>> Texture2DLoader::LoadTextureAsync(std::string url, Asset<ITextureImportSetting> importSettings,
                                                       CancelToken cancellationToken) {
    if (url.empty()) throw std::invalid_argument("URL cannot be null or empty (parameter url)");
    if (const auto known = _memoryCache.find(url); known != _memoryCache.end() && known->second) {
        Log::Info("Texture loaded from memory cache: " + url);
        co_return known->second;
    }

    const auto file = CacheFile(url);
    if (IsCached(url)) {
        const auto texture = co_await OnWorker([=] {
            const auto cached = Files::Read(file);
            if (!cached) Log::Error("Failed to load texture from cache: " + cached.message);
            return Texture::Make(Imported(cached.bytes, importSettings));
        });
        // A cached file that gives no texture is not the end: control falls through to the
        // download, which may write the file anew.
        if (texture) co_return Keep(url, texture, file);
    }

    WWW request(url, WWWType::Bytes);
    try {
        // The token covers only this wait. Once the bytes are there, decoding and saving run to
        // their end.
        co_await request.Finished().With(cancellationToken);
    } catch (const Cancelled&) {
        request.Dispose();
        Log::Info("Texture download cancelled: " + url);
        co_return nullptr;
    }
    if (!request.error().empty()) {
        Log::Error("Failed to download texture from " + url + ": " + request.error());
        co_return nullptr;
    }
    // The pointer leads into the request's own bytes, so the lambda also holds the request for as
    // long as the worker reads them.
    const auto texture = co_await OnWorker([=, body = &request.bytes(), held = request] {
        const auto picture = Imported(*body, importSettings);
        // What is no picture is not saved, so an error page does not end up in the cache.
        if (picture) SaveTextureToCache(picture, url, file);
        return Texture::Make(picture);
    });
    if (!texture) Log::Error("Error downloading texture from " + url + ": it is no picture");
    co_return texture ? Keep(url, texture, url) : nullptr;
}

// Of two loads of one address the first stays: its caller may be showing it.
Asset<Texture> Texture2DLoader::Keep(const std::string& url, const Asset<Texture>& texture, std::string_view file) {
    const auto name = ShortName(file);
    // "cover.png" becomes "cover"; a name without a dot stays whole, as substr accepts npos for a
    // length.
    texture->SetName(std::string(name.substr(0, name.rfind('.'))));
    auto& kept = _memoryCache[url];
    return kept ? kept : kept = texture;
}

void Texture2DLoader::ClearMemoryCache() {
    // The map is emptied before anything is destroyed, so no lookup can find a dying texture.
    // Callers that still show one lose it.
    for (const auto& [url, texture] : std::exchange(_memoryCache, {})) texture.Destroy();
}

void Texture2DLoader::ClearFilesCache() {
    const auto folder = _fileUtils->GetWritablePath(_cacheDirectory);
    // Textures already in memory stay, and their addresses are still answered from there.
    for (const auto& name : Files::List(folder)) _fileUtils->DeleteFile(folder + "/" + name, true);
}

Asset<Sprite> SpriteFactory::CreateSprite(const Asset<Texture>& texture, Vector2 pivot,
                                          const SpriteBorder& border) const {
    const auto sprite = Sprite::Make(texture, pivot, border);
    // The texture's name is read only when a sprite was made.
    if (sprite) sprite->SetName(texture->Name());
    return sprite;
}

}  // namespace assets
