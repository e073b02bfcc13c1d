// Downloads that give up when they stand still, and two caches by version: one for files, one for packs.
//
//     AssetDownloader::Instance()->DownloadAndCacheAsset(url, 3, {}, {this, &Texts::OnFail}, {this, &Texts::Read}, 15);
//
// One of `fail` and `finished` is called, once. The request is disposed of when that returns, so take what you need.
// `timeout` is how many real seconds may pass without progress.
#pragma once
#include "assets/download/WWW.h"
#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"
#include "engine/scene/Component.h"

namespace assets {

struct DownloadedAssetItem {
    std::string url, localPath;
    int version = 0;
    DateTime dateCreated;
    static void Describe(TypeBuilder<DownloadedAssetItem>& t);
};

struct DownloadedAssetDatabase {
    Dictionary<std::string, DownloadedAssetItem> assets;  // by address
    static void Describe(TypeBuilder<DownloadedAssetDatabase>& t);
};

class AssetDownloader : public Component {
public:
    using Progress = Callback<float>;
    using Fail = Callback<std::string>;
    using Finished = Callback<WWW>;
    static constexpr const char* DB_FILE = "4823754324275785482736";

    static Ref<AssetDownloader> Instance();

    template <class T>
    void DownloadAsset(const std::string& url, Progress progress, Fail fail, Finished finished, float timeout) {
        RunRoutine(Watch(WWW::Get<T>(WWW::Secure(url)), progress, fail, finished, timeout));
    }
    void DownloadAssetWebRequest(const std::string& url, Progress progress, Fail fail, Callback<WebRequest> finished,
                                 float timeout);
    void DownloadAndCacheAssetBundle(const std::string& url, int version, Progress progress, Fail fail,
                                     Finished finished, float timeout);
    // Another version takes the place of the cached file. Without `finished` nothing is kept.
    void DownloadAndCacheAsset(const std::string& url, int version, Progress progress, Fail fail, Finished finished,
                               float timeout, bool isSaveResources = false);

    void RemoveAsset(const std::string& url);                         // of DownloadAndCacheAsset
    void DeleteCachedAsset(const std::string& url, int version);      // of DownloadAndCacheAssetBundle
    static std::string ExtractFileNameFromURL(std::string_view url);  // with its "/"

    static void Describe(TypeBuilder<AssetDownloader>& t);

private:
    Routine Watch(WWW request, Progress progress, Fail fail, Finished finished, float timeout);
    DownloadedAssetDatabase& Database();
    void Store(const std::string& url, int version, std::string_view bytes);

    static inline Static<Ref<AssetDownloader>> instance;
    std::optional<DownloadedAssetDatabase> db;  // read at its first use
};

}  // namespace assets
