// The steps of a request of Resources2, one loader for each location. An R2_AssetUpdater makes it and hears its one
// result; Resources2 runs its routine. The loader for packs is R2_AssetBundleLoader.
#pragma once
#include "assets/loading/R2_Asset.h"
#include "assets/loading/R2_Cache.h"

namespace assets {

class R2_Loader : public std::enable_shared_from_this<R2_Loader> {
public:
    virtual ~R2_Loader() = default;

    virtual std::string_view LoaderName() const = 0;
    virtual void Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath);
    virtual Routine Load() = 0;

    std::function<void(const LoadedData&)> onComplete;
    std::function<void(const std::string&)> onError;

protected:
    void SetUrl(std::string url);
    void TriggerProgress(uint64_t loaded, uint64_t total) { asset->ReportProgress(loaded, total); }
    void TriggerComplete(const LoadedData& data);
    void TriggerError(const std::string& message);

    std::shared_ptr<R2_Asset> asset;

private:
    void CloseLog(R2_LogStatus status, const std::string& message);
};

class R2_FileIOLoader : public R2_Loader {
public:
    // Where the web cache keeps an id: scheme, host and path are folders. "" for one that would lead anywhere else.
    static std::string CachePath(const std::string& basePath, std::string_view id);

    std::string_view LoaderName() const override { return "FileIO"; }
    Routine Load() override;
};

class R2_ResourcesLoader : public R2_Loader {
public:
    std::string_view LoaderName() const override { return "Resources"; }
    Routine Load() override;
};

class R2_WebLoader : public R2_Loader {
public:
    std::string_view LoaderName() const override { return "Web"; }
    void Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath) override;
    Routine Load() override;

    std::string storeAt;      // the file that the download is written to, if any
    bool isPackaged = false;  // a streaming asset

private:
    Task<> UpdateLocal();

    // Requests for one address share a download that runs or has succeeded.
    static inline Static<R2_Cache<WWW>> loading;
    std::shared_ptr<WWW> www;
};

// Whether a download or a file can be one: text, bytes, a picture, a sound or a pack.
bool ComesFromFiles(const AssetKind& kind);
// A download of that kind, and once it is done its result. Bytes are not copied: they keep the download.
std::shared_ptr<WWW> DownloadAs(const AssetKind& kind, const std::string& url);
LoadedData ResultOf(const std::shared_ptr<WWW>& www);

}  // namespace assets
