// Textures by address for those who wait for them, and sprites that show them whole; template themes get both from
// their container.
//
//     const auto sky = sprites->CreateSprite(co_await textures->LoadTextureAsync(address, settings, LifeToken()));
//
// A texture comes from memory, from the folder "TextureCache" or from the web, and is decoded, scaled and stored on a
// worker. Only addresses that end in ".jpg" or ".png" are stored. A failure is logged and gives none.
#pragma once
#include "assets/pictures/TextureImportSetting.h"
#include "engine/draw/Sprite.h"

namespace app {
class IFileUtility;
}

namespace assets {

class ITextureLoader {
public:
    virtual ~ITextureLoader() = default;
    // Fails for an empty address only.
    virtual Task<Asset<Texture>> LoadTextureAsync(std::string url, Asset<ITextureImportSetting> importSettings = {},
                                                  CancelToken cancellationToken = {}) = 0;
    virtual void ClearMemoryCache() = 0;  // destroys them, also where they are shown
    virtual bool IsCached(const std::string& url) const = 0;
};

class Texture2DLoader : public Tracked, public ITextureLoader {
public:
    explicit Texture2DLoader(Ref<app::IFileUtility> fileUtils) : _fileUtils(std::move(fileUtils)) {}

    Task<Asset<Texture>> LoadTextureAsync(std::string url, Asset<ITextureImportSetting> importSettings = {},
                                          CancelToken cancellationToken = {}) override;
    void ClearMemoryCache() override;
    bool IsCached(const std::string& url) const override;
    void ClearFilesCache();
    void Dispose() { ClearMemoryCache(); }

    static void Describe(TypeBuilder<Texture2DLoader>& t);

private:
    static constexpr const char* _cacheDirectory = "TextureCache";

    std::string CacheFile(const std::string& url) const;
    Asset<Texture> Keep(const std::string& url, const Asset<Texture>& texture, std::string_view file);

    Ref<app::IFileUtility> _fileUtils;
    std::unordered_map<std::string, Asset<Texture>> _memoryCache;
};

enum class SpriteMeshType : int { FullRect, Tight };

class ISpriteFactory {
public:
    virtual ~ISpriteFactory() = default;
    virtual void SetSpriteMeshType(SpriteMeshType type) = 0;
    // None without a texture. It takes the texture's name.
    virtual Asset<Sprite> CreateSprite(const Asset<Texture>& texture, Vector2 pivot = {0.5f, 0.5f},
                                       const SpriteBorder& border = {}) const = 0;
};

class SpriteFactory : public Tracked, public ISpriteFactory {
public:
    void SetSpriteMeshType(SpriteMeshType type) override { _spriteMeshType = type; }
    Asset<Sprite> CreateSprite(const Asset<Texture>& texture, Vector2 pivot = {0.5f, 0.5f},
                               const SpriteBorder& border = {}) const override;

    SpriteMeshType _spriteMeshType = SpriteMeshType::Tight;  // only kept: the engine draws each sprite as a rectangle
};

}  // namespace assets
