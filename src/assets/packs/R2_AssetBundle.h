// Gets one pack and opens it: the shipped copy, else the cached one, else the server's, which is then cached under its
// hash. What does not open ends without a pack and leaves the cache, so the next routine for it downloads anew.
#pragma once
#include "assets/loading/R2_Routine.h"
#include "assets/packs/AssetBundle.h"

namespace assets {

class R2_AssetBundle : public R2_LoaderT<Asset<AssetBundle>, R2_AssetBundle> {
public:
    // How the server stores packs. Bits 0 to 2 choose its folder.
    // clang-format off
    enum class Mode : int {
        MODE_ENCRYPT = 8, MODE_RECOMPRESS = 16,
        UNC = 1, UNC_ENCRYPT = 9, UNC_RECOMPRESS = 17, UNC_ENCRYPT_RECOMPRESS = 25,
        LZ4 = 2, LZ4_ENCRYPT = 10, LZ4_RECOMPRESS = 18, LZ4_ENCRYPT_RECOMPRESS = 26,
        LZMA = 3, LZMA_ENCRYPT = 11, LZMA_RECOMPRESS = 19, LZMA_ENCRYPT_RECOMPRESS = 27,
    };
    // clang-format on
    static inline Static<Mode> _mode{Mode::UNC_ENCRYPT_RECOMPRESS};
    static inline Static<int64_t> downloadedBytes;

    static bool requireCrypt() { return (int(*_mode) & int(Mode::MODE_ENCRYPT)) != 0; }
    static bool requirePress() { return (int(*_mode) & int(Mode::MODE_RECOMPRESS)) != 0; }
    static std::string BASE_BUNDLE_URL();
    static std::string GetBundleURL(std::string_view basePath, std::string_view id, std::string_view suffix);

    static std::string CachePath();  // the save folder, with "/"
    static std::string CacheExtension() { return requireCrypt() ? ".c" : ""; }
    static std::string GetBundleCachePath(const std::string& hash) { return CachePath() + hash + CacheExtension(); }
    static bool HasCache(const std::string& hash);
    // Writes a download to `path` as the cache has it, and empties it; false when it is damaged or cannot be written.
    static Task<bool> WriteCache(SharedBytes download, std::string path);

    R2_AssetBundle(std::string name, std::string hash, std::string_view basePath,
                   const std::string& cacheFolder = CachePath());

    bool HasFailed() const { return isDone() && !dataT; }

    const std::string bundleName, bundleCacheFileName, bundleURL;
    float progress = 0;

private:
    bool canStartRoutine() const override { return true; }
    void Start() override;
    void Read(const std::string& file);
    void Download();
    void OnDownloaded(SharedBytes bytes);
    void OnCacheWritten(bool worked);
    void LoadFromBytes(SharedBytes bytes);
    void OnOpened(Asset<AssetBundle> pack);
    void OnProgress(float share) { progress = share; }

    const std::string cacheFile;
};

}  // namespace assets
